import { $app } from '../../app/app';
import { find } from '../../app/pages/elements';
import { hideMe2, showMe2 } from '../../app/pages/motion';
import { CARD, getCardImage, loadPicture } from './cardImage';
import { digitsOf } from './scores';

/** Half the width that a finger rubs off, on a cover of 300 × 150 px. */
const BRUSH_PX = 20;

/** The time after which the sound of scratching comes again while the finger moves. */
const SCRATCHING_MS = 350;

/** The player's own card: it comes up at the edge, a tap turns it upright, and then its cover can be rubbed off. */
export class ScratchCard {
  private readonly area: HTMLElement;
  private readonly viewport: HTMLElement;
  private readonly canvas: HTMLCanvasElement;
  private readonly revealBtn: HTMLElement;
  private readonly cover = loadPicture('ggn-scratch-card');
  /** The three digits of the card that is up, "007". */
  private digits: string | undefined;
  /** Where the finger was last, on the cover; undefined when it is not there. */
  private finger: { x: number; y: number } | undefined;
  /** The time when the sound of scratching was last played (ms). */
  private heardAt = 0;

  constructor(panel: HTMLElement) {
    this.area = find(panel, '.scratch-card-content');
    this.viewport = find(panel, '.scratch_viewport');
    this.canvas = find(this.viewport, 'canvas');
    this.revealBtn = find(panel, '.scratch-card-reveal');
    this.viewport.onclick = () => this.open();
    this.revealBtn.onclick = () => this.reveal();
    this.canvas.onpointerdown = (event) => {
      this.finger = undefined;
      this.rub(event);
    };
    this.canvas.onpointermove = (event) => this.rub(event);
    this.canvas.onpointerleave = () => {
      this.finger = undefined;
    };
  }

  private get isOpen(): boolean {
    return this.area.classList.contains('popup');
  }

  /** Brings up a card with its cover. */
  async show(card: number): Promise<void> {
    const digits = digitsOf(card);
    this.digits = digits;
    this.area.classList.remove('popup', 'revealed');
    this.revealBtn.hidden = true;
    this.viewport.style.backgroundImage = '';
    // While the card is covered, its digits are not read aloud either.
    this.canvas.removeAttribute('aria-label');
    this.paintCover();
    void showMe2(this.area, 'bounceInUp');
    const [cover, number] = await Promise.all([this.cover, getCardImage(digits, 'blue', CARD.width, CARD.height)]);
    if (this.digits !== digits) return;
    if (!this.isOpen) this.paintCover(cover);
    this.viewport.style.backgroundImage = `url(${number})`;
  }

  hide(): void {
    this.digits = undefined;
    void hideMe2(this.area, 'bounceOutDown');
  }

  private paintCover(picture?: HTMLImageElement): void {
    const { width, height } = this.canvas;
    const pen = this.canvas.getContext('2d');
    if (!pen) return;
    Object.assign(pen, { globalCompositeOperation: 'source-over', fillStyle: 'silver' });
    pen.fillRect(0, 0, width, height);
    if (picture) pen.drawImage(picture, 0, 0, width, height);
  }

  /** Turns the card upright, so that its cover can be rubbed off. */
  private open(): void {
    if (this.isOpen) return;
    this.area.classList.add('popup');
    this.revealBtn.hidden = false;
  }

  /** Takes the whole cover off at once. */
  private reveal(): void {
    this.area.classList.add('revealed');
    this.revealBtn.hidden = true;
    this.canvas.setAttribute('aria-label', this.digits ?? '');
  }

  /** Rubs the cover off in a line from where the finger was last, so that a quick one leaves no gaps. */
  private rub({ buttons, clientX, clientY, timeStamp }: PointerEvent): void {
    const pen = this.canvas.getContext('2d');
    if (!pen || !this.isOpen || !(buttons & 1)) return;
    const box = this.canvas.getBoundingClientRect();
    const x = Math.floor(((clientX - box.left) * this.canvas.width) / box.width);
    const y = Math.floor(((clientY - box.top) * this.canvas.height) / box.height);
    Object.assign(pen, { globalCompositeOperation: 'destination-out', lineWidth: 2 * BRUSH_PX, lineCap: 'round' });
    pen.beginPath();
    // Not every browser draws a line without a length.
    pen.moveTo(this.finger?.x ?? x + 0.1, this.finger?.y ?? y);
    pen.lineTo(x, y);
    pen.stroke();
    this.finger = { x, y };
    if (timeStamp - this.heardAt < SCRATCHING_MS || this.revealBtn.hidden) return;
    this.heardAt = timeStamp;
    $app.playSound('scratchingCard');
  }
}

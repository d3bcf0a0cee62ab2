import { $app } from '../../app/app';
import { translate } from '../../app/texts/texts';
import { makeClaimLabel } from '../../ingame/arrange/claimLabel';
import { placesIn } from '../../ingame/arrange/places';
import type { SeatPosition } from '../../ingame/Config/seatPositions';
import { g } from '../../ingame/canvas/g';
import { shrink } from '../../ingame/canvas/writing';
import { cardLook } from '../../ingame/table/handLook';
import type { SeatedTable } from '../../ingame/table/SeatedTable';
import type { LevelType } from '../../wire/arrangeTable';
import type { Card, SeatId } from '../../wire/basics';
import { PlayerSeat } from '../PlayerSeat';
import type { RoundSeat } from '../round';
import { levelsLayout } from './layout';

/** The size of the cards: the share of their pictures' size. */
const SCALE = 0.55;
/** The size of the box that tells what the levels make, and its place (`y`). Both are scaled with the cards. */
const WORTH_BOX = { width: 360, height: 84, y: 235 };
/** The places of the four cards in two levels. With `sag`, they lean as in a fan; 0 keeps a level at one height. */
const SPOTS = placesIn([2, 2], { x: 0, bottom: 76, pitch: 125, rise: 152, sag: 0 });

/**
 * How far the hand lies from the middle of its seat's upper edge, by the way from the seat to the middle of the felt:
 * up, down, left, right.
 */
const HAND_SHIFT = { u: { x: 0, y: -400 }, d: { x: 0, y: 495 }, l: { x: -205, y: 65 }, r: { x: 205, y: 65 } };
/**
 * How far the chips move down, or up if below 0, to make room for the hand at the show-down, by the way to the middle
 * of the felt: up, down, left, right.
 */
const CHIP_SHIFT = { u: -95, d: 365, l: -235, r: -235 };

/** What a level makes, in words: its points, or the name of a hand. */
function levelText(type: LevelType): string {
  const points = Number(type);
  if (points >= 0) return `${type} ${translate(Math.trunc(points) > 1 ? 'pts_2' : 'pt_2')}`;
  return translate($app.getHandRankText(String(type)), 'capitalize');
}

/** A seat whose hand is shown beside it, in two levels, with what each of them makes. */
export class LevelsSeat extends PlayerSeat<Card> {
  /** The box that tells what the levels make. */
  private readonly tierWinning = g.group('tierWinning');
  private readonly worthText = g.text('', 50);
  /** The label of a claim: four cards that win as a whole, as four of a kind do. */
  private readonly claimBox = makeClaimLabel(280, 74, 54);

  constructor(table: SeatedTable, seatId: SeatId, position: SeatPosition) {
    super(table, seatId, position, { make: cardLook.make, place: () => ({ y: 0, scale: SCALE, spots: SPOTS }) });
    const box = g.rectangle(WORTH_BOX.width, WORTH_BOX.height, 0x111111, 0.85, 20);
    box.position.set(-WORTH_BOX.width / 2, -WORTH_BOX.height / 2);
    this.worthText.anchor.set(0.5);
    this.tierWinning.addChild(box, this.worthText);
    this.tierWinning.y = WORTH_BOX.y;
    this.claimBox.y = -215;
    this.frmShowCard.addChild(this.tierWinning, this.claimBox);
    // The hand is part of the seat, not of its player: it still shows when he has left before the show-down.
    this.frmSeat.addChildAt(this.frmShowCard, 0);
    this.showHandText('');
  }

  override get chipsDown(): number {
    const { chipDir, y } = this.seatPosition;
    if (this.table.status !== 'SHOWDOWN') return 0;
    const isLow = chipDir !== 'u' && y > $app.canvasHeight / 2;
    return CHIP_SHIFT[chipDir] - (isLow ? levelsLayout().lowChipsRise : 0);
  }

  protected override get liesOnPhoto(): boolean {
    return false;
  }

  /** The upper end of the photo, which no card covers here. */
  protected override get top(): number {
    return this.frmUserTop.y;
  }

  override placeAt(position: SeatPosition): void {
    super.placeAt(position);
    const { x, y } = HAND_SHIFT[position.chipDir];
    this.frmShowCard.pivot.set(-x / SCALE, -y / SCALE);
  }

  /** Leaves the photo in its place, since the cards lie elsewhere. */
  protected override lift(): void {
    super.lift(false);
  }

  protected override showWorth({ levels }: RoundSeat<Card>): void {
    this.showHandText(levels?.types.map(levelText).join(' / ') ?? '');
    this.claimBox.visible = levels?.isClaim ?? false;
  }

  protected override showHandText(text: string): void {
    this.tierWinning.visible = text !== '';
    this.claimBox.visible = false;
    if (this.worthText.text === text) return;
    this.worthText.text = text;
    shrink(this.worthText, WORTH_BOX.width - 20);
  }
}

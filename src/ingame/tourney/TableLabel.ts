import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { isGame } from '../../app/GameType';
import { translate } from '../../app/texts/texts';
import type { GameId } from '../../wire/basics';
import { g } from '../canvas/g';
import { writeWithin } from '../canvas/writing';

/** Where the label stands: below the board, or at domino qq below the lines of text on the felt. */
const PLACES = { phone: { y: 920, dominoY: 1160, scale: 1 }, tablet: { y: 1290, dominoY: 1590, scale: 1.25 } };
const BOX = { width: 336, height: 50 };

/** The label on the felt that tells that the tables play hand for hand, or that this is the final table. */
export class TableLabel extends Container {
  private readonly text = g.text('', 24);
  private isFinalTable = false;

  constructor(gameId: GameId) {
    super({ label: 'TourneyTableGroup', visible: false });
    const { y, dominoY, scale } = PLACES[$app.isIpad ? 'tablet' : 'phone'];
    this.addChild(g.rectangle(BOX.width, BOX.height, 'black', 0.6, 20), this.text);
    this.text.anchor.set(0.5);
    this.text.position.set(BOX.width / 2, BOX.height / 2);
    this.pivot.x = BOX.width / 2;
    this.scale.set(scale);
    this.position.set($app.canvasWidth / 2, isGame(gameId, 'DominoQQ') ? dominoY : y);
  }

  /** Tells that the tables play hand for hand, or no longer do. A final table keeps its label. */
  showH4H(isOn: boolean): void {
    if (this.isFinalTable) return;
    writeWithin(this.text, translate('playing hand-for-hand', 'upper'), BOX.width - 20);
    this.visible = isOn;
  }

  /** Tells from now on that this is the final table. */
  showFT(): void {
    this.isFinalTable = true;
    writeWithin(this.text, translate('final table', 'upper'), BOX.width - 20);
    this.text.style.fill = '#ffc000';
    this.visible = true;
  }
}

import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { DOUBLE_TAP_MS } from '../../app/doubleTap';
import { translate } from '../../app/texts/texts';
import { onPress } from '../../ingame/Class/UIComponent/press';
import { g } from '../../ingame/canvas/g';
import { writeName } from '../../ingame/canvas/writing';
import { amountText, type TableMoney } from '../../ingame/table/money';
import type { SeatView } from '../../ingame/table/SeatView';
import type { Amount, SeatId } from '../../wire/basics';
import { BetPanel } from './BetPanel';
import type { RoundDecisions } from './decisions';
import { PanelButton, type PanelButtonOptions } from './PanelButton';

const GAP = 10;
const ROW_HEIGHT = 104;
const BUTTON_WIDTH = (BetPanel.innerWidth - 2 * GAP) / 3;
/** The tiles of the rivals: how many stand in a row, their size, and that of the photo on each. */
const TILE = { perRow: 4, width: BetPanel.innerWidth / 4, height: 135, photo: 80 };

/** Somebody whom the player can challenge to a side bet. */
export interface Rival {
  seat: SeatView;
  name: string;
  hasChallenged: boolean;
  isChosen: boolean;
  /** True while the player has chips for one more challenge. */
  isAffordable: boolean;
}

/**
 * The box in which the player challenges others. Two players who have challenged one another have a side bet.
 */
export class SideBetBox extends BetPanel {
  private readonly tiles: RivalTile[];
  private readonly buttons = new Container();
  private readonly selectAllBtn: PanelButton;
  private readonly totalBox: PanelButton;
  private readonly resetBtn: PanelButton;
  private readonly giveUpBtn: PanelButton;
  private readonly confirmBtn: PanelButton;

  constructor(
    private readonly table: TableMoney,
    rivalCount: number,
    decisions: RoundDecisions,
  ) {
    super(translate('side bet', 'upper'), 570);
    this.tiles = Array.from({ length: rivalCount }, (_, index) => {
      const tile = new RivalTile(decisions.choose);
      tile.position.set(
        (index % TILE.perRow) * TILE.width + TILE.width / 2,
        Math.floor(index / TILE.perRow) * TILE.height + TILE.height / 2 + 6,
      );
      return tile;
    });
    const button = (text: string, column: number, row: number, options: Partial<PanelButtonOptions>) => {
      const newButton = new PanelButton(text && translate(text, 'upper'), {
        width: BUTTON_WIDTH,
        height: ROW_HEIGHT,
        ...options,
      });
      newButton.position.set(
        (BUTTON_WIDTH + GAP) * column + (options.width ?? BUTTON_WIDTH) / 2,
        (ROW_HEIGHT + GAP) * row,
      );
      return newButton;
    };
    this.selectAllBtn = button('select all', 0, 0, { press: decisions.chooseAll });
    this.totalBox = button('', 1, 0, { width: 2 * BUTTON_WIDTH + GAP });
    this.resetBtn = button('reset', 0, 1, { press: decisions.reset });
    // This button appears under the finger that has just confirmed the bet.
    this.giveUpBtn = button('give up', 1, 1, {
      press: () => decisions.placeSideBets([]),
      waitMs: DOUBLE_TAP_MS,
      frame: 'misc-9sp-redBtn.png',
    });
    this.confirmBtn = button('confirm', 2, 1, {
      press: () => decisions.placeSideBets(decisions.selectedSideBetList),
      frame: 'misc-9sp-greenBtn.png',
    });
    this.buttons.addChild(this.selectAllBtn, this.totalBox, this.resetBtn, this.giveUpBtn, this.confirmBtn);
    this.content.addChild(...this.tiles, this.buttons);
  }

  /** `total` is what all chosen challenges come to. */
  show(rivals: readonly Rival[], total: Amount): void {
    if (!this.visible) this.giveUpBtn.renew();
    this.visible = true;
    const rows = Math.ceil(rivals.length / TILE.perRow);
    this.buttons.y = rows * TILE.height + 78;
    this.boxHeight = 80 + this.buttons.y + ROW_HEIGHT + GAP + ROW_HEIGHT / 2 + 20;
    for (const [index, tile] of this.tiles.entries()) tile.show(rivals[index]);
    this.totalBox.text = `${translate('total', 'upper')}: ${amountText(this.table, total)}`;
    this.selectAllBtn.enabled = rivals.some(({ isChosen, isAffordable }) => isAffordable && !isChosen);
    this.resetBtn.enabled = total > 0;
    this.confirmBtn.enabled = total > 0;
  }
}

/** A rival in the box, with his photo and name. A tap chooses him, or gives him up again. */
class RivalTile extends Container {
  private readonly photo = g.sprite('dist/images/noPhoto.png');
  private readonly frame = g.sprite('misc-pk-frame.png');
  /** The sign of a challenge, which is red when this rival has challenged the player. */
  private readonly pkIcon = g.sprite('misc-pk-icon-white.png');
  private readonly plate = g.sprite('misc-box150x35.png');
  private readonly username = g.text('', 26);
  private fullName = '';
  private seat: SeatView | undefined;

  constructor(choose: (seatId: SeatId) => void) {
    super({ visible: false });
    for (const part of [this.photo, this.frame, this.plate, this.username, this.pkIcon]) part.anchor.set(0.5);
    this.photo.y = -18;
    this.frame.y = -18;
    this.plate.y = 46;
    this.username.y = 46;
    this.pkIcon.position.set(-46, 8);
    this.pkIcon.scale.set(0.3);
    this.addChild(this.frame, this.photo, this.plate, this.username, this.pkIcon);
    // The photo is that of the rival's seat, which may still be loading it.
    this.photo.onRender = () => {
      if (this.seat) this.photo.texture = this.seat.avatar.texture;
      this.photo.setSize(TILE.photo);
    };
    onPress(this, {
      click: () => $app.playSound('troot'),
      confirm: () => this.seat && choose(this.seat.seatId),
    });
  }

  show(rival: Rival | undefined): void {
    this.visible = rival !== undefined;
    this.seat = rival?.seat;
    if (!rival) return;
    const { name, hasChallenged, isChosen, isAffordable } = rival;
    this.frame.texture = g.texture(isChosen ? 'misc-pk-frame-marked.png' : 'misc-pk-frame.png');
    this.username.tint = isChosen ? 0x15ace1 : 0xffffff;
    if (this.fullName !== name) writeName(this.username, name, 138);
    this.fullName = name;
    this.pkIcon.texture = g.texture(hasChallenged ? 'misc-pk-icon-red.png' : 'misc-pk-icon-white.png');
    this.pkIcon.alpha = hasChallenged ? 1 : 0.25;
    this.alpha = isAffordable || isChosen ? 1 : 0.45;
    this.eventMode = isAffordable || isChosen ? 'static' : 'none';
  }
}

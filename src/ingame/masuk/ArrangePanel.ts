import { Container } from 'pixi.js';
import { DOUBLE_TAP_MS } from '../../app/doubleTap';
import { translate } from '../../app/texts/texts';
import type { GameId } from '../../wire/basics';
import { ArrangeBoard } from '../arrange/ArrangeBoard';
import { isPlaced } from '../arrange/arrangement';
import { RoundButton } from '../arrange/RoundButton';
import { g } from '../canvas/g';
import type { Choice } from './choice';
import type { MasukGame } from './games';
import { buttonPlaces, masukLayout, panelLayout } from './layout';
import type { Moves } from './moves';

/** The panel that covers the table while the player lays his cards into tiers. */
export class ArrangePanel extends Container {
  private readonly board: ArrangeBoard;
  /** The bar for the server's three hints, each a way to lay the whole hand; it marks the one that is laid. */
  private readonly frmHintBar = g.group('frmHintBar');
  /** The numbers of the hints on the bar. */
  private readonly badges = [1, 2, 3].map((number) => g.sprite(`misc-num${number}.png`));
  private readonly buttons: Record<'hint' | 'claim' | 'sort' | 'reset' | 'confirm', RoundButton>;

  constructor(
    gameId: GameId,
    private readonly game: MasukGame,
    moves: Moves,
  ) {
    super({ label: 'panelArrange', visible: false });
    const { middle, buttonScale, hintBarScale } = masukLayout();
    const { board, hintBarY } = panelLayout(game);
    this.board = new ArrangeBoard(gameId, board, moves.tap);
    // These two come where the button was that opened the panel: a second tap on it must not claim the hand or clear
    // it.
    const claim = new RoundButton('btnClaim', buttonScale, moves.claim, DOUBLE_TAP_MS);
    const reset = new RoundButton('btnReset', buttonScale, moves.reset, DOUBLE_TAP_MS);
    this.buttons = {
      hint: new RoundButton('btnHint', buttonScale, moves.hint),
      claim: claim.dress('claim-normal.png', 'claim'),
      sort: new RoundButton('btnSort', buttonScale, moves.sort),
      reset: reset.dress('reset-normal.png', 'reset'),
      confirm: new RoundButton('btnConfirm', buttonScale, moves.confirm).dress('confirm2-normal.png', 'confirm'),
    };

    const title = g.text(translate('AUTO', 'upper'), 46);
    title.anchor.set(0.5, 0);
    for (const [index, badge] of this.badges.entries()) badge.position.set(120 * index - 170, 70);
    this.frmHintBar.addChild(title, ...this.badges);
    this.frmHintBar.scale.set(hintBarScale);
    this.frmHintBar.position.set(middle, hintBarY);
    this.addChild(g.backdrop(0.9), this.board, ...Object.values(this.buttons), this.frmHintBar);
  }

  /**
   * Shows the player's choice; without one the panel is closed. `mayClaim` is true when the server takes claims by now,
   * `collapsed` while the table has a quarter of the canvas.
   */
  show(choice: Choice | undefined, mayClaim: boolean, collapsed: boolean): void {
    const wasOpen = this.visible;
    const { hint, claim, sort, reset, confirm } = this.buttons;
    this.visible = choice !== undefined;
    if (!choice) {
      for (const button of Object.values(this.buttons)) button.show(false);
      return;
    }
    const { hand, activeHintTab, canClaim, sortKey, isAnswerDue } = choice;
    const { hasSort = false } = this.game;
    this.board.show(hand, wasOpen);

    this.frmHintBar.visible = activeHintTab > 0;
    this.badges.forEach((badge, index) => {
      badge.texture = g.texture(`misc-num${index + 1}${index + 1 === activeHintTab ? '-active' : ''}.png`);
    });
    hint.dress(activeHintTab ? 'next-normal.png' : 'hint-normal.png', activeHintTab ? 'NEXT' : 'AUTO').show(true);
    claim.show(canClaim, mayClaim && !isAnswerDue);
    sort.dress(sortKey === 'rank' ? 'sort-num-normal.png' : 'sort-shape-normal.png', 'sort');
    // Once the tiers are full, no card is left to sort, and all can be taken back: one button replaces the other.
    sort.show(hasSort && !isPlaced(hand));
    reset.show(hasSort && isPlaced(hand));
    confirm.show(true, isPlaced(hand) && !isAnswerDue);

    const row = [hint, claim, sort, reset, confirm].filter(({ visible }) => visible);
    for (const [index, place] of buttonPlaces(this.game, row.length, collapsed).entries())
      row[index]?.position.copyFrom(place);
  }

  restyle(): void {
    this.board.restyle();
  }
}

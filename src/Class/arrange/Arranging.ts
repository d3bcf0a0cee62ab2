import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import type { Stop } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import { ArrangeBoard } from '../../ingame/arrange/ArrangeBoard';
import {
  type Arrangement,
  canBePlaced,
  cardLevels,
  holds,
  lay,
  newArrangement,
  slotsOf,
  tap,
} from '../../ingame/arrange/arrangement';
import { LaidCards } from '../../ingame/arrange/LaidCards';
import { placesIn } from '../../ingame/arrange/places';
import { RoundButton } from '../../ingame/arrange/RoundButton';
import { g } from '../../ingame/canvas/g';
import type { Send } from '../../ingame/table/connection';
import { PATIENCE_MS } from '../../ingame/table/refusals';
import type { ArrangeActions, ArrangeEvents, TwoLevels } from '../../wire/arrangeTable';
import type { Card, Id } from '../../wire/basics';
import type { Reveal } from '../parts';
import type { RoundTable } from '../RoundTable';
import { isOwnDeal, ownSeat, type Round } from '../round';
import { boardLayout, levelsLayout } from './layout';
import { twoLevels } from './levels';

/** A table whose players lay their cards into levels. Each of them is dealt `arrangeCardQty` cards. */
type ArrangeTable = RoundTable<Card> & { readonly send: Send<ArrangeActions>; readonly arrangeCardQty: number };

/** The server's answer to cards that it has taken as they were laid. */
export const ARRANGED = '13-03-00';
/** The codes by which the server refuses the cards that the player has sent. */
const REFUSED = /^13-03-0[1-5]$/;

/** The player's own hand in a round. */
interface Held {
  /** The id of the round. */
  rid: Id;
  /** The cards as they lie on the panel now. */
  hand: Arrangement;
  /** How the server would lay the cards, for the button "AUTO". */
  autoCards: TwoLevels | undefined;
  /** The cards as they were laid when the player last sent them, until the server has taken them. */
  sent?: Arrangement | undefined;
  /** True for a short while after the cards were sent, unless the answer comes sooner: then no others can be sent. */
  isAnswerDue?: boolean;
  /** The cards as the server has taken them. */
  confirmed?: Arrangement | undefined;
  /** True until the player's cards are confirmed, and again when he wants to lay them anew. */
  isAtPanel: boolean;
}

/** Lets the player lay four of his cards into two levels, and do so anew until the time ends. */
export class Arranging implements Reveal<Card> {
  readonly panel = g.group('arranging');
  readonly sound = 'new-flipCard';
  readonly delaySeconds = 0;
  private readonly arrangePanel = g.group('arrangepanel');
  private readonly confirmedPanel = g.group('confirmedpanel');
  private readonly board: ArrangeBoard;
  private readonly userCards: LaidCards;
  private readonly buttons: Record<'auto' | 'confirm' | 'rearrange', RoundButton>;
  private held: Held | undefined;
  /**
   * Whether there is time to lay the cards. It is `none` before they have been dealt and from the show-down on, when
   * neither panel is seen.
   */
  private time: 'none' | 'running' | 'over' = 'none';
  private stopCounting: Stop = () => {};
  private stopWaiting: Stop = () => {};

  constructor(private readonly table: ArrangeTable) {
    const { middle, buttons, confirmed } = levelsLayout();
    const button = (label: string, x: number, y: number, act: (held: Held) => void) => {
      const newButton = new RoundButton(label, buttons.scale, () => {
        $app.playSound('menuTap');
        this.change(act);
      });
      newButton.position.set(x, y);
      return newButton;
    };
    this.board = new ArrangeBoard(table.gameId, boardLayout(table.arrangeCardQty), (place) =>
      this.change((held) => this.tap(held, place)),
    );
    this.userCards = new LaidCards(table.gameId, 'userCards');
    this.buttons = {
      auto: button('btnAuto', middle - buttons.pitch / 2, buttons.y, (held) => this.setAuto(held)),
      confirm: button('btnConfirm', middle + buttons.pitch / 2, buttons.y, (held) => this.confirmCards(held)),
      rearrange: button('btnArrange', middle, confirmed.buttonY, (held) => Object.assign(held, { isAtPanel: true })),
    };
    this.buttons.auto.dress('hint-normal.png', 'AUTO');
    this.buttons.confirm.dress('confirm2-normal.png', 'confirm');
    this.buttons.rearrange.dress('arrange-normal.png', 'ARRANGE');
    this.arrangePanel.addChild(g.backdrop(0.9), this.board, this.buttons.auto, this.buttons.confirm);
    this.confirmedPanel.addChild(this.userCards, this.buttons.rearrange);
    this.panel.addChild(this.confirmedPanel, this.arrangePanel);
    this.draw();
  }

  get isOpen(): boolean {
    return this.arrangePanel.visible;
  }

  /** Takes the player's cards. If he comes back, he finds them as he left them, or as the server has confirmed them. */
  doDeal(deal: ArrangeEvents['deal'][0]): void {
    const { rid, cards, autoCardLevels, confirmed } = deal;
    const { held: known, table } = this;
    if (!cards?.length || !isOwnDeal(table.round, deal)) {
      if (!sameId(rid, known?.rid)) this.held = undefined;
      return;
    }
    const isKnown = known && sameId(rid, known.rid) && holds(known.hand, cards);
    if (isKnown && !known.sent) return;
    const hand = isKnown ? known.hand : newArrangement(twoLevels(table.arrangeCardQty), cards.filter(Boolean));
    const laid = lay(hand, confirmed);
    this.held = { rid, hand: laid ?? hand, autoCards: autoCardLevels, confirmed: laid, isAtPanel: !laid };
  }

  arrangeRes({ code, seatId }: ArrangeEvents['arrangeRes'][0]): void {
    const isOwn = sameId(seatId, this.table.selfSeatId);
    if (REFUSED.test(code)) showNotice({ msg: 'Illegal action.', class: 'error' });
    // An answer without a seat may be the player's.
    if (isOwn || seatId === undefined) this.allowConfirm();
    if (!isOwn || code !== ARRANGED) return;
    // What the player has moved since he sent his cards doesn't count.
    this.change(
      (held) =>
        held.sent && Object.assign(held, { hand: held.sent, confirmed: held.sent, sent: undefined, isAtPanel: false }),
    );
  }

  /** Lets the player send his cards again: the answer to the last ones is there, can't come any more, or is late. */
  allowConfirm(): void {
    this.change((held) => Object.assign(held, { isAnswerDue: false }));
  }

  pause(): void {
    this.allowConfirm();
  }

  /** Does nothing: `doDeal` has taken the cards already. */
  deal(): void {}

  /** Shows no cards at the seat: the hand lies on the panels until it is shown to all. */
  seen(): Card[] {
    return [];
  }

  offer(round: Round<Card>, seconds: number): void {
    if (this.time !== 'none' || !ownSeat(round)?.cards.length) return;
    // Nobody could do anything in the last second. Without a countdown, `seconds` is NaN, and the server tells the end.
    this.time = seconds <= 1 ? 'over' : 'running';
    if (seconds > 0)
      this.stopCounting = this.table.scope.after(seconds * 1000, () => {
        this.time = 'over';
        // The hand stays as it is, but the panel to lay it closes.
        this.change(() => {});
      });
    this.draw();
  }

  close(): void {
    this.stopCounting();
    this.time = 'none';
    if (this.held) this.held.hand = { ...this.held.hand, selected: undefined };
    this.draw();
  }

  restyle(): void {
    this.board.restyle();
    this.userCards.restyle();
  }

  private change(act: (held: Held) => void): void {
    const { isOpen } = this;
    if (this.held) act(this.held);
    this.draw();
    if (isOpen !== this.isOpen) this.table.view?.update();
  }

  private tap(held: Held, place: number): void {
    const { places, selected } = held.hand;
    held.hand = tap(held.hand, place);
    if (held.hand.places !== places) $app.playSound('slideMenu');
    else if (held.hand.selected !== selected) $app.playSound('tapCardsArrange');
  }

  /** Lays the cards as the server would. */
  private setAuto(held: Held): void {
    const hand = lay(held.hand, held.autoCards) ?? held.hand;
    if (String(hand.places) !== String(held.hand.places)) $app.playSound('slideMenu');
    held.hand = hand;
  }

  private confirmCards(held: Held): void {
    const levels = cardLevels(held.hand) as TwoLevels | undefined;
    if (!levels) showNotice({ msg: `${translate('Please arrange your cards')}.`, class: 'warn' });
    else if (this.table.send('arrange', { cardLevels: levels })) {
      Object.assign(held, { sent: { ...held.hand, selected: undefined }, isAnswerDue: true });
      this.stopWaiting();
      this.stopWaiting = this.table.scope.after(PATIENCE_MS, () => this.allowConfirm());
    }
  }

  private draw(): void {
    const { held, time, isOpen: wasOpen, buttons } = this;
    // With too few cards for the levels, the player could not confirm, and the panel would only hide the table.
    const isOpen = time === 'running' && held?.isAtPanel === true && canBePlaced(held.hand);
    const confirmed = time === 'none' || isOpen ? undefined : held?.confirmed;
    this.arrangePanel.visible = isOpen;
    this.confirmedPanel.visible = confirmed !== undefined;
    buttons.auto.show(isOpen);
    buttons.confirm.show(isOpen, !held?.isAnswerDue);
    buttons.rearrange.show(confirmed !== undefined && time === 'running');
    if (isOpen) this.board.show(held.hand, wasOpen);
    if (!confirmed) return;
    const { scale, ...rows } = levelsLayout().confirmed;
    const cards = slotsOf(confirmed).map((index) => (index === undefined ? undefined : confirmed.cards[index]));
    // With `sag`, the cards lean as in a fan; 0 keeps those of a level at one height.
    this.userCards.show(cards, placesIn([2, 2], { ...rows, sag: 0 }), scale);
  }
}

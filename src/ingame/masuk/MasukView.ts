import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { Seat } from '../../app/contracts/table';
import { DOUBLE_TAP_MS } from '../../app/doubleTap';
import { sameId } from '../../app/ids';
import type { Scope } from '../../app/scope';
import type { SeatId } from '../../wire/basics';
import { LaidCards } from '../arrange/LaidCards';
import { RoundButton } from '../arrange/RoundButton';
import { g } from '../canvas/g';
import { ease, FRAME_SECONDS } from '../TimeTween';
import { CardView } from '../table/CardView';
import { throwCards } from '../table/cardFlights';
import { DealTimer } from '../table/furniture/DealTimer';
import { CENTER } from '../table/SeatView';
import { createScenes, createSteps } from '../table/scenes';
import { ArrangePanel } from './ArrangePanel';
import { cardsOnFelt } from './choice';
import { masukLayout, ownPlaces } from './layout';
import type { MasukTable } from './MasukTable';
import { isChoosing, isHeld, isSelfReady } from './round';
import { ShowCards } from './ShowCards';
import { SwitchPanel } from './SwitchPanel';

/** Whether the player at this seat has a part in the round. */
const isPlaying = (seat: Seat | undefined) => seat?.status === 'playing' && !seat.isFold && !seat.isSitOut;

/** Draws the round on the canvas: the hands at the seats, the player's own cards, and his panel. */
export class MasukView {
  readonly timer: DealTimer;
  private readonly panel: ArrangePanel | SwitchPanel;
  /** The player's own cards on the felt. */
  private readonly userCards: LaidCards;
  /** The button that opens the panel, to arrange the cards or to change a choice. */
  private readonly btnArrange: RoundButton;
  /** The hands at the show-down, by seat. */
  private readonly hands: ShowCards[];
  /** The layer of the cards that are on their way. */
  private readonly flying = g.group('flying');
  private readonly scenes;
  /** The scope of the movements that end at the latest when the round is cleared. */
  private moving: Scope;
  /** The seats whose card is on its way to the deck and back. */
  private readonly switching = new Set<SeatId>();

  constructor(
    private readonly table: MasukTable,
    frmTable: Container,
    frmPanels: Container,
  ) {
    const { scope, gameId, game, moves } = table;
    const { middle, arrangeButtonY, buttonScale } = masukLayout();
    this.timer = new DealTimer(scope);
    this.panel = game.isSwitch ? new SwitchPanel(game, moves) : new ArrangePanel(gameId, game, moves);
    this.userCards = new LaidCards(gameId, 'userCards');
    // This button comes where the panel's buttons were: a second tap must not take back what the first one has chosen.
    this.btnArrange = new RoundButton('btnArrange', buttonScale, moves.reopen, DOUBLE_TAP_MS);
    this.btnArrange.position.set(middle, arrangeButtonY);
    this.hands = table.users.map(() => new ShowCards(gameId, game, table.decimal));
    this.scenes = createScenes(scope, () => this.draw());
    this.moving = scope.child();
    frmTable.addChild(this.userCards, this.btnArrange, ...this.hands, this.flying);
    // Panel and timer lie above the seats, and above the emojis that play there.
    frmPanels.addChild(this.panel, this.timer);
    this.draw();
  }

  /** Draws the round as it is now, unless a scene is playing: it does so at its end. */
  update(): void {
    this.scenes.update();
  }

  /** Ends the scene that is playing, and draws the round as it is now. */
  settle(): void {
    this.scenes.settle();
  }

  /** Clears the felt for a new round: nothing of the last one stays. */
  reset(): void {
    this.moving.close();
    this.moving = this.table.scope.child();
    this.switching.clear();
    this.settle();
  }

  /** Lets cards fly to all who play. The player's own panel opens only after that. */
  deal(): void {
    const { table } = this;
    this.scenes.play(async (steps) => {
      const players = table.users.filter(({ seatId }) => isPlaying(table.seats.list[seatId]));
      if (players.length) $app.playSound('fistributeCards');
      await Promise.all(
        players.map(async (seat) => {
          await steps.wait(0.02 * seat.seatId);
          await throwCards(this.flying, steps, seat, masukLayout().deck);
          seat.showFrontCard(true);
        }),
      );
      if (table.round.choice?.isOpen) $app.playSound('menuTap');
    });
  }

  /** Sends a player's card to the deck, and brings another one back. */
  async changeCard(seatId: SeatId): Promise<void> {
    const seat = this.table.users[seatId];
    if (!seat || this.switching.has(seatId)) return;
    const flight = this.moving.child();
    const steps = createSteps(flight);
    const { deck } = masukLayout();
    const home = seat.onTable(CENTER);
    // Of several cards that are changed at once, only the first is heard.
    const isHeard = !this.switching.size;
    // One card lies on the deck; the other one, `card`, goes there from the seat and back.
    const [, card] = [deck, home].map(({ x, y }) => {
      const view = steps.show(this.flying.addChild(new CardView(this.table.gameId)));
      view.position.set(x, y);
      view.scale.set(deck.scale);
      return view;
    });
    this.switching.add(seatId);
    this.settle();
    if (isHeard) $app.playSound('slideMenu');
    await steps.to(card!, { x: deck.x, y: deck.y }, 10 * FRAME_SECONDS, ease.smoothstep);
    if (isHeard) $app.playSound('slideMenu');
    await steps.to(card!, { ...home, rotation: 2 * Math.PI }, 10 * FRAME_SECONDS, ease.inverseSineCubed);
    flight.close();
    this.switching.delete(seatId);
    this.update();
  }

  restyle(): void {
    for (const cards of [this.panel, this.userCards, ...this.hands]) cards.restyle();
  }

  private draw(): void {
    const { table } = this;
    this.drawSeats();
    this.drawOwn();
    const isAlone = table.seats.list.filter(({ player }) => player).length <= 1;
    if (table.round.state === 'JOIN' && isAlone) table.frmWaiting?.show();
    else table.frmWaiting?.hide();
  }

  private drawSeats(): void {
    const { users, seats, round } = this.table;
    const isScored = round.state === 'SCORECARD';
    // The hands of the show-down lie all over the felt, whose writing would show between them.
    this.table.coverInfo(round.result !== undefined && !isScored);
    for (const view of users) {
      const { seatId } = view;
      const holdsCards = isHeld(round) && isPlaying(seats.list[seatId]);
      const { player } = seats.list[seatId] ?? {};
      // The hand of a player who has just left is compared like the others; a player who has sat down since then has no
      // part in it.
      const result = round.result?.find((one) => one.seatId === seatId && (!player || sameId(one.uid, player.uid)));
      view.showFrontCard(holdsCards);
      view.setActDialog(holdsCards ? round.ready[seatId] : undefined);
      view.showWin(isScored ? result?.winFinal : undefined);
      this.hands[seatId]?.show(isScored ? undefined : result, view.seatPosition);
    }
  }

  /** Draws what only the player himself sees: his panel, his cards on the felt, and the button that opens the panel. */
  private drawOwn(): void {
    const { table, panel } = this;
    const { round, game, gameId, selfSeatId = -1 } = table;
    const choice = isHeld(round) ? round.choice : undefined;
    const isOpen = Boolean(choice?.isOpen) && isChoosing(round);
    // The panel opens once the cards have flown, even if the state is still "ANIMATION". Claiming the hand and
    // reopening the panel have to wait for "MAIN".
    const isMain = round.state === 'MAIN';
    panel.show(isOpen ? choice : undefined, isMain, table.collapsed);
    this.timer.giveWay(isOpen ? gameId : undefined);

    // The button goes (`isChangeHidden`) as soon as any player announces that he will stand up.
    const mayChange = isMain && !round.isChangeHidden && table.getSelfCurrentStatus() === 'player';
    this.btnArrange.show(choice !== undefined && !isOpen && mayChange);
    this.userCards.visible = choice !== undefined && !isOpen && !this.switching.has(selfSeatId);
    if (!choice) return;
    // At 3 pic switch this button looks like the one for folding, but it opens the panel, as at the other games.
    if (game.isSwitch) this.btnArrange.dress('fold-normal.png', 'CHANGE');
    else this.btnArrange.dress('arrange-normal.png', choice.isConfirm || isSelfReady(round) ? 'CHANGE' : 'ARRANGE');
    const { cards, isArranged } = cardsOnFelt(choice, game);
    const { places, scale } = ownPlaces(game, isArranged);
    this.userCards.show(cards, places, scale);
    const isChosen = !choice.unanswered || isSelfReady(round);
    this.userCards.views.forEach((view, index) => {
      view.alpha = isChosen && index === choice.sentCardIdx ? 0.5 : 1;
    });
  }
}

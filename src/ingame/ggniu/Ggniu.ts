import { $app } from '../../app/app';
import { countDown } from '../../app/countDown';
import { hideDlgCommon } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { showProgress } from '../../app/dialogs/progress';
import { sameId } from '../../app/ids';
import { initialPage } from '../../app/pages/fragments';
import type { Stop } from '../../app/scope';
import type { Values } from '../../app/texts/texts';
import type { Amount, Id, SeatId } from '../../wire/basics';
import type {
  BetRanges,
  CountDown,
  GgniuActions,
  GgniuCommand,
  GgniuEvents,
  GgniuGameInfo,
  GgniuState,
} from '../../wire/ggniu';
import type { SeatAssigned } from '../../wire/peerTable';
import type { Send } from '../table/connection';
import { followClubCredit, showClubCredit } from '../table/furniture/clubCredit';
import { GameTable } from '../table/GameTable';
import { peerEvents } from '../table/peerEvents';
import type { Situation } from './choices';
import { ggniuEvents } from './events';
import { type MessageKey, messageText } from './narration';
import { Panel } from './Panel';
import { getPlayerRow, type PlayerRow, type Players, updatePlayers, withoutBets } from './players';

/**
 * The events that end the question to the banker whether he takes the bets. Until one comes he may be asked again:
 * his answer can be lost with the line.
 */
const QUESTION_ENDS = ['acceptBetConfirmed', 'rejectBetConfirmed', 'acceptBetEnd'] as const;

/** The events that count once in a round, though the server may tell them again after a reconnection. */
const ONCE: (keyof GgniuEvents)[] = [
  'bankerSelected',
  ...QUESTION_ENDS,
  'bankerScratchCard',
  'scratchCard',
  'settle',
  'result',
];

/** The phases that these events begin, also for a player who comes back and hears no "stateChange". */
const BEGINS: { [Event in keyof GgniuEvents]?: GgniuState } = {
  bidBankerStart: 'BIDBANKER',
  placeBetStart: 'PLACEBET',
  acceptBetStart: 'ACCEPTBET',
  bankerScratchCard: 'SCRATCH',
  scratchCard: 'SCRATCH',
  settle: 'SHOWDOWN',
};

/** The longest wait for the figures of the live score, the panel that tells who has won and lost how much. */
const LIVE_SCORE_WAIT_MS = 5000;

/**
 * A table of ggniu, a banker game around a chat. It is a page over the canvas, and its players have no places: all buy
 * their chips for seat 0.
 */
export class Ggniu extends GameTable implements Situation {
  declare readonly send: Send<GgniuActions>;
  declare gameInfo?: GgniuGameInfo | undefined;
  panel?: HTMLElement;
  players: Players = [];
  minNextBid: Amount = 0;
  betLimit?: Partial<BetRanges> | undefined;
  /** The winner of the latest auction of the bank; undefined until it is won, and once he has lost the bank. */
  bankerSelected?: { uid: Id } | undefined;
  /** True while the server's answer to the player's bet, or to its cancellation, is on its way. */
  isWaiting = false;
  /** The scope that ends with the round. */
  round = this.scope.child();
  /** The `show` of `whenKnown` that waits for the next list of players; undefined when none does. */
  unseen: (() => boolean) | undefined;
  private view?: Panel;
  private stopCountDown: Stop = () => {};
  /** Ends the wait for the figures of the live score; set while it lasts. */
  private stopAsking?: Stop | undefined;

  get own(): PlayerRow | undefined {
    return getPlayerRow(this.players, this.selfUid);
  }

  protected override get ownChips(): Amount {
    return this.own?.wallet ?? 0;
  }

  async ini(): Promise<void> {
    const page = await initialPage('ggniu', 'part/ggniu.html');
    if (this.isDestroyed) return;
    if (!page) return this.close();
    this.view = new Panel(this, page);
    this.panel = this.view.root;
    this.view.draw();
    this.scope.add(followClubCredit(this));
    this.joinTable();
  }

  protected registerFamily(): void {
    this.connection.listen(peerEvents(this));
  }

  protected override register(): void {
    super.register();
    if (!this.view) return;
    // `checkGameSteps` tells whether an event has come before in this round. With `false` it does not note that it has
    // come now.
    this.connection.skip(Object.fromEntries(ONCE.map((event) => [event, () => this.checkGameSteps(event)])));
    this.connection.skip({
      // Unlike at hold'em and masuk, the player is not told that he has opened the table elsewhere.
      tableDuplicated: () => true,
      acceptBetStart: () => QUESTION_ENDS.some((event) => this.checkGameSteps(event, false)),
    });
    for (const [event, state] of Object.entries(BEGINS))
      this.connection.listen({ [event]: () => this.setStatus(state) });
    const events = ggniuEvents(this, this.view);
    this.connection.listen<GgniuEvents>(events);
    // Whatever an event has changed shows after it.
    const changing = [...Object.keys(events), 'gameInfo', 'seatAssigned', 'downgradeToStander'];
    this.connection.listen(Object.fromEntries(changing.map((event) => [event, () => this.view?.draw()])));
  }

  /** Begins a phase of the round, unless it runs already, and ends the wait for the answer to the player's bet. */
  setStatus(state: GgniuState): void {
    this.isWaiting = false;
    // A player who had the bank may bid again.
    if (state === 'BIDBANKER') this.bankerSelected = undefined;
    if (state === this.status) return;
    // After "settle" the betting is that of the next round. Before it, a player who comes back is told of the running
    // round's betting again, and his bet stands.
    if (state === 'PLACEBET' && this.checkGameSteps('settle', false)) this.forgetBet();
    this.status = state;
  }

  /**
   * Runs `show`, which returns true when it has shown the player what is for him, such as a card to scratch. While it
   * returns false, each list of players runs it again: the list may tell that he has a bet, or the bank.
   */
  whenKnown(show: () => boolean): void {
    this.unseen = show() ? undefined : show;
  }

  /** Runs `unseen` again, since there is a new list of players. */
  meetPlayers(): void {
    if (this.unseen) this.whenKnown(this.unseen);
  }

  /**
   * Forgets the player's bet, which was for the last round. The others' bets stay: they may be those that the server
   * has told of the new one.
   */
  private forgetBet(): void {
    this.players = withoutBets(this.players, this.selfUid);
  }

  updatePlayers(entries: readonly PlayerRow[]): void {
    this.players = updatePlayers(this.players, entries);
  }

  setMessage(key: MessageKey, values?: Values): void {
    this.view?.chat.narrate(messageText(key, values));
  }

  /**
   * Starts a countdown in place of the one that runs. `marks` has what to do when so many seconds are left; what the
   * old countdown had still to do is dropped.
   */
  setCountDown({ countDownSeconds, leftSeconds }: CountDown, marks: Record<number, () => void> = {}): void {
    const seconds = Number(countDownSeconds) || Number(leftSeconds);
    if (!(seconds > 0)) return;
    let lastLeft = seconds;
    this.stopCountDown();
    this.stopCountDown = countDown(this.scope, seconds, (left) => {
      this.view?.setTxtCountDown(Math.max(0, left));
      // A busy device may skip a second.
      for (; lastLeft > Math.max(0, left); lastLeft--) marks[lastLeft - 1]?.();
      if (left <= 0) this.stopCountDown();
    });
  }

  /* ---------- What the player wants ---------- */

  /** Sends a command to the game; false when it could not be sent. */
  order(command: GgniuCommand): boolean {
    return this.send('gameControl', command);
  }

  /** Sends a command. Until the server has answered, the player is offered nothing else. */
  orderAndWait(command: GgniuCommand): void {
    if (this.isWaiting) return;
    this.isWaiting = this.order(command);
    this.view?.draw();
  }

  async buyChips(): Promise<void> {
    const request = await $app.gameTableFunc[this.seated ? 'reBuyin' : 'buyIn'](this, 0);
    if (request) this.takeSeatEx(request);
  }

  /** Asks the banker to add chips of his own to the bank, or to give it up. */
  async topUpBanker({ min, max, countDownSeconds }: GgniuEvents['bankerShouldBuyIn'][0]): Promise<void> {
    const { tbExCode = '' } = this.token;
    // `max` is all that the banker has left: so the dialog also shows it as his credit.
    const most = Math.floor(max);
    const amounts = { minChips: Math.ceil(min), maxChips: most, balance: most, units: this.tableInfo.minBet || 1 };
    // The banker's chips are neither exchanged into another currency nor taxed.
    const exchange = {
      tbExCode,
      userExCode: tbExCode,
      tbExRate: 1,
      userExRate: 1,
      exRate: 1,
      buyInTaxRate: 0,
      token: '',
    };
    const withdrawal = { leaveAmount: 0, isAutoWithdraw: 0, autoWithdrawAmount: 0, isRandomSeat: 0 } as const;
    const limits = { ...amounts, ...exchange, ...withdrawal };
    const answer = await $app.gameTableFunc.bankerBuyIn(this, limits, Number(countDownSeconds));
    if (!answer || this.isDestroyed || !this.order(answer)) return;
    if ('amount' in answer) showNotice({ msg: 'Top-up requested.', duration: 'fast' });
  }

  say(event: 'chatText' | 'chatImage', content: string): boolean {
    const isSent = this.seated && this.send(event, content);
    if (isSent) $app.playSound('shwoop');
    return isSent;
  }

  showLiveScore(): void {
    if (this.spectatorInfo) $app.gameTableFunc.showLiveScore(this);
    if (this.spectatorInfo || this.stopAsking || !this.order({ command: 'getSpectators' })) return;
    showProgress(true);
    const asking = this.scope.child();
    asking.after(LIVE_SCORE_WAIT_MS, asking.close);
    asking.add(() => {
      showProgress(false);
      this.stopAsking = undefined;
    });
    this.stopAsking = asking.close;
  }

  /** Opens the live score if the player waits for it: its figures have come. */
  gotSpectators(): void {
    if (!this.stopAsking) return;
    this.stopAsking();
    this.showLiveScore();
  }

  /** Forgets the round, and has the server tell it again. Nothing in this edition calls it. */
  sync(): void {
    this.gameInfo = undefined;
    this.setSelfSeat(undefined);
    this.reset();
    this.order({ command: 'sync' });
  }

  /* ---------- Methods of `GameTable` that this game changes ---------- */

  override doGameInfo(info: GgniuGameInfo): void {
    if (this.gameInfo && !sameId(info.roundId, this.gameInfo.roundId)) this.forgetBet();
    super.doGameInfo(info);
  }

  override reset(): void {
    this.round.close();
    this.round = this.scope.child();
    this.unseen = undefined;
    this.view?.scratchCard.hide();
    this.view?.showDown.hide();
    this.view?.banker.hideBetSummary();
  }

  override afterGameInfo({ bankerUid }: GgniuGameInfo): void {
    if (Number(bankerUid)) return;
    this.bankerSelected = undefined;
    this.view?.setBidder();
  }

  /** Does nothing: `seats` stays empty here, and "playerInfo" tells who sits. */
  override setUsers(): void {}

  /** Keeps 0 as the player's seat, whatever number the server gives it. */
  override setSelfSeat(seatId: SeatId | undefined): void {
    super.setSelfSeat(seatId === undefined ? undefined : 0);
  }

  override afterSeatAssigned({ seatInfo }: SeatAssigned): void {
    const own = seatInfo?.find((seat) => sameId(seat?.uid, this.selfUid));
    const { playerName: name, playerHead: head } = (own ?? {}) as { playerName?: string; playerHead?: string };
    if (own) this.updatePlayers([{ uid: this.selfUid, ...(name && { name }), ...(head && { head }) }]);
  }

  override afterDowngradeToStander({ uid }: { uid: Id }): void {
    this.updatePlayers([{ uid, bid: 0, bet: 0, seated: false }]);
    if (sameId(uid, this.bankerSelected?.uid)) this.bankerSelected = undefined;
    if (!sameId(uid, this.selfUid)) return;
    void hideDlgCommon();
    this.view?.banker.hideBetSummary();
  }

  override setCollapsed(collapsed: boolean): void {
    this.view?.setCollapsed(collapsed);
    showClubCredit(this);
  }

  /** Asks for the player's credit, which `followClubCredit` writes when it has come. */
  override setClubCredit(): void {
    void $app.clubInfo.getMyClubInfoApi();
  }
}

import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import type { Stop } from '../../app/scope';
import { inTableCurrency } from '../../app/texts/currencies';
import type { CardIndex, VideoPokerActions, VideoPokerEvents } from '../../wire/videoPoker';
import type { Send } from '../table/connection';
import { Cabinet, type Controls } from './Cabinet';
import { ATLAS, CARD_ATLAS, machineLayout, pictureAddress } from './layout';
import {
  after,
  buttonsOf,
  cardTap,
  isAmount,
  type Machine,
  multiplierOf,
  newMachine,
  revealDelayMs,
  toggled,
  withBalance,
  withDealShown,
} from './machine';
import { isPayingHand, PAY_TABLE } from './payTable';
import { Show } from './Show';
import { SoloTable } from './SoloTable';

/** The time until the dealt cards have turned over. */
const DEALING_MS = 750;

/** The text keys of the words that call out how a double-up has ended. "LB_03155" is "fail". */
const OUTCOMES = { fail: 'LB_03155', tie: 'tie', success: 'success!' };

/** What the server says with an event. */
type Said<Name extends keyof VideoPokerEvents> = VideoPokerEvents[Name][0];

/** A table of video poker: five cards, one draw, a pay table, and a gamble for twice the win. */
export class VideoPoker extends SoloTable implements Controls {
  declare readonly send: Send<VideoPokerActions>;
  state = newMachine();
  private cabinet?: Cabinet;
  private show?: Show;
  /** Ends the wait until the buttons of this state show. */
  private stopReveal: Stop = () => {};
  /** Ends the wait until the dealt cards have turned over. */
  private stopDealing: Stop = () => {};
  /** True after the line was lost, and perhaps the last choice of held cards with it. */
  private isBack = false;

  protected files(): [string, ...string[]] {
    return [
      pictureAddress(`background${$app.isIpad ? '-ipad' : ''}.jpg`),
      pictureAddress('machine.png'),
      ATLAS,
      CARD_ATLAS,
    ];
  }

  protected makeGame(frmTable: Container): void {
    const stake = { forcedBet: Number(this.token.forcedBet) || 0, decimalPlace: this.decimal };
    const scale = machineLayout.scale[$app.isIpad ? 'tablet' : 'phone'];
    this.cabinet = frmTable.addChild(new Cabinet(this.scope, this, stake));
    this.cabinet.scale.set(scale);
    this.cabinet.position.set(($app.canvasWidth - scale * machineLayout.width) / 2, 0);
    this.show = this.cabinet.addChild(new Show(this.scope, this.cabinet.cards));
    this.cabinet.draw(this.state);
  }

  private set(state: Machine): void {
    this.state = state;
    this.cabinet?.draw(state);
  }

  /* ---------- What the server says ---------- */

  protected register(): void {
    this.connection.listen<VideoPokerEvents>({
      joinResult: (result) => {
        this.isBack = this.joined;
        // What the player pressed last may have been lost as well: he can press it again.
        this.set({ ...this.state, isArmed: this.state.currentState !== undefined });
        this.doJoinResult(result);
      },
      stateChange: (change) => this.doStateChange(change),
      dealRes: (reply) => this.dealRes(reply),
      drawRes: (reply) => this.drawRes(reply),
      result: (result) => this.doResult(result),
      dealFirstCard: (card) => {
        this.show?.clear();
        this.set(after.dealFirstCard(this.state, card));
      },
      dealSecondCard: (card) => {
        this.set(after.dealSecondCard(this.state, card));
        const outcome = OUTCOMES[card.doubleType];
        if (outcome) void this.show?.call(outcome, card.doubleType === 'success');
      },
    });
  }

  private doStateChange(change: Said<'stateChange'>): void {
    if (change.newState) this.stopReveal();
    this.set(after.stateChange(this.state, change));
    const delayMs = revealDelayMs(change);
    if (delayMs) this.stopReveal = this.scope.after(delayMs, () => this.set({ ...this.state, isRevealed: true }));
    if (!this.state.cards.some(Boolean)) this.show?.clear();
    if (!isAmount(change.balance)) void this.askBalance();
    // While one card can be held, all can.
    if (this.isBack && cardTap(this.state, 0) === 'hold') this.send('actionHold', { holdList: this.state.holdSet });
    this.isBack = false;
  }

  /** Asks the lobby's service for the balance, when the machine's server has not told it. */
  private async askBalance(): Promise<void> {
    const before = this.state.balance;
    const isAnswered = await $app.clubInfo.getMyClubInfoApi();
    // What the machine has told meanwhile is newer.
    if (!isAnswered || this.isDestroyed || this.state.balance !== before) return;
    const credit = $app.clubInfo.getClubInfoById(this.token.ucid)?.credit;
    if (isAmount(credit)) this.set(withBalance(this.state, inTableCurrency(credit, this.token)));
  }

  private dealRes(reply: Said<'dealRes'>): void {
    const before = this.state.dealt;
    this.set(after.dealRes(this.state, reply));
    sayRefusal(reply);
    if (this.state.dealt === before) return;
    this.stopDealing();
    this.stopDealing = this.scope.after(DEALING_MS, () => {
      if (this.state.dealt?.autoLockList.length) $app.playSound('menuTap');
      this.set(withDealShown(this.state));
    });
  }

  private drawRes(reply: Said<'drawRes'>): void {
    const wasDrawn = this.state.isDrawn;
    this.set(after.drawRes(this.state, reply));
    sayRefusal(reply);
    if (reply.errCode || wasDrawn) return;
    const hand = isPayingHand(reply.type) ? reply.type : undefined;
    if (hand) this.show?.celebrate();
    if (!(Number(reply.win) > 0)) void this.show?.call('hand over!', false);
    else if (hand) void this.show?.call(PAY_TABLE[hand].label);
  }

  private doResult(result: Said<'result'>): void {
    this.set(after.result(this.state, result));
    const { win } = this.state;
    // By `countDownSeconds` the server says whether the win is a usual, a big or a crazy one.
    if (win > 0) void this.show?.countUp(win, Number(result.countDownSeconds), this.decimal);
  }

  /* ---------- What the player presses ---------- */

  doMainAction(): void {
    const { main } = buttonsOf(this.state);
    const { isArmed, multiplier } = this.state;
    if (!main || !isArmed) return;
    const isSent =
      main === 'deal'
        ? this.send('actionDeal', { multiplier })
        : this.send(main === 'draw' ? 'actionDraw' : 'actionCollect');
    if (!isSent) return;
    $app.playSound(main === 'deal' ? 'insertCoin' : 'slotBtn');
    this.set({ ...this.state, isArmed: false });
  }

  doDoubleUpAction(): void {
    if (buttonsOf(this.state).double) this.send('actionDouble');
  }

  toggleBet(): void {
    const { currentState, isArmed, multiplier } = this.state;
    // The bet that is on its way can't be changed any more.
    if (!currentState || (currentState === 'RESET' && isArmed)) {
      this.set({ ...this.state, multiplier: multiplierOf(multiplier + 1) });
    }
  }

  tapCard(idx: CardIndex): void {
    const meaning = cardTap(this.state, idx);
    const holdList = toggled(this.state.holdSet, idx);
    if (meaning === 'pick') this.send('actionDealSecond', { idx });
    if (meaning !== 'hold' || !this.send('actionHold', { holdList })) return;
    $app.playSound('menuTap');
    this.set({ ...this.state, holdSet: holdList });
  }
}

/** Shows why the server has refused what the player pressed; nothing when it has not. */
function sayRefusal({ errCode, errMsg }: { errCode: string; errMsg?: string }): void {
  if (errCode) showNotice({ msg: errMsg || 'errDefault', duration: 'slow', class: 'error' });
}

import { $app, AppType } from '../../app/app';
import { asError } from '../../app/asError';
import { showNotice } from '../../app/dialogs/notices';
import { isRefusal, isSet } from '../../app/flags';
import { sameId } from '../../app/ids';
import { checkNumCommas, roundTo } from '../../app/texts/numbers';
import { fillPlain, translate } from '../../app/texts/texts';
import type { Handlers } from '../../wire/basics';
import type { PollPlayer } from '../../wire/betting';
import type { HoldemEvents, HoldemGameInfo, HoldemResult } from '../../wire/holdem';
import { isDeviceBarred } from '../table/barredDevice';
import { camera } from '../table/media/camera';
import { isVIP } from '../table/media/MediaTable';
import type { Looks } from '../table/paid/PaidButtons';
import { isBetting, newMove } from '../table/turns/moves';
import { endRound } from '../table/turns/scenes';
import type { HandView } from './HandView';
import type { HoldemTable } from './HoldemTable';
import { afterMove } from './hand';
import { deal, openHands, showDown } from './scenes';

/**
 * The handlers that show the player what each event changes. The table's `hand` has taken the event in already;
 * `before` is the hand without it. With `rejoin`, `rebuild` or `isRebuild` an event is told again, to a player who has
 * come back.
 */
export function holdemEvents(table: HoldemTable, view: HandView): Handlers<HoldemEvents> {
  /**
   * Reports a turn that could not be shown. If it is the player's, more time is asked for twice: he has to open the app
   * anew.
   */
  function reportTurn(error: unknown, turn: PollPlayer): void {
    console.error(error);
    const { message, stack = '' } = asError(error);
    table.send('reportException', { msg: message, stack, data: turn });
    const msg =
      'You have encountered an error, please relaunch the app. This error is submitted to the support team for review.';
    showNotice({ msg, duration: 'slow', class: 'error' });
    table.setNetworkLight('red');
    if (turn.seatId !== table.selfSeatId) return;
    for (let times = 0; times < 2; times++) table.send('extendPollPlayer', { uid: table.selfUid });
  }

  /** True until the first "gameInfo" has come. */
  let isFirstInfo = true;

  /** What the player may pay to see after a hand: the rest of the board, and cards that nobody has shown. */
  function looksForSale({ players, rabbitCost, compulsorySDCost }: HoldemResult): Looks {
    const { hand, seated, isSitOut, selfSeatId = -1, token } = table;
    const hasRabbit = seated && !isSitOut && !hand.isRevealed && hand.board.length < 5;
    // Where `isCSD` is 1, a player can buy a look at the cards that stay hidden, for `compulsorySDCost` gems.
    const isHidden = hand.seats[selfSeatId]?.isPlaying && players.some(({ isFold }) => Number(isFold));
    return {
      rabbit: hasRabbit ? Number(rabbitCost) || 0 : undefined,
      showDown: isHidden && Number(token.isCSD) === 1 ? Number(compulsorySDCost) || 0 : undefined,
    };
  }

  return {
    buttonSelected: () => view.update(),
    // A tournament's tables wait for one another before a break.
    breakWait: () => table.reset(),
    currentPokerRank: () => view.update(),
    buyRabbitRes: () => view.drawBoard(),
    revealCard: () => view.update(),
    stoodUp: () => view.update(),
    cardInfo({ private: ownCards }) {
      // A player who has his cards is not dealt them again: this notes the deal as shown.
      if (ownCards?.length) table.checkGameSteps('deal');
      view.paid.refresh();
      view.settle();
    },
    turnInsuranceSettled: () => view.update(),
    riverInsuranceSettled: () => view.update(),
    deal: () => view.play(deal(view, table.hand)),
    // Some servers send this to the players too, who see their own deal.
    dealed: () => table.getSelfCurrentStatus() !== 'player' && view.play(deal(view, table.hand)),

    commonDeal() {
      const { before, hand } = table;
      return hand.board.length > before.board.length ? view.dealBoard(hand) : undefined;
    },

    pollPlayer(turn) {
      try {
        view.beginTurn(turn, newMove(table.before, table.hand, turn.previousControl));
      } catch (error) {
        reportTurn(error, turn);
      }
    },

    stateChange({ newState, previousControl, rejoin }) {
      const { before, hand } = table;
      table.status = newState;
      if (newState === 'RESET') table.setClubCredit();
      view.endTurn();
      const streetEnd = afterMove({ ...before, turn: undefined }, previousControl);
      const move = newMove(before, streetEnd, previousControl);
      const isAlone = table.seats.list.filter(({ player }) => player).length <= 1;
      if (newState === 'JOIN' && isAlone && !table.frmWaiting?.visible) table.frmWaiting?.show();
      if (rejoin) view.settle();
      else if (move || (isBetting(before) && streetEnd.seats.some(({ bet }) => bet > 0)))
        view.play(endRound(view, streetEnd, hand, move));
      else view.update();
    },

    revealPrivateCards({ previousControl, refund }) {
      const { before, hand } = table;
      view.endTurn();
      view.paid.refresh();
      if (!isBetting(before) || refund?.isRebuild || !previousControl) {
        view.settle();
        return;
      }
      const streetEnd = afterMove({ ...before, turn: undefined }, previousControl);
      view.play(openHands(view, streetEnd, hand, newMove(before, streetEnd, previousControl), refund));
    },

    result(result, rebuild) {
      const isRebuild = isSet(rebuild);
      view.endTurn();
      const { before, hand } = table;
      table.withdrawPending = false;
      view.paid.offer(() => looksForSale(result), result.countDownSeconds);
      table.jackpot?.announce(result.players, isRebuild);
      if (!isRebuild) view.play(showDown(view, before, hand));
      else {
        view.settle();
        // With `true` the animation skips its first 3 seconds: this player has just come back.
        const winner = hand.seats.findIndex(({ uid, win }) => win > 0 && sameId(uid, table.selfUid));
        if (hand.payouts.some(({ winnerSeatIds }) => winnerSeatIds.includes(winner))) view.youWin.play(true);
      }
      // At a VIP table players need a camera: one who no longer allows his has to stand up (`true`), or at a tournament
      // to sit out. One whose app or browser the club bars has to stand up.
      if (table.seated && isVIP(table) && !$app.velkarmode) {
        void camera.checkPlayerCameraPermission(table, 'doResult', true);
        void camera.checkBuyInPermission(table);
      }
      // Tournaments can bar systems, such as iOS, in the app and in browsers: a player on one of them has to sit out.
      const mayBeBarred = table.isTournament && table.seated && !table.isSitOut;
      if (mayBeBarred && isDeviceBarred(table.blockedDevice)) table.playerAction('sitOut');
    },

    extendPollPlayer: (extension) => view.extendTurn(extension),

    gameInfo(info) {
      if (info.serverTime) $app.setServerTime(info.serverTime);
      if (isFirstInfo) doSetTableSettings(table, info);
      isFirstInfo = false;
    },
    playerInfo(players) {
      // A player who has a seat and no part in the hand may be told without a status.
      table.setUsers(
        players.map((player) => (isSet(player.seated) ? { ...player, status: player.status ?? 'occupied' } : player)),
      );
    },
    playerLeft: ({ seatInfo }) => seatInfo && table.setUsers(seatInfo),
    wholeTableShuffled() {
      showNotice({ msg: 'Seats have been reshuffled.' });
      // Emojis and clips would stay at their seats, and seem to come from the players who sit there now.
      for (const seat of table.users) {
        seat.hideEmoji();
        table.seats.update(seat.seatId, { video: undefined });
      }
    },

    sitOut({ seatId }) {
      // At a table for money the player first plays his hand to its end, and with `velkarmode` he sits out only when a
      // list of players says so.
      const sitsOutNow = table.isTournament || !($app.velkarmode || isBetting(table.hand));
      if (sitsOutNow) table.seats.update(seatId, { isSitOut: true });
      else if (seatId === table.selfSeatId) {
        table.willSitOut = true;
        if (!$app.velkarmode) showNotice({ msg: 'You will sit-out at the end of this round.' });
      }
    },
    sitIn: ({ seatId }) => table.seats.update(seatId, { isSitOut: false }),
    sitInRes({ code, seatId }) {
      if (isRefusal(code)) showNotice({ msg: String(code), class: 'error' });
      else table.seats.update(seatId, { isSitOut: false });
      if (!isRefusal(code) && Number(seatId) === table.selfSeatId) table.showFace();
    },

    autoTopUp({ code, amt }) {
      if (code === '00-07-001') showNotice({ msg: 'Insufficient Balance.', class: 'warn' });
      else if (code === '00-07-002') {
        showNotice({ msg: 'Internal error occurred. Please contact customer service. [Auto-TopUp]' });
      } else if (amt > 0) {
        const text = translate('Automatically topped up (+amt+) for table (+name+)');
        const amount = checkNumCommas(roundTo(amt, 2));
        const name = table.tableInfo.name ?? '';
        showNotice({ msg: fillPlain(text, { amt: amount, name }) });
        table.noteMovedChips();
        table.setClubCredit();
      }
    },
  };
}

/**
 * Shows a player who comes to a table what it charges, and how chips can be withdrawn. Only the `anonymous` edition
 * does so.
 */
function doSetTableSettings({ gameId, tableId }: HoldemTable, info: HoldemGameInfo): void {
  const { buyInTax = 0, winnerTax = 0, canWithdraw = 0, buyOutCreditUnits = 0, minReserveCredit = 0 } = info;
  if ($app.appType !== AppType.anonymous || ![buyInTax, winnerTax, canWithdraw].some(Number)) return;
  const terms = { buyInTax, winnerTax, canWithdraw, buyOutCreditUnits, minReserveCredit };
  $app.gameTableFunc.showTableSettings({ gameId, tableId, ...terms });
}

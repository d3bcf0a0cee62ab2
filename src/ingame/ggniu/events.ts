import { $app } from '../../app/app';
import { sameId } from '../../app/ids';
import { checkNumCommas } from '../../app/texts/numbers';
import type { Handlers, Id } from '../../wire/basics';
import type { GgniuEvents } from '../../wire/ggniu';
import type { ChatRecord, Sender } from './Chat';
import { isBanker } from './choices';
import type { GgniuTable } from './GgniuTable';
import { welcomeLines } from './narration';
import type { Panel } from './Panel';
import { getPlayerRow, removePlayer, updatePlayers, withBanker, withoutBets } from './players';
import { scoreRows } from './scores';

/** The last seconds of the show-down, in which the scorecard has taken the place of its two cards. */
const SCORECARD_SECONDS = 12;

/** The time from the "settle" event until the player sees both cards of the show-down, and what he has won or lost. */
const DUEL_SECONDS = 5;

/** The handlers that ggniu adds to those of `peerEvents`. */
export function ggniuEvents(table: GgniuTable, view: Panel): Handlers<GgniuEvents> {
  const isOwn = (uid: Id | undefined) => sameId(uid, table.selfUid);
  const rowOf = (uid: Id | undefined) => getPlayerRow(table.players, uid);
  const minBid = () => checkNumCommas(table.gameInfo?.forcedBet?.minBid);
  /** The latest bet or cancellation of each player, by his uid: its round, kind and amount in one text. */
  const lastBets = new Map<string, string>();

  function senderOf(uid: Id, name = rowOf(uid)?.name ?? 'NoName'): Sender {
    return { name, head: rowOf(uid)?.head, isOwn: isOwn(uid) };
  }

  function chat({ uid, ...line }: ChatRecord & { uid: Id }): void {
    const sender = senderOf(uid);
    if (sameId(uid, table.bankerSelected?.uid)) sender.name += '\u00a0(Banker)';
    view.chat.setChat(sender, line);
  }

  /** Removes from the list a player who has left. When the banker goes, so do all bets. */
  function forgetPlayer({ uid }: { uid: Id }): void {
    const { bid, name = 'NoName' } = rowOf(uid) ?? {};
    if (bid && sameId(uid, table.gameInfo?.bankerUid)) table.setMessage('bankerLeft', { name });
    table.players = removePlayer(table.players, uid);
  }

  function setNextBid(least: number): void {
    if (Number(least) !== table.minNextBid) view.offerBid(least);
    table.minNextBid = Number(least) || 0;
  }

  function confirmBet({ uid, playerName, amount, betType }: GgniuEvents['placeBetConfirmed'][0], isCancelled: boolean) {
    const bet = isCancelled ? 0 : amount;
    const told = [table.gameInfo?.roundId, isCancelled, amount, betType].join();
    // The server may tell a bet twice. Once the first has become void, as when the banker leaves, an equal one is new.
    const isKnown = lastBets.get(String(uid)) === told && rowOf(uid)?.bet === bet;
    lastBets.set(String(uid), told);
    table.updatePlayers([{ uid, betType, bet }]);
    if (!isKnown) view.chat.showBet(senderOf(uid, playerName), amount, betType, isCancelled);
    if (isOwn(uid)) stopWaiting();
  }

  /** Lets the player scratch a card, as soon as a list of players tells that it is for him. */
  function deal(card: number, isForHim: () => boolean): void {
    view.slides.show(undefined);
    hideQuestion();
    table.setMessage('scratch');
    table.whenKnown(() => {
      if (!table.seated || !isForHim()) return false;
      void view.scratchCard.show(card);
      // The chat has made room for the card below its last line.
      view.chat.scrollToEnd();
      return true;
    });
  }

  /**
   * Hides the question whether the banker takes the bets, and drops it if it still waits for a list of players: he has
   * answered, or can't any more.
   */
  function hideQuestion(): void {
    table.unseen = undefined;
    view.banker.hideBetSummary();
  }

  /** Ends the wait for the answer to the player's bet, or to its cancellation: he can choose again. */
  function stopWaiting(): void {
    table.isWaiting = false;
  }

  /** Forgets all bets: the banker has not taken them. */
  function refuseBets(why: 'rejectBetConfirmed' | 'acceptBetEnd'): void {
    hideQuestion();
    table.players = withoutBets(table.players);
    table.setMessage(why);
  }

  return {
    joinResult() {
      // An answer that was lost with the line won't come any more.
      stopWaiting();
      view.chat.welcome(welcomeLines(table));
    },
    gameControlError: stopWaiting,
    illegalAction: stopWaiting,
    systemError: stopWaiting,
    spectatorInfo: () => table.gotSpectators(),
    chatText: ({ uid, text, timestamp }) => chat({ uid, text, timestamp }),
    chatImage: ({ uid, url, timestamp }) => chat({ uid, url, timestamp }),

    playerInfo(list) {
      // The list has the player's own bet, so he needn't wait for an answer any more.
      stopWaiting();
      table.players = updatePlayers([], list);
      const { normal, showhand, seated } = table.own ?? {};
      table.betLimit = { ...table.betLimit, ...(normal && { normal }), ...(showhand && { showhand }) };
      // To the client, the player's own seat is always 0 here: there are no places around a table.
      if (table.own) table.setSelfSeat(seated ? 0 : undefined);
      table.meetPlayers();
    },
    newStander: ({ playerInfo }) => table.updatePlayers(playerInfo ?? []),
    bankerLeft: forgetPlayer,
    playerLeft: forgetPlayer,

    stateChange({ newState }) {
      // "REPEAT" begins no phase.
      if (newState === 'REPEAT') return;
      table.setStatus(newState);
      if (newState === 'CONSOLIDATE') table.setMessage('consolidate');
      if (newState !== 'RESET') return;
      table.players = withoutBets(table.players);
      table.reset();
    },

    bidBankerStart({ minNextBid, ...time }) {
      setNextBid(minNextBid);
      table.setCountDown(time);
      table.setMessage('bidBankerStart');
    },
    bidBankerConfirmed(bid) {
      // A new bid also tells that the auction runs, to a player who has not heard it begin. While bets are taken, the
      // auction is over.
      if (Number(bid.minNextBid) !== table.minNextBid && table.status !== 'PLACEBET') table.setStatus('BIDBANKER');
      view.setBidder(bid);
      setNextBid(bid.minNextBid);
    },
    bankerSelected({ uid, bid }) {
      if (!Number(uid) || !Number(bid)) return;
      table.bankerSelected = { uid };
      table.players = withBanker(table.players, uid, bid);
      view.slides.close('bid');
      view.banker.showBankerBidPopup(rowOf(uid) ?? { uid }, table.gameInfo?.bankerRounds);
      $app.playSound('bankerBidSuccess');
      table.setMessage('bankerSelected', { bankerName: senderOf(uid).name });
      if (!isOwn(uid)) return;
      table.setMessage('forBanker1', { minBid: minBid() });
      table.setMessage('forBanker2');
    },

    placeBetStart({ betLimit, ...time }) {
      table.setMessage('newGame', table.gameInfo && { roundId: table.gameInfo.roundId });
      table.setCountDown(time, {
        5: () => table.setMessage('betLast5Second'),
        0: () => table.setMessage('bet0Second'),
      });
      table.betLimit = betLimit?.find(({ uid }) => isOwn(uid)) ?? table.betLimit;
    },
    placeBetConfirmed: (bet) => confirmBet(bet, false),
    cancelBetConfirmed: (bet) => confirmBet(bet, true),

    acceptBetStart({ betInfo, ...time }) {
      const bets = betInfo?.players ?? [];
      table.updatePlayers(bets);
      table.setCountDown(time);
      table.whenKnown(() => {
        if (!isBanker(table)) return false;
        $app.playSound('consolidate');
        view.slides.show(undefined);
        view.banker.showBetSummary(bets, table.players);
        return true;
      });
    },
    acceptBetConfirmed() {
      // After a lost line the banker may have been asked again, though his first answer had arrived.
      hideQuestion();
      table.setMessage('acceptBetConfirmed');
    },
    rejectBetConfirmed: () => refuseBets('rejectBetConfirmed'),
    acceptBetEnd: () => refuseBets('acceptBetEnd'),

    bankerShouldBuyIn(demand) {
      const { uid, countDownSeconds: seconds } = demand;
      table.setCountDown(demand);
      table.setMessage('bankerBuyin', { name: senderOf(uid).name, minBid: minBid(), seconds });
      return isOwn(uid) ? table.topUpBanker(demand) : undefined;
    },
    bankerNoTopUp() {
      table.setMessage('bankerRemoved', { name: rowOf(table.gameInfo?.bankerUid)?.name ?? 'NoName', minBid: minBid() });
    },

    bankerScratchCard({ card, ...time }) {
      deal(card, () => true);
      table.setCountDown(time);
    },
    scratchCard({ card, ...time }) {
      deal(card, () => Boolean(table.own?.bet));
      table.setCountDown(time, { 5: () => table.setMessage('last5Showdown') });
    },
    settle({ result, ...time }) {
      const rows = scoreRows(result, table.selfUid);
      // A player who comes back is told `leftSeconds`. Near the end he has the time for the scorecard only.
      const isInTime =
        !time.leftSeconds || time.countDownSeconds || time.leftSeconds > SCORECARD_SECONDS + DUEL_SECONDS;
      view.scratchCard.hide();
      hideQuestion();
      table.round.after(1000, () => {
        view.slides.show(undefined);
        view.showDown.start(rows, table.players, Boolean(table.seated && table.own?.bet && isInTime));
      });
      table.setCountDown(time, {
        [SCORECARD_SECONDS]: () => view.showDown.closeShowDown(),
        0: () => view.showDown.hide(),
      });
    },
    result: (time) => table.setCountDown(time ?? {}),
  };
}

import { showNotice } from '../../app/dialogs/notices';
import { isRefusal } from '../../app/flags';
import { sameId } from '../../app/ids';
import { isRejoin, newMove } from '../../ingame/table/turns/moves';
import { endRound } from '../../ingame/table/turns/scenes';
import type { TurnTable } from '../../ingame/table/turns/TurnView';
import type { Flag, Handlers } from '../../wire/basics';
import type { DominoQQEvents } from '../../wire/dominoQQ';
import type { DominoQQSeat } from './DominoQQSeat';
import type { HandView } from './HandView';
import { afterMove, type Hand } from './hand';
import { deal, giveBack, openHands, showDown } from './scenes';

/** A table of domino qq, with its hand as it was before the last event. */
type TableInPlay = TurnTable<Hand, DominoQQSeat> & { before: Hand };

/**
 * The handlers that show each event to the player. By then the event is part of the table's `hand`, and not of
 * `before`.
 */
export function dominoQQEvents(table: TableInPlay, view: HandView): Handlers<DominoQQEvents> {
  function showDeal({ rejoin }: { rejoin?: Flag } = {}): void {
    const { before, hand } = table;
    view.paid.refresh();
    // No tiles fly to seats that are still moving around the table.
    if (isRejoin(rejoin) || table.isMoveSeat) view.settle();
    else if (hand.dealt > before.dealt) view.play(deal(view, before, hand));
    else view.update();
  }

  return {
    buttonSelected: () => view.update(),
    // A tournament's table waits for the others, to begin the break with them.
    breakWait: () => table.reset(),
    // A tile that the player has paid to see shows at once, though the show-down may still be playing.
    buyRabbitRes: () => table.hand !== table.before && view.settle(),
    deal: showDeal,
    dealOthers: showDeal,

    /** Shows a new state of the hand. `previousControl` is the last move before it. */
    stateChange({ newState, previousControl, rejoin }) {
      const { before, hand } = table;
      if (hand === before) return;
      table.status = newState;
      // Players can be missing in the state "JOIN" only.
      if (newState !== 'JOIN') table.updateWaitingFrame(0);
      if (newState === 'RESET') table.setClubCredit();
      if (newState === 'RESET' || newState === 'JOIN') {
        table.reset();
        return;
      }
      view.endTurn();
      const roundEnd = afterMove({ ...before, turn: undefined }, previousControl);
      const move = newMove(before, roundEnd, previousControl);
      // The bets at the beginning of "PRE_FLOP" are the antes, which stay in front of the seats.
      const hasBets = newState !== 'PRE_FLOP' && roundEnd.seats.some(({ bet }) => bet > 0);
      if (isRejoin(rejoin)) view.settle();
      else if (move || hasBets) view.play(endRound(view, roundEnd, hand, move));
      else view.update();
    },

    pollPlayer(turn) {
      view.beginTurn(turn, newMove(table.before, table.hand, turn.previousControl));
    },

    extendPollPlayer: (extension) => view.extendTurn(extension),

    revealPrivateCards() {
      view.endTurn();
      view.play(openHands(view, table.before, table.hand));
    },

    refund({ refund }) {
      const { before, hand } = table;
      if (!refund || hand === before) return;
      table.seats.owe(refund.seatId, Number(refund.wallet));
      if (before.seats[refund.seatId]?.bet) view.play(giveBack(view, refund, hand));
      else view.update();
    },

    result({ players, rabbitCost }, atOnce) {
      for (const { seatId, uid, updatedWallet } of players) {
        const isSeated = sameId(table.hand.seats[seatId]?.uid, uid);
        // When the result is told again, the player may have added or taken out chips since: then the list of the seats
        // tells what he has.
        if (isSeated && !table.hasMovedChips(uid)) table.seats.owe(seatId, Number(updatedWallet));
      }
      const ownResult = players.find(({ uid }) => sameId(uid, table.selfUid));
      // A player who got only three tiles can pay to see the fourth while he has a seat to see it at; a watcher can't.
      const tileCount = () =>
        ownResult && table.seated ? (table.hand.seats[ownResult.seatId]?.tiles?.cards.length ?? 0) : 4;
      view.paid.offer(() => ({ rabbit: tileCount() < 4 ? Number(rabbitCost) || 0 : undefined }));
      table.jackpot?.announce(players, atOnce);
      view.endTurn();
      if (atOnce) view.settle();
      else view.play(showDown(view, table.before, table.hand));
    },

    sitOut({ seatId }) {
      if (table.isTournament) table.seats.update(seatId, { isSitOut: true });
    },
    sitIn({ seatId }) {
      if (table.isTournament) table.seats.update(seatId, { isSitOut: false });
    },
    sitInRes({ code, seatId }) {
      if (isRefusal(code)) showNotice({ msg: String(code), class: 'error' });
      else if (table.isTournament) table.seats.update(seatId, { isSitOut: false });
    },
  };
}

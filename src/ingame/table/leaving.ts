import { $app } from '../../app/app';
import type { TableWithSeats } from '../../app/contracts/table';
import { showNotice } from '../../app/dialogs/notices';
import { isSet } from '../../app/flags';
import type { TableConnection } from './connection';

/** The time to wait for the server's answer to a player who leaves, before he reads that it may not have heard him. */
const LEAVE_ANSWER_MS = 3000;

/**
 * The time that a player needs to read that the server may not have heard him leave. An earlier tap is the second one
 * of a double tap, and no second wish.
 */
const READING_MS = 1000;

interface TableToLeave extends TableWithSeats {
  readonly connection: TableConnection;
  readonly joined: boolean;
  /** True while the player has asked for a seat, and has no answer yet. */
  readonly awaitsSeat: boolean;
  getSelfCurrentStatus(): 'player' | 'seatedSpectator' | 'spectator';
}

/**
 * How a player leaves a table with seats. A seat costs money until the server has heard that he goes, so he keeps his
 * table until then, or until he asks again though he knows that he may not be heard.
 */
export interface Leaving {
  /** True from the player's wish to leave until he may go, or would have to ask anew. */
  readonly isAsked: boolean;
  /** True while the player is on his way out, and has no hand to see to its end: nothing is bet for him any more. */
  readonly isOnWayOut: boolean;
  /** Asks the server to let the player go, and tells whether the table may be closed. */
  ask(): Promise<boolean>;
  /** Takes the server's answer to the wish: "success", or another word for a refusal. */
  answer(status: string): void;
  /** Ends the wish. `mayClose` tells that the server lets the player go: then the connection is closed. */
  end(mayClose: boolean): void;
  /** Forgets that the player was warned, and that he leaves after the round, since he has joined again. */
  forget(): void;
}

/** Makes the way out of this table. `remember` keeps the wish among the orders that wait for an answer. */
export function createLeaving(table: TableToLeave, remember: (isDone: () => boolean) => void): Leaving {
  /** The player's wish to leave, while it counts. `resolve` tells whether the table may be closed. */
  let wish: { isInHand: boolean; resolve(mayClose: boolean): void } | undefined;
  /**
   * The moment (ms) from which the player knows that the server may not hear him: if he asks to leave again, he leaves
   * all the same.
   */
  let warnedAt = Number.POSITIVE_INFINITY;
  /** The number of answers so far: a wait for an answer warns the player only if none has come since it began. */
  let answers = 0;
  /** True when the server has closed the connection: nobody answers at this table until there is another one. */
  let hasHungUp = false;

  table.connection.listen<{ connect: []; disconnect: [reason?: string] }>({
    connect() {
      hasHungUp = false;
    },
    disconnect(reason) {
      hasHungUp = reason === 'io server disconnect';
      if (hasHungUp) end(true);
    },
  });

  async function ask(): Promise<boolean> {
    const { isTournament, seated, joined, awaitsSeat, token, connection } = table;
    // With `isResit`, the player still has a seat from his last visit.
    const hasSeat = seated || awaitsSeat || (!joined && isSet(token.isResit));
    if (!hasSeat && isTournament) {
      $app.tournamentFunc.removeJoinedTableListByTid(table.tableId);
      showNotice({ msg: 'You have left the table.', class: 'success' });
    }
    // Forced with `true`, the table closes without asking anybody.
    if (!hasSeat || hasHungUp || Date.now() >= warnedAt) return table.leaveTable(true);
    if (!connection.send('leaveTable', table.tableId)) {
      warn();
      return false;
    }

    // In the editions without `velkarmode`, a player sees his hand to its end. At "JOIN" there is no hand yet.
    const isInHand = !$app.velkarmode && table.getSelfCurrentStatus() === 'player' && table.status !== 'JOIN';
    const needsAnswer = Boolean(isTournament) || isInHand;
    end(false);
    table.willLeaveTable = needsAnswer;
    remember(endBySeats);
    return new Promise((resolve) => {
      const asked = { isInHand, resolve };
      wish = asked;
      // A player who has asked again meanwhile is warned as well: he has waited since he first asked.
      const answered = answers;
      const warnIfAsked = () => wish && answers === answered && warn();
      void connection.isHeard(LEAVE_ANSWER_MS).then((isHeard) => {
        if (!isHeard) warnIfAsked();
        // A tournament's server that has forgotten the player is heard, but never answers.
        else if (isTournament) table.scope.after(LEAVE_ANSWER_MS, warnIfAsked);
        else if (!needsAnswer && wish === asked) end(true);
      });
    });
  }

  function end(mayClose: boolean): void {
    const ended = wish;
    table.willLeaveTable = false;
    wish = undefined;
    if (ended && mayClose) table.disconnect();
    ended?.resolve(mayClose);
  }

  function warn(): void {
    table.willLeaveTable = false;
    showNotice({
      msg: 'The server may not have heard that you want to leave. Leave again to go all the same.',
      duration: 'slow',
      class: 'warn',
    });
    warnedAt = Math.min(warnedAt, Date.now() + READING_MS);
  }

  /** Ends the wish when the seats are told anew, and returns whether they say that the player has left. */
  function endBySeats(): boolean {
    end(!table.seated);
    return !table.seated;
  }

  function answer(status: string): void {
    if (!wish) return;
    answers++;
    const { isTournament } = table;
    const isGranted = status === 'success';
    const hasHand = wish.isInHand && table.status !== 'JOIN';
    // A player without a hand to see to its end may go from a table for money, whatever the server answers.
    if (!isGranted && (isTournament || hasHand)) {
      end(false);
      warnedAt = Number.POSITIVE_INFINITY;
      showNotice({ msg: "You can't leave the table now.", class: 'warn' });
    } else if (hasHand && !isTournament) {
      table.willLeaveTable = true;
      warnedAt = Number.POSITIVE_INFINITY;
      showNotice({ msg: 'You will leave the table at the end of this round.', class: 'success' });
    } else {
      // At a cash table, only a player who was warned meanwhile has to be told that it is over.
      if (isGranted && (isTournament || warnedAt < Number.POSITIVE_INFINITY))
        showNotice({ msg: 'You have left the table.', class: 'success' });
      end(true);
    }
  }

  function forget(): void {
    table.willLeaveTable = false;
    warnedAt = Number.POSITIVE_INFINITY;
  }

  return {
    get isAsked() {
      return wish !== undefined;
    },
    get isOnWayOut() {
      return wish?.isInHand === false;
    },
    ask,
    answer,
    end,
    forget,
  };
}

import { $app } from '../app/app';
import type { GameTableFunc } from '../app/contracts/inGame';
import { sendEvent, setLudoEvents } from '../Class/ludo/LudoKingEvents';
import { checkLudoKingQ, keepQueued, moveLudoTable } from '../Class/ludo/queue';
import { isQueued } from '../ingame/tables';

/** A running match finds its player on every page after the login. What draws ludo is fetched with its first table. */
$app.ludoKingEvents = { setLudoEvents, sendEvent, checkLudoKingQ };

/** Opens a table of ludo. `isHere` tells whether the player still waits for it. */
const addLudoTable: GameTableFunc['addLudoTable'] = async (entry, isHere) => {
  let isOpen = false;
  try {
    const { openLudoTable } = await import('../Class/ludo/open');
    isOpen = await openLudoTable(entry, isHere);
  } finally {
    // A match that could not be opened no longer waits for a table: the player can rejoin it from the next ludo table
    // that he opens. While he has as many tables open as he can have, the match goes on waiting. The `idx` of a match
    // and the `id` of the entry for its table are the same number: the one with which the player asked for the match.
    // A player who left the page and came back has the table opened anew, and the match waits for that.
    const isOpenedAnew = !isHere() && isQueued(entry);
    if (!isOpen && !isOpenedAnew && !$app.gameTableFunc.isTableFull()) keepQueued(({ idx }) => idx !== entry.id);
  }
  // The waiting matches look for their tables anew: after a failure, only once `entry` has left the queue of tables,
  // which it does when this function has ended.
  if (isOpen) moveLudoTable();
  else setTimeout(moveLudoTable);
};
Object.assign($app.gameTableFunc, { addLudoTable, moveLudoTable });

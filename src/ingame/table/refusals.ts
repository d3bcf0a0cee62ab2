/** The longest wait for an answer to a player's choice. Then he may choose again: the same choice twice is harmless. */
export const PATIENCE_MS = 3000;

/** The commands of "gameControl" that are no move in the game. */
const NO_MOVES = ['takeSeat', 'reBuyIn', 'standUp', 'sitOut', 'sitIn', 'revealCard'];

/**
 * Whether a refusal, the event "gameControlError", may be about a move or a bet. One without a command may be. After a
 * refusal of anything else, the last move still counts and must not be offered again.
 */
export const mayRefuseMove = ({ command = '' }: { command?: string }) => !NO_MOVES.includes(command);

/** The commands of "gameControl" that are no move in the game. */
const NO_MOVES = ['takeSeat', 'reBuyIn', 'standUp', 'sitOut', 'sitIn', 'revealCard'];

/**
 * Whether "gameControlError" may be about a move or a bet: it need not say so. After any other refusal the move that
 * was sent still counts, and must not be offered again.
 */
export const mayRefuseMove = ({ command = '' }: { command?: string }) => !NO_MOVES.includes(command);

/** The pages for a club of the player's own, and for the nicknames that he gives other players. */
import './clubs.css';

export { create_club } from './createClub';
export { manage_club, manage_players } from './manageClub';
export { manage_nick } from './nicknames';

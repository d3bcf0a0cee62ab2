/** A club of the player's own, and the names that he has given others. */
import './clubs.css';

export { create_club } from './createClub';
export { manage_club, manage_players } from './manageClub';
export { manage_nick } from './nicknames';

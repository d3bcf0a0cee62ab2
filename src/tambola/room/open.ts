/*
 * Opens the page for one room, sets up back button and sound, then starts a `TambolaRoom` on it.
 */
import { $app } from '../../app/app';
import { holdBackButton } from '../../app/pages/backButton';
import { playMusicOn } from '../parts/music';
import { openTambolaPage } from '../parts/page';
import { TambolaRoom } from './TambolaRoom';
import './room.css';
import './topBar.css';
import './sale.css';
import './celebration.css';

/** The page of a room. */
export async function tambola_gametable(tid: string): Promise<void> {
  const page = await openTambolaPage('game_tbl-main');
  // Without a page, no room starts, and back button and music are left alone here.
  if (!page) return;
  holdBackButton();
  playMusicOn(page);
  page.scope.add($app.stopAllSound);
  new TambolaRoom(page, tid).ini();
}

import { type Container, loadEnvironmentExtensions } from 'pixi.js';
import { $app } from '../../app/app';
import type { GameId } from '../../wire/basics';
import { DebugPanel } from '../Class/UIComponent/DebugPanel';
import { ClubCredit } from '../Class/UIPanel/ClubCredit';
import { MarqueePanel } from '../Class/UIPanel/MarqueePanel';
import { gameConfig } from '../Config/gameConfig';
import { MarqueeManager } from '../MarqueeManager';
import { cardAtlas } from '../table/CardView';
import { tableImage } from '../table/styles';
import { openCanvas } from './application';
import { drawDigitsAhead } from './digits';
import { g } from './g';
import { followView } from './view';

const { addGame, voiceIconPath } = gameConfig;

/** The files that tables of different games share. */
const SHARED = [
  'dist/images/variation-img/sprite.json',
  'dist/images/variation-img/store-sprite.json',
  'dist/images/game_sprites/sprite-coin.json',
  'dist/images/game_sprites/sprite-waitanimation.png',
  'dist/images/noPhoto.png',
  voiceIconPath,
  addGame.logoImg,
  addGame.bg.img,
  addGame.btnImg,
];

/** Fetches the files that tables share. Called in the lobby, so that the first table opens quickly. */
export function fetchStage(): void {
  void loadEnvironmentExtensions(false);
  void g.load(...SHARED);
}

/** Opens the canvas, and fetches the first pictures of a game while the player looks at its stakes. */
export async function prepareStage(gameId: GameId): Promise<void> {
  // Entry 0 is the game itself, and entry 1 its variant "all-in or fold".
  const { cardType } = $app.GamesEnum[gameId]?.[0] ?? {};
  if (cardType === 'card') void g.load(tableImage(gameId), cardAtlas(gameId));
  if (cardType === 'domino') void g.load(tableImage(gameId));
  await openStage(() => {});
}

/** Makes the canvas ready for tables. `progress` is called with the per cent that are done. */
export async function openStage(progress: (done: number) => void): Promise<void> {
  let loaded = 0;
  const files = SHARED.map((path) => g.load(path).then(() => progress((++loaded / SHARED.length) * 100)));
  await Promise.all([openCanvas(), ...files]);
  if (g.clubCredit) return;

  drawDigitsAhead();
  const marquee = new MarqueePanel();
  g.clubCredit = new ClubCredit();
  // The credit box comes last, so that the notices scroll out of sight behind it.
  g.infoPanel.addChild(makeCameraStrip(), marquee.ctn, g.clubCredit);
  MarqueeManager.instance.gameStrip = marquee;
  if ($app.debug) g.infoPanel.addChild(new DebugPanel());
}

/** Makes the dark strip around the camera of a phone. The notices and the credit box stand below it. */
function makeCameraStrip(): Container {
  const strip = g.rectangle($app.canvasWidth, 1, 'black', 0.9);
  followView(g.infoPanel, ({ top, clearTop }) => {
    g.infoPanel.y = clearTop;
    strip.y = top - clearTop;
    strip.scale.y = clearTop - top;
  });
  return strip;
}

import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import type { Scope } from '../../../app/scope';
import { g } from '../../../ingame/canvas/g';
import { followView } from '../../../ingame/canvas/view';
import type { LudoArena } from '../../../wire/http/lobby';
import { SEATS } from '../board';
import { COLOURS, ludoLayout } from '../Setting/LudoBoard';
import { Footer, type FooterHooks, type Stage } from './Footer';
import { Header, type HeaderHooks } from './Header';
import { Lobby } from './Lobby';
import { OneShot, picture, put, spinePath } from './parts';
import { footprintPath } from './Tokens';

/** The words that cross the board: each has an animation, and some have a sound. */
const BANNERS = {
  getReady: ['-getready'],
  roundStart: ['-roundStart'],
  deathMatch: ['-deathMatch', 'ludo-deathMatch'],
  timesUp: ['-timesUp', 'ludo-timesUp'],
  finish: ['-finish', 'ludo-gameFinish'],
  loseTurn: ['-loseturn', 'ludo-loseTurn'],
} satisfies Record<string, [animation: string, sound?: string]>;

/** How far the header moves up at most. */
const HEADER_LIFT = 70;

/** Loads what a ludo table shows. Resolves when the pictures are there: the table doesn't wait for the animations. */
export function loadLudo(): Promise<void> {
  const figures = ['Dice', '-arrow', '-loading', '-reroll', '-threeSteps', '-rejoinBar'];
  const tokens = SEATS.map((seat) => `-${COLOURS[seat].name}Chess`);
  const animations = [...figures, ...tokens, ...Object.values(BANNERS).map(([name]) => name)].map(spinePath);
  void g.load(...animations, 'dist/images/game_spine/parts-ludo.json', ...SEATS.map(footprintPath));
  return g.load(ludoLayout().atlas, ludoLayout().lobbyAtlas);
}

/** A ludo table on the canvas: the room, header and footer, and between them the stage that is shown. */
export class LudoView extends Container {
  readonly header: Header;
  readonly footer: Footer;
  readonly lobby: Lobby;
  /** The layer for the matching screen and the board. */
  readonly stages = new Container();
  /** The layer for the score board, which covers the header but not the footer. */
  readonly scoreLayer = new Container();
  /** The layer above all others, for banners and thrown emojis. */
  readonly topLayer = new Container({ label: 'throwEmojiLayout', eventMode: 'none' });

  constructor(scope: Scope, tableList: readonly LudoArena[], hooks: HeaderHooks & FooterHooks & { rejoin(): void }) {
    // As a render group, the table is made ready for drawing apart from the other tables.
    super({ label: 'frmTable', isRenderGroup: true });
    const room = picture('ludo-main-bg');
    room.anchor.set(0);
    // Taps beside the board end here, and reach nothing behind the table.
    room.eventMode = 'static';
    followView(room, ({ top, bottom }) => {
      room.y = top;
      room.setSize($app.canvasWidth, bottom - top);
    });
    this.header = new Header(scope, hooks);
    this.footer = new Footer(hooks);
    this.lobby = new Lobby(tableList, hooks.rejoin);
    // On a tall screen `clearTop`, the upper edge of the part that no camera covers, is below 0: header and footer move
    // away from the board.
    followView(this, ({ clearTop }) => {
      this.header.y = Math.max(clearTop / 2, -HEADER_LIFT);
      this.footer.y = -this.header.y / 2;
    });
    this.addChild(room, this.header, this.lobby, this.stages, this.scoreLayer, this.footer, this.topLayer);
  }

  setStage(stage: Stage): void {
    this.lobby.visible = stage === 'lobbyStage';
    this.footer.setStage(stage);
  }

  showBanner(name: keyof typeof BANNERS): void {
    const [animation, sound]: [string, string?] = BANNERS[name];
    const banner = this.topLayer.addChild(put(new OneShot(animation), ludoLayout().banner));
    banner.onComplete = () => banner.destroy();
    banner.show();
    if (sound) $app.playSound(sound);
  }
}

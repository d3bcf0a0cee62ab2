import { Container, type PointData, Sprite } from 'pixi.js';
import { $app } from '../../../app/app';
import { g } from '../../../ingame/canvas/g';
import { TimeTween } from '../../../ingame/TimeTween';
import type { Steps } from '../../../ingame/table/scenes';
import type { LudoPosition, LudoSeat, LudoToken } from '../../../wire/ludo';
import { getNewPos, getSteps, HOME, ownerOf, type Positions, pathOf, wayBack } from '../board';
import { arrange, cellCentre, inBase, nearest } from '../places';
import { COLOURS } from '../Setting/LudoBoard';
import { Token } from './Token';

/** The picture with the frames of the footprints that the tokens of a seat leave. */
export const footprintPath = (seat: LudoSeat) => `dist/images/game_sprites/sprite_ludo-${COLOURS[seat].name}.png`;

/** The animation of a footprint: the number of its frames, their size, and how long it is seen. */
const FOOTPRINT = { frames: 10, size: 54, scale: 1.25, seconds: 0.42 };

/**
 * The most cells over which a token hops, with some to spare: the longest throw, a six in the death match, counts nine.
 * A token with a longer way has made moves that were not told, and appears at once where it stands now.
 */
const LONGEST_MOVE = 12;

/** All tokens, as the player sees them. While one of them is on its way, they are a move behind the server. */
export class Tokens extends Container {
  private readonly footprints = this.addChild(new Container());
  private readonly group = this.addChild(new Container({ label: 'chessGroup', sortableChildren: true }));
  private readonly tokens = new Map<LudoToken, Token>();
  /** The positions that the player sees. A token has none while it hops over the cells or strikes others. */
  private shown: Positions = {};
  /** The tokens that the player may move. */
  private active: readonly LudoToken[] = [];

  constructor(private readonly ownSeat: LudoSeat) {
    // As a render group, tokens that hop don't make Pixi prepare the rest of the table anew.
    super({ isRenderGroup: true, eventMode: 'none' });
  }

  /** Puts all tokens in their places at once, whatever they were doing. */
  setChessPosition(positions: Positions): void {
    this.shown = { ...positions };
    for (const token of this.tokens.values()) token.isMoving = false;
    this.recalOnBoardChess();
  }

  /** Marks the tokens that the player may move. */
  setActive(keys: readonly LudoToken[]): void {
    this.active = keys;
    this.recalOnBoardChess();
  }

  /**
   * The player's own token that a tap means: the one under the finger, even if it may not move and its neighbour may. A
   * tap on another player's token means none. A tap beside all tokens means the nearest one that may move.
   */
  tokenAt(tap: PointData): LudoToken | undefined {
    const touched = [...this.tokens.keys()].filter((key) => this.tokenOf(key).distanceTo(tap) < 1);
    touched.sort((a, b) => this.tokenOf(a).distanceTo(tap) - this.tokenOf(b).distanceTo(tap));
    // Tokens that may move stand in front.
    const key = touched.find((token) => this.active.includes(token)) ?? touched[0];
    if (key) return ownerOf(key) === this.ownSeat && !this.tokenOf(key).isMoving ? key : undefined;
    return nearest(
      tap,
      this.active.flatMap((active): [LudoToken, PointData][] => {
        const { position, isMoving } = this.tokenOf(active);
        return isMoving ? [] : [[active, position]];
      }),
    );
  }

  async moveChess(steps: Steps, key: LudoToken, to: LudoPosition): Promise<void> {
    const seat = ownerOf(key);
    const token = this.tokenOf(key);
    const from = this.shown[key] ?? 'base';
    const cells = pathOf(seat, from, to).map((cell) => this.centreOf(cell));
    if (from === 'base') {
      $app.playSound('ludo-chessToStartPos');
      await token.enter(steps, this.centreOf(to));
    } else if (cells.length <= LONGEST_MOVE) {
      const hopping = token.hop(steps, cells, (left) => {
        $app.playSound('ludo-chessJump');
        this.leaveFootprint(seat, left);
      });
      // The tokens that stay on the cell need not make room for this one any more.
      delete this.shown[key];
      this.recalOnBoardChess();
      await hopping;
    }
    this.shown[key] = to;
    this.recalOnBoardChess();
    if (getSteps(seat, to) !== HOME) return;
    token.act('home');
    $app.playSound('ludo-chessReachHome');
  }

  /** Lets a token step aside and strike the others on its cell. Meanwhile they don't make room for it. */
  async strike(steps: Steps, key: LudoToken): Promise<void> {
    const position = this.shown[key] ?? 'base';
    const striking = this.tokenOf(key).strike(steps, this.centreOf(position));
    delete this.shown[key];
    this.recalOnBoardChess();
    await striking;
    this.shown[key] = position;
  }

  /** Lets a captured token walk back to its base. */
  async kickChess(steps: Steps, key: LudoToken): Promise<void> {
    const token = this.tokenOf(key);
    const cells = wayBack(ownerOf(key), this.shown[key] ?? 'base').map((cell) => this.centreOf(cell));
    const walking = token.walkBack(steps, cells, inBase(key, this.ownSeat));
    token.act('killed');
    this.shown[key] = 'base';
    this.recalOnBoardChess();
    await walking;
    this.recalOnBoardChess();
  }

  /** Puts all tokens that are not on their way in their places, where several may share a cell. */
  private recalOnBoardChess(): void {
    for (const [key, place] of arrange(this.shown, this.ownSeat)) {
      const token = this.tokenOf(key);
      if (!token.isMoving) token.stand(place, this.active.includes(key));
    }
  }

  /** The view of a token, which is made when it is first needed. */
  private tokenOf(key: LudoToken): Token {
    const token = this.tokens.get(key) ?? this.group.addChild(new Token(key));
    this.tokens.set(key, token);
    return token;
  }

  private centreOf(position: LudoPosition): PointData {
    return cellCentre(getNewPos(position, this.ownSeat));
  }

  private leaveFootprint(seat: LudoSeat, at: PointData): void {
    const { frames, size, scale, seconds } = FOOTPRINT;
    if (!g.resources[footprintPath(seat)]) return;
    const cells = Array.from({ length: frames }, (_, frame): [number, number] => [frame * size, 0]);
    const pictures = g.frames(footprintPath(seat), cells, size, size);
    const print = this.footprints.addChild(new Sprite({ anchor: 0.5, position: at, scale }));
    const fade = (progress: number) => {
      print.texture = pictures[Math.min(Math.floor(progress * frames), frames - 1)]!;
    };
    TimeTween.instance.run(seconds, fade, { object: print, onComplete: () => print.destroy() });
  }
}

import { Container, Graphics, type Sprite } from 'pixi.js';
import { ease, TimeTween } from '../../../ingame/TimeTween';
import type { LudoSeat } from '../../../wire/ludo';
import { entryOf, HOME, isSafe, LAST_ON_TRACK, positionAfter, SEATS, type Side, sideOf, TRACK } from '../board';
import { baseSpot, cellCentre, MIDDLE, yardCentre } from '../places';
import { COLOURS } from '../Setting/LudoBoard';
import { box, picture } from './parts';

const SIZE = 1080;
/** The width and the height of a yard, the corner in which a seat's tokens wait. */
const YARD = 404;
const QUARTER_TURN = Math.PI / 2;

/** The empty board in the colours of its seats, turned so that the player's own seat is in the south. */
export class BoardView extends Container {
  private readonly yards = new Map<LudoSeat, Container>();
  private readonly light = square('yard-light', YARD + 40);

  constructor(private readonly ownSeat: LudoSeat) {
    super({ label: 'boardGroup' });
    this.addChild(box('board-frame', SIZE, SIZE, 100));
    // The cells of the loop that have the colour of a seat.
    const coloured = new Map<number, Sprite>();
    for (const seat of SEATS) {
      const side = sideOf(seat, ownSeat);
      const { name } = COLOURS[seat];
      this.yards.set(seat, this.addChild(makeYard(name, side)));
      for (let steps = LAST_ON_TRACK + 1; steps <= HOME; steps++) {
        const { x, y } = cellCentre(positionAfter(side, steps));
        // The lane ends in a triangle that points to the middle of the board.
        this.addChild(steps < HOME ? picture(`${name}-tile`, x, y) : turned(picture(`${name}-win-tile`, x, y), side));
      }
      coloured.set(entryOf(side), picture(`${name}-tile`));
      coloured.set(Number(positionAfter(side, LAST_ON_TRACK)), turned(picture(`${name}-arrow-tile`), side));
    }
    for (let cell = 0; cell < TRACK; cell++) {
      const tile = coloured.get(cell) ?? picture(isSafe(cell) ? 'star-tile' : 'white-tile');
      this.addChild(tile).position.copyFrom(cellCentre(cell));
    }
    this.addChild(this.light).visible = false;
  }

  /** Makes the yards pale in which nobody plays, and lays a light around the yard of the player whose turn it is. */
  draw(isPlaying: (seat: LudoSeat) => boolean, turn: LudoSeat | undefined): void {
    for (const [seat, yard] of this.yards) yard.alpha = isPlaying(seat) ? 1 : 0.3;
    this.light.visible = turn !== undefined;
    if (turn) this.light.position.copyFrom(yardCentre(sideOf(turn, this.ownSeat)));
  }
}

/** A square box, which is placed by its middle. */
function square(name: string, size: number, x = 0, y = 0): Container {
  const part = box(name, size, size, 80, x, y);
  part.pivot.set(size / 2);
  return part;
}

/** Turns a picture, which is drawn for the south, to a side of the board. */
function turned(sprite: Sprite, side: Side): Sprite {
  sprite.rotation = SEATS.indexOf(side) * QUARTER_TURN;
  return sprite;
}

/** The yard of a side, with the four spots on which its tokens wait. */
function makeYard(colour: string, side: Side): Container {
  const { x, y } = yardCentre(side);
  const spots = [0, 1, 2, 3].map((index) => baseSpot(side, index));
  const children = [
    square(`${colour}-yard`, YARD, x, y),
    ...spots.map((spot) => picture(`${colour}-base`, spot.x, spot.y)),
  ];
  return new Container({ children });
}

const SPIN_SECONDS = 4;
const WHEEL_RADIUS = 230;
const verySlowEnds = (progress: number) => (progress < 0.5 ? 16 * progress ** 5 : 1 - (2 - 2 * progress) ** 5 / 2);

/**
 * The degrees by which the needle turns: twice round, and into the triangle of this side, which for the south goes from
 * 135 to 225. `luck`, 0 to 1, tells how far into it.
 */
const needleTurn = (side: Side, luck: number) => 720 + 140 + 90 * SEATS.indexOf(side) + Math.floor(luck * 81);

/** Turns a needle over the board until it points to the seat that begins, and then takes it away. */
export function rotateSpinner(board: Container, starter: LudoSeat, ownSeat: LudoSeat): Container {
  const spinner = board.addChild(new Container({ label: 'ludoSpinnerGroup', eventMode: 'none' }));
  const wheel = new Container({ position: MIDDLE, scale: 0.9 });
  const disc = wheel.addChild(new Container());
  disc.mask = wheel.addChild(new Graphics().circle(0, 0, WHEEL_RADIUS).fill('white'));
  for (const seat of SEATS) {
    const triangle = disc.addChild(turned(picture(`${COLOURS[seat].name}-win-tile`), sideOf(seat, ownSeat)));
    triangle.anchor.y = 0;
    triangle.scale.set(2.8);
  }
  wheel.addChild(picture('board-spinner-rim'));
  const needle = wheel.addChild(picture('board-spinner'));
  needle.anchor.y = 0.529;
  spinner.addChild(box('board-overlay', SIZE, SIZE, 100), wheel);

  const tweens = TimeTween.instance;
  const rotation = (needleTurn(sideOf(starter, ownSeat), Math.random()) * Math.PI) / 180;
  tweens.to(wheel, { scale: 1.1 }, 0.3, { ease: ease.back });
  tweens.to(needle, { rotation }, SPIN_SECONDS, {
    ease: verySlowEnds,
    onComplete: () => spinner.destroy({ children: true }),
  });
  return spinner;
}

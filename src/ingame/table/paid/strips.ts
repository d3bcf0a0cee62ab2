import { AnimatedSprite, type Container } from 'pixi.js';
import { g } from '../../canvas/g';
import { loadOne } from '../../canvas/resources';
import { CENTER, type SeatView } from '../SeatView';

/** Pictures of one size, row by row in one file. */
interface Strip {
  path: string;
  width: number;
  height: number;
  columns: number;
  count: number;
}

export const strips = {
  clock: { path: 'dist/images/game_sprites/sprite-clockicon.png', width: 200, height: 200, columns: 10, count: 40 },
  showDown: { path: 'dist/images/game_sprites/sprite-csd.png', width: 200, height: 200, columns: 10, count: 60 },
  ears: {
    path: 'dist/images/variation-img/game_sprite/sprite_rabbitEars.png',
    width: 132,
    height: 148,
    columns: 9,
    count: 45,
  },
} satisfies Record<string, Strip>;

/** No hand waits for these: they are fetched when they are wanted. Undefined: the strip or its place is gone. */
export async function addStrip(parent: Container, strip: Strip): Promise<AnimatedSprite | undefined> {
  const { path, width, height, columns, count } = strip;
  if (!g.resources[path]) await loadOne(path);
  if (parent.destroyed || !g.resources[path]) return undefined;
  const cell = (at: number): [number, number] => [(at % columns) * width, Math.floor(at / columns) * height];
  const cells = Array.from({ length: count }, (_, at) => cell(at));
  return parent.addChild(new AnimatedSprite({ textures: g.frames(path, cells, width, height), anchor: 0.5 }));
}

const MARKS = { ears: { y: -50, scale: 1.3 }, showDown: { y: CENTER.y - 40, scale: 1.2 } };

/** Everybody sees who has paid for a look. */
export function markSeat({ frmUserTop }: SeatView, kind: keyof typeof MARKS): Container {
  const mark = g.group(kind === 'ears' ? 'frmUsedRabbit' : 'frmCSD');
  mark.position.set(CENTER.x, MARKS[kind].y);
  mark.scale.set(MARKS[kind].scale);
  // Ears grow from behind the head.
  frmUserTop.addChildAt(mark, kind === 'ears' ? 0 : frmUserTop.children.length);
  void addStrip(mark, strips[kind]).then((ani) => {
    if (ani) Object.assign(ani, { loop: false, animationSpeed: 0.5 }).play();
  });
  return mark;
}

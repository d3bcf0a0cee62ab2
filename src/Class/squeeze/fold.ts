/**
 * A place on a sheet, counted from its upper left corner, or a way across it: in the sheet's own units where nothing
 * else is said.
 */
export interface Point {
  x: number;
  y: number;
}

/** A card that is peeled. */
export interface Sheet {
  width: number;
  height: number;
  /** The radius of the sheet's corners. */
  corner: number;
  /** How far the finger pulls until the sheet opens: `across` from its left or right side, `other` from elsewhere. */
  reach: { across: number; other: number };
}

/** The corner or side by which the finger takes the sheet. */
export type Hold = 'topLeft' | 'top' | 'topRight' | 'right' | 'bottomRight' | 'bottom' | 'bottomLeft' | 'left';

/** The line along which the sheet turns over. */
export interface Fold {
  /** The direction in which the fold is going, of length 1. The part of the sheet behind the fold is turned over. */
  way: Point;
  /** How far the fold has come in its direction, counted from the upper left corner of the sheet. */
  at: number;
  /** How the sheet turns over: `sideways`, like the page of a book, or `headlong`, with its upper end down. */
  turn: 'sideways' | 'headlong';
}

/** A point on the outline of the turned part. */
export interface FlapPoint extends Point {
  /** The place on the picture of the face, 0 to 1 each. */
  face: Point;
  /** The distance of the point from the fold, in radii of the curl there. */
  away: number;
}

/** The sheet as it is seen from above. */
export interface Peeled {
  /** The outline of what is left of the back. */
  back: Point[];
  /** The turned part, in bands along the fold; the first ones bend. */
  flap: FlapPoint[][];
  /** The outline of the turned part. */
  rim: Point[];
}

/** How the sheet turns over when it is taken at one corner or side. */
interface HoldRules extends Pick<Fold, 'way' | 'turn'> {
  /** The place of the corner or side, as a share of the sheet. */
  from: Point;
  /**
   * The direction in which the finger pulls best, in degrees: 0 is right, 90 up. At the upper right and the lower left
   * corner it runs nearly along the edge.
   */
  pull: number;
  /**
   * How far the fold gets with each unit of the pull. With 1.152 it cuts 1.44 and 1.92 times the pull off the two edges
   * of a corner.
   */
  pace: number;
}

/**
 * How the sheet turns over, by the corner or side at which it is taken. `turn` is chosen so that any corner brings up
 * an upper corner of the face, and any side an upright face.
 */
const HOLD_RULES: Record<Hold, HoldRules> = {
  topLeft: { from: { x: 0, y: 0 }, way: { x: 0.8, y: 0.6 }, pace: 1.152, pull: 323, turn: 'sideways' },
  top: { from: { x: 0.5, y: 0 }, way: { x: 0, y: 1 }, pace: 1, pull: 270, turn: 'headlong' },
  topRight: { from: { x: 1, y: 0 }, way: { x: -0.8, y: 0.6 }, pace: 1.152, pull: 181, turn: 'sideways' },
  right: { from: { x: 1, y: 0.5 }, way: { x: -1, y: 0 }, pace: 1, pull: 180, turn: 'sideways' },
  bottomRight: { from: { x: 1, y: 1 }, way: { x: -0.8, y: -0.6 }, pace: 1.152, pull: 143, turn: 'headlong' },
  bottom: { from: { x: 0.5, y: 1 }, way: { x: 0, y: -1 }, pace: 1, pull: 90, turn: 'headlong' },
  bottomLeft: { from: { x: 0, y: 1 }, way: { x: 0.8, y: -0.6 }, pace: 1.152, pull: 1, turn: 'headlong' },
  left: { from: { x: 0, y: 0.5 }, way: { x: 1, y: 0 }, pace: 1, pull: 0, turn: 'sideways' },
};

/** How far a finger has pulled the sheet, when it has moved this way; below 0 when it goes away from the sheet. */
export function pullOf(hold: Hold, finger: Point): number {
  const angle = (HOLD_RULES[hold].pull * Math.PI) / 180;
  return finger.x * Math.cos(angle) - finger.y * Math.sin(angle);
}

/** Whether the finger has peeled so far that the sheet opens. */
export function isFarEnough({ reach }: Sheet, hold: Hold, finger: Point): boolean {
  return pullOf(hold, finger) > (hold === 'left' || hold === 'right' ? reach.across : reach.other);
}

/** The way of a finger that pulls the sheet this far in the best direction. */
export function straight(hold: Hold, pull: number): Point {
  const angle = (HOLD_RULES[hold].pull * Math.PI) / 180;
  return { x: pull * Math.cos(angle), y: -pull * Math.sin(angle) };
}

/** The most that the fold leans towards a finger that strays (radians). */
const MOST_LEAN = 0.25;

/** The fold that a finger makes, by its way since it took hold; undefined while the sheet lies flat. */
export function foldAt(sheet: Sheet, hold: Hold, finger: Point): Fold | undefined {
  const pull = pullOf(hold, finger);
  if (pull <= 0) return undefined;
  const { from, way, pace, turn } = HOLD_RULES[hold];
  const middle = { x: from.x * sheet.width + way.x * pace * pull, y: from.y * sheet.height + way.y * pace * pull };
  const aside = way.x * finger.y - way.y * finger.x;
  // The fold leans little at first, when little is lifted.
  const lean = MOST_LEAN * Math.tanh(aside / sheet.width) * Math.min(1, pull / 60);
  const leaning = rotated(way, lean);
  return { way: leaning, at: dot(leaning, middle), turn };
}

/** The fold when it has gone over the whole sheet, and so far beyond that nothing of it bends any more. */
export function foldedOver(sheet: Sheet, fold: Fold): Fold {
  return { ...fold, at: Math.max(...outline(sheet).map((point) => dot(fold.way, point))) + 3 * CURL_RADIUS };
}

/** The radius of the curl in which paper turns over, since it doesn't break; at the beginning it is smaller. */
const CURL_RADIUS = 20;
const QUARTER_TURN = Math.PI / 2;
/** The number of bands in which the curl is drawn. */
const CURL_BANDS = 6;

export function peeled(sheet: Sheet, fold: Fold): Peeled {
  const { way, at } = fold;
  const { edge, radius, turnOver } = curl(sheet, fold);
  const whole = outline(sheet);
  const backwards = { x: -way.x, y: -way.y };
  const turnedPart = cut(whole, backwards, -edge);
  const bands: Point[][] = [];
  let flatPart = turnedPart;
  for (let bend = 1; bend <= CURL_BANDS; bend++) {
    const end = edge - (radius * QUARTER_TURN * bend) / CURL_BANDS;
    bands.push(cut(flatPart, way, end));
    flatPart = cut(flatPart, backwards, -end);
  }
  const flap = [...bands, flatPart].filter((band) => band.length > 2).map((band) => band.map(turnOver));
  return { back: cut(whole, way, at), flap, rim: turnedPart.map(turnOver) };
}

/**
 * Where the middle of the turned face lies, or would lie if the fold had reached it, and how far the face is rotated
 * (radians).
 */
export function turnedFace(sheet: Sheet, fold: Fold): Point & { rotation: number } {
  const { way, turn } = fold;
  const middle = { x: sheet.width / 2, y: sheet.height / 2 };
  const shift = 2 * (curl(sheet, fold).edge - dot(way, middle));
  const side = turn === 'sideways' ? -1 : 1;
  const rotation = Math.atan2(-2 * side * way.x * way.y, side * (1 - 2 * way.x ** 2));
  return { x: middle.x + way.x * shift, y: middle.y + way.y * shift, rotation };
}

/**
 * The curl of the paper at a fold: `edge`, the line on the sheet that stands upright there, from which the face is
 * seen; its radius; and `turnOver`, which tells where a point of the flat sheet lies when it has turned over.
 */
function curl(sheet: Sheet, { way, at, turn }: Fold) {
  const depth = at - Math.min(...outline(sheet).map((point) => dot(way, point)));
  const radius = Math.min(CURL_RADIUS, depth / 3);
  // The paper rises in a quarter turn, which covers less than its length: so `edge` lies behind the fold.
  const edge = at + radius - QUARTER_TURN * radius;

  const turnOver = (point: Point): FlapPoint => {
    // The paper from `edge` to this point: it bends by a second quarter turn, and then is flat.
    const length = edge - dot(way, point);
    const bentAngle = Math.min(length / radius, QUARTER_TURN);
    const away = radius * (1 - Math.cos(bentAngle)) + length - bentAngle * radius;
    const shift = at + away - dot(way, point);
    const face = { x: point.x / sheet.width, y: point.y / sheet.height };
    if (turn === 'sideways') face.x = 1 - face.x;
    else face.y = 1 - face.y;
    return { x: point.x + way.x * shift, y: point.y + way.y * shift, face, away: away / radius };
  };
  return { edge, radius, turnOver };
}

/** The rim of a sheet, with its rounded corners. */
export function outline({ width, height, corner }: Sheet): Point[] {
  const steps = [0, 1, 2, 3, 4];
  const corners = [
    { x: width - corner, y: height - corner },
    { x: corner, y: height - corner },
    { x: corner, y: corner },
    { x: width - corner, y: corner },
  ];
  return corners.flatMap(({ x, y }, quarter) =>
    steps.map((step) => {
      const angle = QUARTER_TURN * (quarter + step / 4);
      return { x: x + corner * Math.cos(angle), y: y + corner * Math.sin(angle) };
    }),
  );
}

/**
 * The part of a convex shape that lies at least `at` far in the direction `way`, from the sheet's upper left corner.
 */
function cut(shape: Point[], way: Point, at: number): Point[] {
  return shape.flatMap((point, index) => {
    const next = shape[(index + 1) % shape.length] ?? point;
    const depth = dot(way, point) - at;
    const nextDepth = dot(way, next) - at;
    const kept = depth >= 0 ? [point] : [];
    if (depth * nextDepth >= 0) return kept;
    const share = depth / (depth - nextDepth);
    return [...kept, { x: point.x + (next.x - point.x) * share, y: point.y + (next.y - point.y) * share }];
  });
}

/** How far a point lies in a direction; the scalar product. */
const dot = (a: Point, b: Point) => a.x * b.x + a.y * b.y;

/** The direction, rotated by an angle in radians. */
function rotated({ x, y }: Point, angle: number): Point {
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return { x: x * cos - y * sin, y: x * sin + y * cos };
}

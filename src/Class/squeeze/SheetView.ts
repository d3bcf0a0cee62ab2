import { BufferImageSource, Container, Mesh, MeshGeometry, type PointData, Texture } from 'pixi.js';
import { type FlapPoint, type Fold, outline, type Peeled, peeled, type Sheet } from './fold';

/** The width of the soft rim of a shadow, in units of the sheet. */
const RIM_WIDTH = 14;

/** A card, lying or half turned over. It is drawn anew with each move of the finger. */
export class SheetView extends Container {
  /** The shadow of the part that lies on its face. */
  private readonly groundShadow = new ShapeMesh(softRim());
  private readonly back = new ShapeMesh();
  private readonly flapShadow = new ShapeMesh(softRim());
  /** The turned part, which shows the face. */
  private readonly flap = new ShapeMesh();
  /** The light and the shade on the turned part. */
  private readonly gloss = new ShapeMesh(curlLight());

  constructor(private readonly sheet: Sheet) {
    super({ eventMode: 'none' });
    this.groundShadow.alpha = 0.5;
    this.flapShadow.alpha = 0.45;
    this.addChild(this.groundShadow, this.back, this.flapShadow, this.flap, this.gloss);
    this.draw();
  }

  dress(back: Texture, face: Texture): void {
    this.back.texture = back;
    this.flap.texture = face;
  }

  /** Draws the sheet, which lies flat without a fold. `bend` is how much light and shade its curl has, from 0 to 1. */
  draw(fold?: Fold, bend = 1): void {
    const { width, height } = this.sheet;
    const { back, flap, rim }: Peeled = fold
      ? peeled(this.sheet, fold)
      : { back: outline(this.sheet), flap: [], rim: [] };
    this.groundShadow.draw(shadowOf(back, 4));
    this.back.draw([back.map(({ x, y }) => ({ x, y, u: x / width, v: y / height }))]);
    this.flapShadow.draw(shadowOf(rim, 8));
    this.flap.draw(flap.map((band) => band.map(({ x, y, face }) => ({ x, y, u: face.x, v: face.y }))));
    this.gloss.draw(flap.map((band) => band.map(lit)));
    this.gloss.alpha = bend;
  }
}

/** A corner of a drawn shape, with its place on the picture. */
interface Corner extends PointData {
  u: number;
  v: number;
}

/** Convex shapes that are drawn with one picture. */
class ShapeMesh extends Mesh<MeshGeometry> {
  constructor(texture = Texture.EMPTY) {
    super({ geometry: new MeshGeometry({}), texture });
    // In a batch, new triangles would be drawn only when their number changes too.
    this.geometry.batchMode = 'no-batch';
  }

  draw(shapes: Corner[][]): void {
    const corners = shapes.flat();
    this.visible = corners.length > 0;
    if (!this.visible) return;
    let first = 0;
    // Each shape is drawn as triangles that share its first corner.
    const indices = shapes.flatMap((shape) => {
      const start = first;
      first += shape.length;
      return shape.slice(2).flatMap((_, index) => [start, start + index + 1, start + index + 2]);
    });
    this.geometry.positions = new Float32Array(corners.flatMap(({ x, y }) => [x, y]));
    this.geometry.uvs = new Float32Array(corners.flatMap(({ u, v }) => [u, v]));
    this.geometry.indices = new Uint32Array(indices);
  }
}

/** The shadow of a convex shape, this far below it: the shape itself, and around it a soft rim. */
function shadowOf(shape: PointData[], below: number): Corner[][] {
  if (shape.length < 3) return [];
  const next = (index: number) => shape[(index + 1) % shape.length] ?? { x: 0, y: 0 };
  // The sign of the area tells which way round the corners go, and so on which side of an edge the outside is.
  const area = shape.reduce((sum, { x, y }, index) => sum + x * next(index).y - next(index).x * y, 0);
  // For each edge, the direction that points outwards, of length 1.
  const normals = shape.map(({ x, y }, index) => {
    const length = Math.hypot(next(index).x - x, next(index).y - y) * Math.sign(area) || 1;
    return { x: (next(index).y - y) / length, y: (x - next(index).x) / length };
  });
  const inner = shape.map(({ x, y }) => ({ x, y: y + below, u: 0, v: 0.5 }));
  const outer = inner.map(({ x, y }, index) => {
    const normal = normals[index] ?? { x: 0, y: 0 };
    const previous = normals.at(index - 1) ?? normal;
    const length = Math.hypot(normal.x + previous.x, normal.y + previous.y) || 1;
    return {
      x: x + ((normal.x + previous.x) / length) * RIM_WIDTH,
      y: y + ((normal.y + previous.y) / length) * RIM_WIDTH,
      u: 1,
      v: 0.5,
    };
  });
  const rim = inner.flatMap((corner, index) => {
    const nextIndex = (index + 1) % inner.length;
    const [outerCorner, nextOuter, nextInner] = [outer[index], outer[nextIndex], inner[nextIndex]];
    return outerCorner && nextOuter && nextInner ? [[corner, outerCorner, nextOuter, nextInner]] : [];
  });
  return [inner, ...rim];
}

/** The width of the light on the turned part, in radii of the curl. */
const LIT_RADII = 6;

/** The same point with its place on the picture that `curlLight` draws. */
const lit = ({ x, y, away }: FlapPoint): Corner => ({ x, y, u: Math.min(away / LIT_RADII, 1), v: 0.5 });

let rimTexture: Texture | undefined;
/** The picture of a shadow's rim: dark at the shape, and clear where it ends. */
function softRim(): Texture {
  rimTexture ??= gradient((place) => [0, (1 - place) ** 2]);
  return rimTexture;
}

let lightTexture: Texture | undefined;
/**
 * The picture of the light on the curl: dark where the paper stands upright, bright just behind the bend, and then
 * faintly shaded.
 */
function curlLight(): Texture {
  lightTexture ??= gradient((place) => {
    const away = place * LIT_RADII;
    if (away < 1) return [0, 0.7 * (1 - away) ** 1.5];
    if (away < 2) return [255, 0.35 * Math.sin((away - 1) * Math.PI) ** 2];
    return [0, 0.18 * Math.sin(((away - 2) / (LIT_RADII - 2)) * Math.PI) ** 2];
  });
  return lightTexture;
}

/** Draws a strip of greys. `grey` returns the brightness (0 to 255) and the alpha (0 to 1) at a place from 0 to 1. */
function gradient(grey: (place: number) => [number, number]): Texture {
  const width = 128;
  const resource = new Uint8Array(width * 4);
  for (let x = 0; x < width; x++) {
    const [brightness, alpha] = grey(x / (width - 1));
    resource.set([brightness, brightness, brightness, alpha * 255], x * 4);
  }
  return new Texture({ source: new BufferImageSource({ resource, width, height: 1, format: 'rgba8unorm' }) });
}

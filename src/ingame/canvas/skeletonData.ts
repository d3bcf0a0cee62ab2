/**
 * The data of an animated figure, as its JSON file has it. y points up, angles are degrees against the clock, times are
 * seconds, and colours are "RRGGBBAA" or "RRGGBB". Unless its field says otherwise, a missing number is 0, a missing
 * scale 1, and a missing colour white.
 */
export interface SkeletonData {
  skeleton?: {
    /** The atlas that holds the pictures. */
    images?: string;
    /** The box around the figure at rest: `x` and `y` are its lower left corner. */
    x?: number;
    y?: number;
    width?: number;
    height?: number;
  };
  /** The bones, parents before their children. */
  bones: Bone[];
  /** The slots in drawing order, the last on top. */
  slots?: Slot[];
  skins?: Skin[];
  /** The events of all animations by name, with the values that hold where an animation gives none. */
  events?: Record<string, EventValues>;
  animations?: Record<string, Animation>;
}

/** A bone of the figure. Its place, angle and scale are those within its parent, while the figure is at rest. */
export interface Bone {
  name: string;
  parent?: string;
  length?: number;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  shearX?: number;
  shearY?: number;
}

/** A slot hangs on a bone, and shows one picture at a time. */
export interface Slot {
  name: string;
  bone: string;
  /** The picture that the slot shows unless an animation changes it; missing when the slot is empty. */
  attachment?: string;
  color?: string;
  blend?: 'normal' | 'additive' | 'multiply' | 'screen';
}

/** A look of the figure. */
export interface Skin {
  name: string;
  /** The pictures by slot, and within it by the name of the attachment. */
  attachments?: Record<string, Record<string, Region>>;
}

/** A picture that hangs on a bone. */
export interface Region {
  /** The picture's frame in the atlas. When it is missing, `name` is the frame, or else the attachment's own name. */
  path?: string;
  name?: string;
  x?: number;
  y?: number;
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  /** The width in which the picture is drawn; that of its frame when missing. */
  width?: number;
  /** The height in which the picture is drawn; that of its frame when missing. */
  height?: number;
  color?: string;
}

export interface EventValues {
  int?: number;
  float?: number;
  string?: string;
}

/**
 * An animation: for each bone and slot, the timelines of its changes. A timeline is a list of keys in the order of
 * time.
 */
export interface Animation {
  bones?: Record<string, BoneTimelines>;
  slots?: Record<string, SlotTimelines>;
  drawOrder?: OrderKey[];
  events?: EventKey[];
}

export interface BoneTimelines {
  /** Angles that are added to the one at rest. */
  rotate?: ValueKey[];
  /** Places that are added to the one at rest. */
  translate?: PointKey[];
  /** Sizes that are multiplied with the one at rest. */
  scale?: PointKey[];
  shear?: PointKey[];
}

export interface SlotTimelines {
  /** The pictures that the slot shows from these times on; without a name, it is empty. */
  attachment?: { time?: number; name?: string | null }[];
  rgba?: ColorKey[];
  rgb?: ColorKey[];
  alpha?: ValueKey[];
  /** The name of `rgba` in older files. */
  color?: ColorKey[];
}

/**
 * The way of a value from its key to the next one. "stepped" keeps the value until the next key. Numbers are the two
 * handles of a bezier curve for each value, [cx1, cy1, cx2, cy2, …], in seconds and in the value's unit. Without a
 * curve, the way is straight.
 */
export type Curve = 'stepped' | number[];

/** A key of a timeline with a single value, such as an angle. */
export interface ValueKey {
  time?: number;
  value?: number;
  /** The name of `value` in older files. */
  angle?: number;
  curve?: Curve;
}
/** A key of a timeline with two values, such as a place. */
export interface PointKey {
  time?: number;
  x?: number;
  y?: number;
  curve?: Curve;
}
export interface ColorKey {
  time?: number;
  color?: string;
  curve?: Curve;
}
/** A key of the timeline that changes the order in which the slots are drawn. */
export interface OrderKey {
  time?: number;
  /** The number of places by which a slot moves towards the front, compared with its order at rest. */
  offsets?: { slot: string; offset: number }[];
}
export interface EventKey extends EventValues {
  time?: number;
  name: string;
}

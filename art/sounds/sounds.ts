/**
 * The sounds of the client by name. Most are short, and all are warm: a player hears the same table for hours, on a
 * phone's small speaker. So most of what is heard lies between 150 Hz and 5 kHz. `synth.ts` tells what the numbers of a
 * tone, a noise, a knock and a mix stand for.
 */
import { assets } from '../assets';
import type { Files } from '../kit';
import { encodeMp3 } from './mp3';
import {
  BELL,
  GLASS,
  glide,
  knock,
  level,
  mix,
  noise,
  pitch,
  RATE,
  random,
  type Sound,
  STRING,
  series,
  tone,
  WOOD,
} from './synth';

/** A sound of the client: its length, and the function that makes it. */
type Recipe = readonly [seconds: number, sound: () => Sound];

// ---- What lies on a table

/** One chip meets another: dry clay with a little ring. `i` varies the sound from chip to chip. */
const chip = (i = 0) => {
  const high = 1750 + 420 * Math.sin(i * 2.4) + 90 * Math.sin(i * 7.1);
  return mix(
    [
      0,
      tone(high, 0.06, {
        decay: 0.011,
        attack: 0.0006,
        partials: [
          [1, 1],
          [1.62, 0.6],
          [2.41, 0.3, 1.6],
        ],
      }),
    ],
    [0, tone(high / 4.2, 0.05, { decay: 0.012, attack: 0.001 }), 0.5],
  );
};

/** Many chips that fall at random within some seconds, and more seldom towards the end. */
const chips = (count: number, seconds: number, seed = 3) => {
  const nextRandom = random(seed);
  const starts = Array.from({ length: count }, (_, i) =>
    i ? (0.7 * nextRandom() + 0.3 * nextRandom() ** 2) * seconds : 0,
  );
  return series(starts, chip, (i) => 0.45 + 0.55 * Math.abs(Math.sin(i * 1.7)));
};

/** A coin falls on metal. `i` varies the sound from coin to coin. */
const coin = (i = 0) =>
  tone(1900 + (i % 3) * 310, 0.22, {
    decay: 0.05,
    attack: 0.0008,
    partials: [
      [1, 1],
      [1.51, 0.5],
      [2.6, 0.25, 2],
    ],
  });

/** Something thin slides over cloth, as a card does. */
const slide = (seconds: number, from = 2700, to = 1500) => noise(glide(from, to, seconds), seconds, { peak: 0.22 });

/** A card is flicked over: it bends, then snaps flat. */
const flick = () =>
  mix(
    [0, noise(glide(1900, 3600, 0.07), 0.08, { peak: 0.8 }), 0.7],
    [0.075, noise(2600, 0.03, { peak: 0.04, sharpness: 1.4, seed: 5 }), 1.6],
    [0.075, knock(230, 0.06, 0), 0.5],
  );

/** Something hard clacks, as when domino tiles meet. `i` varies the sound from clack to clack. */
const tileClack = (i = 0) =>
  mix(
    [0, tone(1180 + 90 * Math.sin(i * 3), 0.07, { decay: 0.012, attack: 0.0006, partials: WOOD })],
    [0, knock(310 + 20 * (i % 2), 0.06, 0.3), 0.6],
  );

// ---- Signals

/** A small bell. Its note is counted in half tones from the A of 440 Hz. */
const bell = (note: number, seconds = 1) => tone(pitch(note), seconds, { decay: seconds / 3.4, partials: BELL });
/** A note on a wooden bar, counted in half tones from the A of 440 Hz. */
const woodNote = (note: number, seconds = 0.5) => tone(pitch(note), seconds, { decay: 0.13, partials: WOOD });
/** Notes one after another, each `step` seconds after the last. `play` is given each note and its length, `ring`. */
const melody = (notes: number[], step: number, play = woodNote, ring = 0.7) =>
  series(
    notes.map((_, i) => i * step),
    (i) => play(notes[i]!, ring),
  );
/** Something passes through the air, from one pitch (Hz) to another. */
const swish = (from: number, to: number, seconds: number) =>
  mix(
    [0, noise(glide(from, to, seconds), seconds, { peak: 0.45, sharpness: 1.6 })],
    [0, tone(glide(from / 4, to / 4, seconds), seconds, { decay: seconds / 3, attack: seconds / 4 }), 0.12],
  );
/** A short soft tone that glides from one pitch (Hz) to another. */
const blip = (from: number, to: number, seconds: number) =>
  tone(glide(from, to, seconds * 0.6), seconds, {
    decay: seconds / 3.5,
    partials: [
      [1, 1],
      [2, 0.12],
    ],
  });
/** A dry tick, as of a clock or a switch. */
const tick = (frequency: number) =>
  mix(
    [0, tone(frequency, 0.04, { decay: 0.006, attack: 0.0005, partials: WOOD })],
    [0, noise(frequency * 2.2, 0.012, { peak: 0.1 }), 0.6],
  );

// ---- Creatures and things that players throw at each other

/** A voice: a rich tone through a mouth, which lets through what is near the frequency that `mouth` gives. */
const voice = (frequency: (t: number) => number, seconds: number, mouth: (t: number) => number) => {
  const source = tone(frequency, seconds, { decay: seconds, attack: 0.015, partials: STRING });
  let low = 0;
  let band = 0;
  return source.map((value, i) => {
    const tuning = 2 * Math.sin((Math.PI * mouth(i / RATE)) / RATE);
    band += tuning * (value - low - band * 0.35);
    low += tuning * band;
    return (band + value * 0.15) * Math.sin((Math.PI * i) / source.length) ** 0.5;
  });
};
/** A hen's call, which rises to half as high again and falls. */
const cluck = (high: number, seconds: number) =>
  voice(
    (t) => high * (1 + 0.5 * Math.sin((Math.PI * t) / seconds)),
    seconds,
    () => 1300,
  );
/** A rubber duck that is squeezed. */
const squeak = (seconds: number) =>
  voice(
    (t) => 620 + 420 * Math.sin((Math.PI * t) / seconds),
    seconds,
    (t) => 1200 + 900 * (t / seconds),
  );
const boom = (seconds = 0.7) =>
  mix(
    [
      0,
      tone(glide(190, 62, 0.25), seconds, {
        decay: seconds / 3,
        attack: 0.002,
        partials: [
          [1, 1],
          [2.1, 0.5, 2],
        ],
      }),
      1.4,
    ],
    [0, noise(glide(2600, 240, seconds * 0.6), seconds, { peak: 0.015, sharpness: 0.6 }), 1.2],
  );

// ---- Music of tambola

/**
 * Thirty seconds of music, which can be repeated: soft chords, and a wooden melody that wanders over them. `key` is the
 * ground note in half tones from the A of 440 Hz; another `seed` gives another melody.
 */
function loungeMusic(key: number, seed: number): Sound {
  // The notes of each chord, in half tones from the ground note.
  const chords = [
    [0, 4, 7, 11],
    [-3, 0, 4, 7],
    [-7, -3, 0, 4],
    [-5, -1, 2, 5],
  ];
  // The twelve bars have four beats each.
  const beat = 30 / 48;
  const nextRandom = random(seed);
  const parts: [number, Sound, number][] = [];
  for (let bar = 0; bar < 12; bar++) {
    const chord = chords[bar % 4]!;
    const start = bar * 4 * beat;
    for (const note of chord) {
      const pad = tone(pitch(key + note - 12), 4 * beat, {
        decay: 9,
        partials: [
          [1, 1],
          [2, 0.16],
          [1.004, 0.7],
        ],
      });
      parts.push([start, pad.map((value, i) => value * Math.sin((Math.PI * i) / pad.length)), 0.1]);
    }
    parts.push([
      start,
      tone(pitch(key + chord[0]! - 24), 1.6, {
        decay: 0.5,
        partials: [
          [1, 1],
          [2, 0.4],
        ],
      }),
      0.3,
    ]);
    for (let eighth = 0; eighth < 8; eighth++) {
      if (nextRandom() < 0.42 || (bar === 11 && eighth > 5)) continue;
      const note = chord[Math.floor(nextRandom() * 4)]! + (nextRandom() < 0.3 ? 12 : 0);
      parts.push([
        start + (eighth * beat) / 2,
        bar % 2 ? softWoodNote(key + note) : softWoodNote(key + note + 12),
        0.2,
      ]);
    }
  }
  // The end of the music rings on at its beginning, so that the loop has no gap.
  const whole = mix(...parts);
  const loop = whole.slice(0, 30 * RATE);
  for (const [i, value] of whole.subarray(30 * RATE).entries()) loop[i]! += value;
  return loop;
}
const softWoodNote = (note: number) => tone(pitch(note), 0.6, { decay: 0.16, attack: 0.006, partials: WOOD });

/** The beat of the thrown sunglasses: kick drum, hi-hat, snare and bass. */
function sunglassesBeat(): Sound {
  const step = 0.15;
  const kicks = [0, 3, 6, 8, 11].map((i) => i * step);
  const hats = [2, 4, 6, 8, 10].map((i) => i * step);
  const bass = [-19, -19, -16, -14, -19].map((note, i) => [kicks[i]!, note] as const);
  return mix(
    [0, series(kicks, () => knock(95, 0.16, 0.5)), 1.2],
    [0, series(hats, () => noise(5200, 0.04, { peak: 0.05 })), 0.35],
    [0, series([4 * step, 10 * step], () => noise(1900, 0.11, { peak: 0.03 })), 0.8],
    ...bass.map(([start, note]) => [start, tone(pitch(note), 0.3, { decay: 0.14, partials: STRING }), 0.5] as const),
  );
}

// ---- The sounds

const menuTap: Recipe = [0.08, () => mix([0, blip(760, 520, 0.07)], [0, noise(2300, 0.012, { peak: 0.1 }), 0.35])];
const open: Recipe = [0.14, () => blip(330, 620, 0.14)];
const shwoop: Recipe = [0.25, () => swish(700, 3200, 0.25)];
const toggleSwitch: Recipe = [0.09, () => mix([0, tick(900), 0.6], [0.035, tick(1300)])];
const slideMenu: Recipe = [0.25, () => slide(0.25, 1700, 2600)];
const smallPrize = () => melody([3, 7, 10], 0.07);

/** The sounds by the client's names for them, misspelt ones included. Some are played by nothing in this edition. */
const recipes: Record<string, Recipe> = {
  // Cards
  fistributeCards: [0.16, () => mix([0, slide(0.15)], [0.11, knock(260, 0.05, 0.3), 0.25])],
  fold: [0.25, () => mix([0, slide(0.2, 2600, 1200)], [0.12, knock(170, 0.1, 0.5), 0.55], [0.15, slide(0.08), 0.5])],
  revealHand: [0.25, () => mix([0, flick()], [0.1, flick(), 0.8])],
  tapCardsArrange: [0.09, () => mix([0, knock(340, 0.07, 0.5), 0.7], [0, noise(2700, 0.03, { peak: 0.08 })])],
  'new-flipCard': [0.18, flick],
  'new-slideCard': [0.26, () => slide(0.26, 2500, 1200)],
  'new-swish': [0.3, () => swish(1300, 2900, 0.3)],
  cardCrack: [
    0.5,
    () =>
      mix(
        [0, noise(3300, 0.05, { peak: 0.02 }), 1.6],
        [
          0,
          series(
            [0, 0.03, 0.055, 0.1, 0.16, 0.24],
            (i) => tone(2100 + 470 * Math.sin(i * 5), 0.25, { decay: 0.035, partials: GLASS }),
            (i) => 0.7 / (i + 1),
          ),
        ],
      ),
  ],

  // Chips and actions
  allIn: [0.8, () => mix([0, chips(34, 0.68)], [0, noise(1100, 0.6, { peak: 0.4, sharpness: 0.6 }), 0.5])],
  call: [0.45, () => series([0, 0.055, 0.12, 0.165, 0.27], chip, (i) => [0.8, 0.6, 1, 0.7, 0.5][i]!)],
  check: [0.22, () => mix([0, knock(215, 0.1, 0.5), 0.85], [0.1, knock(235, 0.11, 0.5)])],
  takePot: [
    0.9,
    () =>
      mix(
        [0, noise(950, 0.5, { peak: 0.5, sharpness: 0.6 }), 0.6],
        [0, chips(22, 0.5, 7)],
        [0.5, series([0, 0.08, 0.17], coin), 0.6],
      ),
  ],
  mergeChip: [0.45, () => mix([0, chips(13, 0.34, 11)], [0.3, knock(240, 0.08, 0.3), 0.4])],
  consolidate: [0.5, () => mix([0, chips(16, 0.4, 13)], [0, noise(1000, 0.4, { peak: 0.6 }), 0.4])],
  troot: [0.04, () => tick(1150)],

  // Turn, warning and win
  onTurnBell: [1.2, () => bell(7, 1.2)],
  hurryBell: [0.7, () => mix([0, bell(10, 0.5)], [0.17, bell(10, 0.6)])],
  eggTimer: [
    1,
    () =>
      series(
        [0, 0.25, 0.5, 0.75],
        (i) => tick(i % 2 ? 820 : 1050),
        (i) => (i % 2 ? 0.7 : 1),
      ),
  ],
  yourTurn: [0.6, () => bell(3, 0.7)],
  yourTurnBeep2: [
    0.3,
    () =>
      tone(pitch(3), 0.26, {
        decay: 0.2,
        attack: 0.01,
        partials: [
          [1, 1],
          [2, 0.15],
        ],
      }),
  ],
  // An insurance is offered.
  'new-insTone': [
    0.8,
    () =>
      melody([-2, 3, 7], 0.17, (note) =>
        tone(pitch(note), 0.6, {
          decay: 0.2,
          attack: 0.012,
          partials: [
            [1, 1],
            [2, 0.25, 2],
          ],
        }),
      ),
  ],
  win: [
    1.1,
    () => melody([-9, -5, -2, 3], 0.13, (note, ring) => mix([0, woodNote(note, ring)], [0, bell(note + 12, 0.8), 0.2])),
  ],
  // The player claims a special hand at masuk.
  win2: [
    0.9,
    () => melody([-5, -1, 2], 0.14, (note, ring) => mix([0, woodNote(note, ring)], [0, bell(note + 12, 0.7), 0.2])),
  ],
  bankerBidSuccess: [
    0.7,
    () => melody([-5, -5, 2], 0.12, (note) => tone(pitch(note), 0.4, { decay: 0.2, attack: 0.012, partials: STRING })),
  ],
  winFrameSound: [1.5, () => melody([-9, -5, -2, 3, 7, 10, 15], 0.13)],
  // Video poker counts up a win.
  bigWinFrameSound: [3, () => melody([-9, -5, -2, 3, -7, -4, 0, 5, -5, -2, 3, 7, 10, 7, 10, 15], 0.16, woodNote, 0.9)],

  // Menus and buttons
  menuTap,
  open,
  vollapse: [0.14, () => blip(560, 300, 0.14)],
  errorPopup: [0.35, () => melody([-2, -7], 0.13, woodNote, 0.4)],
  glassTick: [0.06, () => tone(1480, 0.06, { decay: 0.013, attack: 0.0008, partials: GLASS })],
  minimizeSound: [0.2, () => swish(2600, 800, 0.2)],
  maximizeSound: [0.2, () => swish(800, 2600, 0.2)],
  slideMenu,
  toggleSwitch,
  shwoop,
  micOut: [0.12, () => blip(700, 440, 0.12)],

  // Domino tiles
  'domino-Deal': [
    0.35,
    () =>
      mix(
        [0, noise(glide(900, 1600, 0.3), 0.3, { peak: 0.5, sharpness: 1.2 }), 0.8],
        [0.2, tileClack(1), 0.6],
        [0.27, tileClack(2), 0.5],
      ),
  ],
  'domino-Reveal': [0.2, () => mix([0, tileClack()], [0.06, tileClack(3), 0.35])],

  // Video poker and scratch cards
  scratchingCard: [
    0.6,
    () => series([0, 0.14, 0.27, 0.41], (i) => noise(2400 + 500 * (i % 2), 0.16, { peak: 0.5, seed: i + 2 })),
  ],
  insertCoin: [
    0.6,
    () => mix([0, coin(1), 0.7], [0.16, knock(320, 0.08, 0.4), 0.6], [0.22, series([0, 0.07, 0.13], coin), 0.6]),
  ],
  slotBtn: [0.11, () => mix([0, knock(280, 0.08, 0.6)], [0.03, blip(500, 700, 0.08), 0.4])],

  // Thrown things
  'spineEmo-chicken': [
    0.9,
    () => mix([0, cluck(420, 0.1)], [0.16, cluck(430, 0.1)], [0.32, cluck(440, 0.1)], [0.48, cluck(560, 0.36), 1.2]),
  ],
  'spineEmo-moneyFly': [
    0.9,
    () =>
      series(
        Array.from({ length: 12 }, (_, i) => i * 0.06),
        (i) => noise(2100 + 700 * Math.sin(i * 2), 0.09, { peak: 0.3, seed: i + 1 }),
        (i) => 1 - i / 16,
      ),
  ],
  'spineEmo-photo': [
    0.9,
    () =>
      mix(
        [0, tick(1500)],
        [0.03, noise(2600, 0.1, { peak: 0.2 }), 0.6],
        [0.12, tick(1100), 0.9],
        [0.2, tone(glide(900, 2400, 0.6), 0.6, { decay: 0.4, attack: 0.1 }), 0.06],
      ),
  ],
  'spineEmo-poop': [
    0.9,
    () =>
      mix(
        [0.05, noise(glide(1500, 330, 0.2), 0.3, { peak: 0.05, sharpness: 1.5 }), 1.4],
        [0.05, blip(260, 110, 0.22)],
        [0.36, blip(190, 340, 0.12), 0.4],
        [0.55, blip(170, 300, 0.1), 0.25],
      ),
  ],
  'spineEmo-bomb': [0.9, () => mix([0, noise(3800, 0.3, { peak: 0.8 }), 0.35], [0.28, boom(0.62)])],
  'spineEmo-kiss': [
    0.9,
    () =>
      mix(
        [0, noise(glide(1500, 2900, 0.12), 0.12, { peak: 0.9, sharpness: 4 }), 0.9],
        [0.12, blip(620, 1150, 0.1)],
        [0.34, melody([3, 10], 0.09), 0.4],
      ),
  ],
  'spineEmo-beer': [
    0.9,
    () =>
      mix(
        [0, tone(1330, 0.5, { decay: 0.1, partials: GLASS })],
        [0.015, tone(1490, 0.5, { decay: 0.09, partials: GLASS }), 0.8],
        [0.15, noise(3600, 0.7, { peak: 0.2, sharpness: 0.5 }), 0.25],
      ),
  ],
  'spineEmo-cigar': [
    0.9,
    () =>
      mix(
        [0, tick(1300), 0.8],
        [0.14, tick(1250)],
        [0.17, noise(glide(1900, 700, 0.4), 0.6, { peak: 0.12, sharpness: 0.6 }), 0.6],
      ),
  ],
  'spineEmo-punch': [
    0.9,
    () =>
      mix(
        [0, swish(600, 1800, 0.14), 0.5],
        [0.13, knock(120, 0.25, 0.8), 1.3],
        [0.13, noise(1300, 0.08, { peak: 0.04 }), 1.2],
        [0.4, melody([10, 15, 12], 0.09), 0.25],
      ),
  ],
  'spineEmo-fishing': [
    0.9,
    () =>
      mix(
        [
          0,
          series(
            Array.from({ length: 15 }, (_, i) => 0.5 * (i / 15) ** 0.8),
            (i) => tick(1100 + i * 30),
          ),
          0.7,
        ],
        [0.55, noise(glide(900, 2600, 0.2), 0.32, { peak: 0.15, sharpness: 0.7 })],
      ),
  ],
  'spineEmo-sniper': [
    0.9,
    () =>
      mix(
        [0, tick(900), 0.5],
        [0.2, noise(glide(3400, 500, 0.12), 0.5, { peak: 0.01 }), 1.4],
        [0.2, knock(140, 0.2, 0.8)],
        [0.42, noise(700, 0.4, { peak: 0.1 }), 0.25],
      ),
  ],
  'spineEmo-tombStone': [
    0.9,
    () => mix([0, knock(95, 0.3, 0.6), 1.3], [0, noise(500, 0.25, { peak: 0.05 }), 0.7], [0.18, bell(-10, 1.1), 0.55]),
  ],
  'spineEmo-sashimi': [
    0.9,
    () =>
      mix(
        [0, tone(glide(1900, 2300, 0.3), 0.35, { decay: 0.09, attack: 0.02, partials: GLASS }), 0.4],
        [
          0.3,
          series([0, 0.13, 0.26], () => mix([0, knock(300, 0.08, 0.8)], [0, noise(2600, 0.03, { peak: 0.1 }), 0.6])),
        ],
      ),
  ],
  'spineEmo-squeaky': [0.9, () => mix([0, squeak(0.2)], [0.36, squeak(0.3)])],
  'spineEmo-jaws': [
    0.9,
    () =>
      mix(
        [0, tone(pitch(-29), 0.26, { decay: 0.3, attack: 0.02, partials: STRING })],
        [0.28, tone(pitch(-26), 0.3, { decay: 0.3, attack: 0.02, partials: STRING })],
        [0.62, tileClack()],
        [0.62, knock(180, 0.14, 0.7)],
      ),
  ],
  'spineEmo-thugLife': [1.8, sunglassesBeat],

  // Tambola: the first music plays outside of rounds, the second during one
  tbl_launchGame: [30, () => loungeMusic(-9, 5)],
  tbl_startGame: [30, () => loungeMusic(-7, 9)],
  tbl_rollingBall: [
    0.4,
    () =>
      series(
        [0, 0.07, 0.13, 0.2, 0.28],
        (i) => tileClack(i),
        (i) => 0.5 + 0.1 * i,
      ),
  ],
  tbl_smallPrize: [0.4, smallPrize],
  tbl_winTambola: [3, () => melody([-9, -5, -2, 3, -2, 3, 7, 10, 7, 10, 15], 0.17, woodNote, 1)],
  tbl_ballDrop: [0.4, () => mix([0, tileClack()], [0.13, tileClack(1), 0.5], [0.21, tileClack(2), 0.25])],
  tbl_5countDown: [5, () => series([0, 1, 2, 3, 4], (i) => woodNote(i === 4 ? 10 : 3, 0.5))],
  tbl_shwoop: shwoop,
  tbl_open: open,
  tbl_toggleSwitch: toggleSwitch,
  tbl_menuTap: menuTap,
  tbl_slide: slideMenu,
  tbl_bet: [0.4, () => series([0, 0.07, 0.15], chip)],

  // Ludo
  'ludo-click': menuTap,
  'ludo-tap': [0.1, () => tick(760)],
  'ludo-rollDice': [0.6, () => series([0, 0.08, 0.15, 0.25, 0.31, 0.42], tileClack, (i) => 1 - i / 9)],
  'ludo-chessJump': [0.16, () => blip(420, 640, 0.15)],
  'ludo-chessToStartPos': [0.4, () => mix([0, blip(300, 640, 0.2)], [0.18, knock(260, 0.1, 0.5), 0.6])],
  'ludo-chessReachHome': [0.5, () => melody([3, 7, 10, 15], 0.07)],
  // A token is captured; the second sound is that of a match of four.
  'ludo-killChess': [0.4, () => mix([0, knock(130, 0.2, 0.9), 1.2], [0.08, blip(620, 210, 0.3), 0.5])],
  'ludo-killChessExtreme': [0.6, () => mix([0, boom(0.5)], [0.15, blip(700, 180, 0.4), 0.4])],
  'ludo-selfTurnAlert': [0.5, () => melody([3, 10], 0.11)],
  'ludo-othersTurnAlert': [0.3, () => woodNote(-2, 0.4)],
  'ludo-loseTurn': [0.5, () => melody([-2, -5, -9], 0.11)],
  'ludo-deathMatch': [
    1.5,
    () =>
      mix(
        [0, boom(0.8)],
        [
          0.4,
          melody([-14, -14, -11], 0.24, (note) => tone(pitch(note), 0.5, { decay: 0.25, partials: STRING }), 0.7),
          0.7,
        ],
      ),
  ],
  'ludo-gameFinish': [
    2,
    () =>
      melody(
        [-9, -5, -2, 3, -2, 3],
        0.18,
        (note, ring) => mix([0, woodNote(note, ring)], [0, bell(note + 12), 0.2]),
        1,
      ),
  ],
  'ludo-timesUp': [0.7, () => mix([0, bell(3, 0.6)], [0.14, bell(-2, 0.6)])],
};

async function encode([seconds, sound]: Recipe): Promise<Buffer> {
  // Long sounds are music in the background, for which fewer kbit/s will do.
  return encodeMp3(level(sound(), seconds), RATE, seconds > 10 ? 64 : 80);
}

/** The recipe of the sounds that have none of their own, as nothing plays them. */
const silence: Recipe = [0.05, () => new Float32Array(1)];

export const files: Files = Object.fromEntries(
  assets.filter(({ kind }) => kind === 'sound').map(({ file, name }) => [file, () => encode(recipes[name] ?? silence)]),
);

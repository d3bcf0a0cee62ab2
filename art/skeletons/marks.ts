/**
 * Small figures of the tables: the alarm clock on the button that buys time, the marks of players who have paid to see
 * more, and the microphone that shows while the player speaks.
 */
import { cardBack, cardFace } from '../cards';
import { palette, vertical } from '../kit';
import { copies, show } from './motions';
import { type Figure, figures, type Key, type Motion, type Part } from './rig';

// ---- The clock

/** The time that the clock's animation takes: the clock rings for 0.7 of it, and then rests. */
const RING_SECONDS = 2 / 3;
const gold = vertical('#ffe08a', '#e39a12');
/** A bell of the clock: the left one for -1, the right one for 1. */
const bell = (side: number) =>
  `<g transform="translate(${side * 46} -50) rotate(${side * 38})"><path d="M-26 10A26 26 0 0 1 26 10Z" fill="${gold}" stroke="#7a4a00" stroke-width="3" stroke-linejoin="round"/><path d="M0 -16V-24" stroke="#7a4a00" stroke-width="6" stroke-linecap="round"/></g>`;
/** The turns of the ringing clock. */
const shakes = Array.from({ length: 14 }, (_, i): Key => {
  const progress = (i + 0.5) / 14;
  return [0.7 * RING_SECONDS * progress, (i % 2 ? -9 : 9) * Math.sin(progress * Math.PI) ** 0.5];
});

const clock: Figure = {
  parts: {
    sound: {
      draw: '<path d="M-82 -38A60 60 0 0 0 -90 -12M82 -38A60 60 0 0 1 90 -12" fill="none" stroke="#ffe08a" stroke-width="6" stroke-linecap="round"/>',
      rest: 0,
    },
    clock: {
      draw:
        `<path d="M-38 62L-52 82M38 62L52 82" stroke="#a86a08" stroke-width="11" stroke-linecap="round"/>${bell(-1)}${bell(1)}` +
        `<circle cy="14" r="62" fill="${gold}" stroke="#7a4a00" stroke-width="3"/><circle cy="14" r="47" fill="#fdfdfb"/>` +
        '<path d="M0 -24V-17M0 45V52M-38 14H-31M31 14H38" stroke="#8a94a0" stroke-width="5" stroke-linecap="round"/>' +
        `<path d="M0 14V-12M0 14L19 24" stroke="${palette.ink}" stroke-width="7" stroke-linecap="round"/><circle cy="14" r="6" fill="#d3333f"/>`,
      pivot: [0, 12],
    },
  },
  animations: {
    ring: {
      seconds: RING_SECONDS,
      parts: {
        // The lines beside the bells show while they ring, at an opacity of 0.8.
        sound: show(0, 0.7 * RING_SECONDS, 0.8),
        clock: { turn: [[0, 0], ...shakes, [0.7 * RING_SECONDS, 0]] },
      },
    },
  },
};

// ---- Two ears that grow from behind a photo and hide again; the right one twitches. The photo's top is at y = 11

/** The left ear for -1, the right one for 1. */
const ear = (side: number): Part => ({
  draw:
    `<g transform="translate(${side * 19} 38) rotate(${side * 11})">` +
    `<path d="M-14 0C-20 -46 -13 -98 0 -102C13 -98 20 -46 14 0Z" fill="${vertical('#ffffff', '#cfd6de')}" stroke="#4c5866" stroke-width="3"/>` +
    '<path d="M-6 0C-10 -42 -6 -82 0 -86C6 -82 10 -42 6 0Z" fill="#ffa9b8"/></g>',
  pivot: [side * 19, 38],
  rest: 0,
});
/** An ear that grows, stays and hides again. */
const growing: Motion = {
  ...show(0, 1.47, 1, 0.05),
  stretch: [
    [0, 1, 0.1, 'over'],
    [0.4, 1, 1],
    [1.27, 1, 1, 'out'],
    [1.47, 1, 0.1],
  ],
};
const twitch = [0, 9, -9, 9, -9, 0].map((degrees, i): Key => [0.6 + 0.12 * i, degrees]);

/** The mark of a player who has paid for the rabbit. */
const ears: Figure = {
  parts: { left: ear(-1), right: ear(1) },
  animations: { ani: { seconds: 1.5, parts: { left: growing, right: { ...growing, turn: twitch } } } },
};

// ---- Two cards that come up and turn over

/** The side to which a card leans: -1 left, 1 right. */
const sideOf = (card: number) => (card ? 1 : -1);
const faces = [cardFace('spade', 'A'), cardFace('heart', 'K')];
/** The back or the face of a card, drawn upright in the middle: the part "card0" or "card1" carries it to its place. */
const onCard = (card: number, draw: string): Part => ({
  draw: `<g transform="translate(-34 -47.5)">${draw}</g>`,
  on: `card${card}`,
  rest: 0,
});
/** The second at which a card, turning over, is seen from its edge: its face now takes the place of its back. */
const edgeOn = (card: number) => 0.46 + 0.2 * card;

/** The mark of a player who has paid for a compulsory show-down. */
const shownCards: Figure = {
  parts: {
    ...copies('card', 2, (): Part => ({})),
    ...copies('back', 2, (card) => onCard(card, cardBack(undefined, 68, 95))),
    ...copies('face', 2, (card) => onCard(card, `<g transform="scale(.5)">${faces[card]}</g>`)),
  },
  animations: {
    ani: {
      seconds: 2,
      parts: {
        ...copies(
          'card',
          2,
          (card): Motion => ({
            turn: [[0, 13 * sideOf(card)]],
            move: [
              [0, 32 * sideOf(card), 48, 'over'],
              [0.35, 32 * sideOf(card), -22],
              [1.72, 32 * sideOf(card), -22, 'in'],
              [1.96, 32 * sideOf(card), 48],
            ],
            stretch: [
              [edgeOn(card) - 0.12, 1, 1, 'in'],
              [edgeOn(card), 0.04, 1, 'out'],
              [edgeOn(card) + 0.25, 1, 1],
            ],
          }),
        ),
        ...copies('back', 2, (card) => show(0, edgeOn(card), 1, 0.02)),
        ...copies('face', 2, (card) => show(edgeOn(card), 1.96, 1, 0.02)),
      },
    },
  },
};

// ---- A microphone that sends out rings

const microphone: Figure = {
  parts: {
    ...copies('ring', 2, () => ({ draw: '<circle r="70" fill="none" stroke="#ff6464" stroke-width="5"/>', rest: 0 })),
    microphone: {
      draw:
        `<circle r="54" fill="${vertical('#f4717f', '#b81f2e')}"/><rect x="-12" y="-34" width="24" height="46" rx="12" fill="#fff"/>` +
        '<path d="M-23 -2A23 23 0 0 0 23 -2M0 22V34M-12 34H12" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round"/>',
    },
  },
  animations: {
    ani: {
      seconds: 0.5,
      // The outer ring goes on where the inner one ends.
      parts: copies(
        'ring',
        2,
        (ring): Motion => ({
          size: [
            [0, (52 + 18 * ring) / 70, 'line'],
            [0.5, (70 + 18 * ring) / 70],
          ],
          fade: [
            [0, 0.8 - 0.4 * ring, 'line'],
            [0.5, 0.4 - 0.4 * ring],
          ],
        }),
      ),
    },
  },
};

const folder = 'dist/images/game_spine';
const pixelsPerUnit = 1.5;
export const { files, atlases } = figures(`${folder}/parts-marks.json`, pixelsPerUnit, {
  [`${folder}/spine_clock.json`]: clock,
  [`${folder}/spine_rabbitEars.json`]: ears,
  [`${folder}/spine_csd.json`]: shownCards,
  [`${folder}/spine_recordVoice.json`]: microphone,
});

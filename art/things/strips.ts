/** Pictures that move cell by cell. What plays once ends as it should stay; what loops meets its beginning. */
import { cardBack, cardFace } from '../cards';
import { cells, type Draw, define, type Images, icon, num, palette, vertical } from '../kit';

const wave = (t: number) => Math.sin(t * 2 * Math.PI);
/** From 0 to 1 between two moments, fast at first. */
const rise = (t: number, from: number, to: number) => 1 - (1 - Math.min(1, Math.max(0, (t - from) / (to - from)))) ** 3;
/** As `rise`, a little too far at first. */
const spring = (t: number, from: number, to: number) => {
  const way = Math.min(1, Math.max(0, (t - from) / (to - from)));
  return 1 - Math.exp(-5 * way) * Math.cos(way * 8) * (1 - way);
};

const loudspeaker = (i: number) => {
  const waves = ['M24 14A9 9 0 0 1 24 26', 'M28 9A16 16 0 0 1 28 31', 'M32 4A23 23 0 0 1 32 36'].slice(0, i);
  return (
    `<path d="M3 15H9L19 7V33L9 25H3Z" fill="#fff" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>` +
    `<path d="${waves.join('')}" fill="none" stroke="#fff" stroke-width="3.4" stroke-linecap="round"/>`
  );
};

/** A microphone that sends out rings. */
const microphone = (t: number) => {
  const rings = [t, (t + 0.5) % 1].map(
    (way) =>
      `<circle cx="100" cy="100" r="${num(52 + 36 * way)}" fill="none" stroke="#ff6464" stroke-width="5" opacity="${num(0.8 * (1 - way))}"/>`,
  );
  return (
    `${rings.join('')}<circle cx="100" cy="100" r="54" fill="${vertical('#f4717f', '#b81f2e')}"/><rect x="88" y="66" width="24" height="46" rx="12" fill="#fff"/>` +
    `<path d="M77 98A23 23 0 0 0 123 98M100 122V134M88 134H112" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round"/>`
  );
};

const circlingCards = (t: number) => {
  const card = `<g transform="translate(0 -29) rotate(14) translate(-12 -16.5)">${cardBack(undefined, 24, 33)}</g>`;
  return [0, 90, 180, 270]
    .map((turn) => `<g transform="translate(50 50) rotate(${num(turn + t * 90)})">${card}</g>`)
    .join('');
};

/** Light from the top middle, with dust that rises through it. It lies over cards and names, so it stays faint. */
const spotlight = (() => {
  const beam = vertical('#ffffff/0.24', '#ffffff/0.1', '#ffffff/0.02', '#ffffff/0');
  const soft = define('<filter id="$" x="-20%" width="140%"><feGaussianBlur stdDeviation="2.5"/></filter>');
  const dust = Array.from({ length: 16 }, (_, i) => ({
    side: ((i * 0.618) % 1) * 2 - 1,
    depth: (i * 0.382) % 1,
    turns: 1 + (i % 2),
    r: 0.9 + (i % 3) * 0.4,
  }));
  return (t: number) => {
    const motes = dust.map(({ side, depth, turns, r }) => {
      const way = (depth + t * turns) % 1;
      const y = 165 - way * 140;
      const x = 100 + side * (12 + y * 0.38) * 0.8 + 3 * wave(t * turns + depth);
      return `<circle cx="${num(x)}" cy="${num(y)}" r="${r}" fill="#fff" opacity="${num(0.32 * Math.sin(way * Math.PI))}"/>`;
    });
    return `<path d="M86 2H114L178 176A80 20 0 0 1 22 176Z" fill="${beam}" filter="${soft}"/>${motes.join('')}`;
  };
})();

/** Rings for the first two thirds, then rests. */
const alarmClock = (t: number) => {
  const ringing = t > 0 && t < 0.7 ? Math.sin((t / 0.7) * Math.PI) ** 0.5 : 0;
  const shake = ringing * wave(t * 10);
  const gold = vertical('#ffe08a', '#e39a12');
  const bell = (side: number) =>
    `<g transform="translate(${100 + side * 46} ${num(50 - 3 * ringing * Math.abs(shake))}) rotate(${side * 38})"><path d="M-26 10A26 26 0 0 1 26 10Z" fill="${gold}" stroke="#7a4a00" stroke-width="3" stroke-linejoin="round"/><path d="M0 -16V-24" stroke="#7a4a00" stroke-width="6" stroke-linecap="round"/></g>`;
  const sound = ringing
    ? `<g fill="none" stroke="#ffe08a" stroke-width="6" stroke-linecap="round" opacity="${num(ringing * Math.abs(shake))}"><path d="M18 62A60 60 0 0 0 10 88M182 62A60 60 0 0 1 190 88"/></g>`
    : '';
  return (
    `${sound}<g transform="rotate(${num(shake * 9)} 100 112)"><path d="M62 162L48 182M138 162L152 182" stroke="#a86a08" stroke-width="11" stroke-linecap="round"/>${bell(-1)}${bell(1)}` +
    `<circle cx="100" cy="114" r="62" fill="${gold}" stroke="#7a4a00" stroke-width="3"/><circle cx="100" cy="114" r="47" fill="#fdfdfb"/>` +
    `<path d="M100 76V83M100 145V152M62 114H69M131 114H138" stroke="#8a94a0" stroke-width="5" stroke-linecap="round"/>` +
    `<path d="M100 114V88M100 114L119 124" stroke="${palette.ink}" stroke-width="7" stroke-linecap="round"/><circle cx="100" cy="114" r="6" fill="#d3333f"/></g>`
  );
};

/** Two ears come up behind a photo, whose upper edge stands at 85, twitch and hide again. */
const rabbitEars = (t: number) => {
  const up = spring(t, 0, 0.35) - rise(t, 0.85, 0.98);
  const ear = (side: number, bend: number) =>
    `<g transform="translate(${66 + side * 19} ${num(112 + 96 * (1 - up))}) rotate(${num(side * 11 + bend)})">` +
    `<path d="M-14 0C-20 -46 -13 -98 0 -102C13 -98 20 -46 14 0Z" fill="${vertical('#ffffff', '#cfd6de')}" stroke="#4c5866" stroke-width="3"/>` +
    `<path d="M-6 0C-10 -42 -6 -82 0 -86C6 -82 10 -42 6 0Z" fill="#ffa9b8"/></g>`;
  const twitch = t > 0.4 && t < 0.8 ? 9 * wave((t - 0.4) * 5) : 0;
  return up > 0.01 ? ear(-1, 0) + ear(1, twitch) : '';
};

/** A player has made everybody show: two cards come up behind the photo and turn over. */
const shownCards = (t: number) => {
  const up = spring(t, 0, 0.25) - rise(t, 0.86, 0.98);
  if (up < 0.01) return '';
  const card = (side: number) => {
    const turn = Math.cos(Math.PI * rise(t, 0.22 + side * 0.05, 0.5 + side * 0.05));
    const face =
      turn > 0
        ? cardBack(undefined, 68, 95)
        : `<g transform="scale(.5)">${cardFace(side < 0 ? 'spade' : 'heart', side < 0 ? 'A' : 'K')}</g>`;
    return `<g transform="translate(${100 + side * 32} ${num(78 + 90 * (1 - up))}) rotate(${side * 13}) scale(${num(Math.max(0.04, Math.abs(turn)))} 1) translate(-34 -47.5)">${face}</g>`;
  };
  return card(-1) + card(1);
};

const footprint = (colour: string) => (t: number) =>
  `<g opacity="${num(1 - t)}">${icon('footsteps', 27, 27, 46, colour)}</g>`;

const strip =
  (perRow: number, size: [w: number, h: number], count: number, draw: (t: number, i: number) => string): Draw =>
  () =>
    cells(perRow, ...size, count, draw);

const sprites = 'dist/images/game_sprites';
export const images: Images = {
  [`${sprites}/sprite-audio.png`]: strip(4, [40, 40], 4, (_, i) => loudspeaker(i)),
  [`${sprites}/sprite-recordvoice.png`]: strip(10, [200, 200], 60, microphone),
  [`${sprites}/sprite-waitanimation.png`]: strip(13, [100, 100], 13, circlingCards),
  [`${sprites}/sprite-spotlight.png`]: strip(9, [200, 200], 36, spotlight),
  [`${sprites}/sprite-clockicon.png`]: strip(10, [200, 200], 40, alarmClock),
  [`${sprites}/sprite-csd.png`]: strip(10, [200, 200], 60, shownCards),
  'dist/images/variation-img/game_sprite/sprite_rabbitEars.png': strip(9, [132, 148], 45, rabbitEars),
  [`${sprites}/sprite_ludo-blue.png`]: strip(10, [54, 54], 10, footprint('#3c83c1')),
  [`${sprites}/sprite_ludo-red.png`]: strip(10, [54, 54], 10, footprint('#e64557')),
  [`${sprites}/sprite_ludo-green.png`]: strip(10, [54, 54], 10, footprint('#3dbc76')),
  [`${sprites}/sprite_ludo-yellow.png`]: strip(10, [54, 54], 10, footprint('#fdb530')),
};

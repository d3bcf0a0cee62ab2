/** The game of three digits under a scratchable cover. */
import { define, type Images, icon, palette, panel, shade, text, vertical } from '../kit';

const folder = 'images/ggniu-img';
/**
 * The keys become part of the file names, as in `num-blue-0.png`, so renaming one renames ten
 * pictures.
 */
const colours = { blue: '#2b6fd6', red: palette.red, green: '#219653' };

/**
 * Slanted stripes: in each tile of 24 units, a band of 10 is faintly white and the rest lets the
 * paint below show.
 */
const rays = define(
  '<pattern id="$" width="24" height="24" patternUnits="userSpaceOnUse" patternTransform="rotate(35)"><rect width="10" height="24" fill="#fff" fill-opacity=".12"/></pattern>',
);

export const images: Images = {
  [`${folder}/ggn-banker-img.png`]: (w) =>
    `<circle cx="${w / 2}" cy="${w / 2}" r="${w / 2}" fill="${vertical('#f9e3a6', '#e0b04a')}"/>${icon('top-hat', w / 2, w / 2 - 4, w * 0.62, '#3d2500')}`,
  // Both panels need the same radius, or the stripes would not end at the rounded corners of the
  // cover.
  [`${folder}/ggn-scratch-card.png`]: (w, h) =>
    panel(w, h, { radius: 14, fill: vertical('#c9d3dd', '#8797a8') }) +
    panel(w, h, { radius: 14, fill: rays }) +
    icon('coinflip', w / 2, h / 2, 88, '#3a4a5c'),
  // The three places start at 40, 172 and 304 and are 125 wide, which leaves gaps of 7. These
  // numbers are fixed and do not follow `w` and `h`.
  [`${folder}/ggn-scratch-card-base.png`]: (w, h) =>
    panel(w, h, { radius: 22, fill: vertical('#ffffff', '#e3eaf0'), line: palette.goldEdge, lineWidth: 8 }) +
    `<g fill="none" stroke="#b8c5d1" stroke-width="4" stroke-dasharray="10 8">${[0, 1, 2]
      .map((place) => `<rect x="${40 + place * 132}" y="44" width="125" height="150" rx="14"/>`)
      .join('')}</g>`,
};

// Three colours with ten digits each give 30 pictures. `let` gives each drawing function its own
// `digit`, even when it is called after the loop.
for (const [name, colour] of Object.entries(colours))
  for (let digit = 0; digit <= 9; digit++)
    images[`${folder}/num-${name}-${digit}.png`] = (w, h) =>
      panel(w, h, {
        radius: 16,
        fill: vertical(shade(colour, 1.15), shade(colour, 0.8)),
        line: '#ffffff',
        lineWidth: 4,
      }) + text(String(digit), w / 2, h / 2, 112, '#fff', { weight: 700 });

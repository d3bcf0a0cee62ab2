/**
 * The decks at the table and their small forms on pages, whole and cracked: a card is shown cracked when it has made
 * an insurance pay.
 */
import {
  type CardStyle,
  cardBack,
  cardFace,
  cardHeight,
  cardStyles,
  cardWidth,
  joker,
  type Rank,
  ranks,
  type Suit,
  suits,
} from '../cards';
import { type Atlases, type Draw, define, type Images, nested, num } from '../kit';
import { fan } from './smallCards';

/** The suits as the names of the frames spell them. */
const names: Record<Suit, string> = { spade: 'AceSpade', heart: 'heart', club: 'clubs', diamond: 'diamond' };

const crack = brokenGlass(84, 118);

export const atlases: Atlases = {};
export const images: Images = {};

for (const [number, style] of Object.entries(cardStyles)) {
  const path = `dist/images/game_sprites/v${number}-pokerCards`;
  atlases[`${path}.json`] = {
    ...everyCard((cardSuit, rank) => inFrame(cardFace(cardSuit, rank, style))),
    joker_black: inFrame(joker('black', style)),
    joker_red: inFrame(joker('red', style)),
    // The table asks for the back of a card by this name.
    pokerFront: inFrame(cardBack(style)),
    pokerShadow: shadow,
    pokerLight: glow,
    card_blank: emptyPlace,
  };
  atlases[`${path}-crack.json`] = everyCard((cardSuit, rank) => inFrame(cardFace(cardSuit, rank, style) + crack));

  images[`${path}-select.png`] = () => sample(style);
  images[`dist/images/page/cards-v${number}.png`] = () => pageCards(style, '');
  images[`dist/images/page/cards-v${number}-crack.png`] = () => pageCards(style, crack);
  for (const count of [2, 4])
    images[`dist/images/game_playback/smallcards/smallcards-v${number}-${count}cards.png`] = fan(count, 'right', style);
}

function everyCard(draw: (cardSuit: Suit, rank: Rank) => Draw): Record<string, Draw> {
  const frames: Record<string, Draw> = {};
  for (const cardSuit of suits) for (const rank of ranks) frames[`${names[cardSuit]}_${rank}`] = draw(cardSuit, rank);
  return frames;
}

/** Cards lie in the middle of a larger frame. In its margins shows the glow behind a card that is lit up. */
function inFrame(card: string): Draw {
  return (w, h) => `<g transform="translate(${(w - cardWidth) / 2} ${(h - cardHeight) / 2})">${card}</g>`;
}

function shadow(w: number, h: number): string {
  const blur = define(
    '<filter id="$" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="4"/></filter>',
  );
  return `<rect x="${(w - cardWidth) / 2 - 1}" y="${(h - cardHeight) / 2 + 2}" width="${cardWidth + 2}" height="${cardHeight + 1}" rx="12" fill="#000" opacity=".6" filter="${blur}"/>`;
}

/**
 * The glow behind a card of the best hand, or behind one that the player has selected to lay it elsewhere. Only a
 * margin of some 7 units shows round the card that lies on it.
 */
function glow(w: number, h: number): string {
  return (
    `<rect y="1" width="${w}" height="${h - 2}" rx="16" fill="#06abeb" opacity=".55"/>` +
    `<rect x="2" y="3.5" width="${w - 4}" height="${h - 7}" rx="14" fill="#2cc8ff"/>`
  );
}

function emptyPlace(w: number, h: number): string {
  return `<rect x="7.5" y="9.5" width="${w - 15}" height="${h - 19}" rx="10" fill="#fff" fill-opacity=".25" stroke="#fff" stroke-width="3" stroke-dasharray="12 9"/>`;
}

/** Broken glass over a whole card: rays from the blow, and the splinters between them. */
function brokenGlass(x: number, y: number): string {
  const rays = 11;
  const point = (ray: number, ring: number) => {
    const wobble = Math.sin(ray * 12.9 + ring * 7.3);
    const angle = ((ray + wobble * 0.28) / rays) * 2 * Math.PI;
    const distance = [7, 26, 54, 96, 230][ring] as number;
    const reach = ring ? distance * (1 + 0.22 * Math.cos(ray * 5.1 + ring)) : distance;
    return `${num(x + reach * Math.cos(angle))} ${num(y + reach * Math.sin(angle))}`;
  };
  let lines = '';
  let splinters = '';
  for (let ray = 0; ray < rays; ray++) {
    lines += `M${[0, 1, 2, 3, 4].map((ring) => point(ray, ring)).join('L')}`;
    for (const ring of [0, 1, 2])
      if ((ray * 3 + ring * 5) % 4) lines += `M${point(ray, ring)}L${point((ray + 1) % rays, ring)}`;
    const ring = 1 + (ray % 3);
    const corners = [
      point(ray, ring),
      point(ray, ring + 1),
      point((ray + 1) % rays, ring + 1),
      point((ray + 1) % rays, ring),
    ];
    if (ray % 2) splinters += `M${corners.join('L')}Z`;
  }
  const clip = define(`<clipPath id="$"><rect width="${cardWidth}" height="${cardHeight}" rx="10"/></clipPath>`);
  return (
    `<g clip-path="${clip}"><path d="${splinters}" fill="#26303c" opacity=".16"/>` +
    `<path d="${lines}" fill="none" stroke="#1b2430" stroke-opacity=".75" stroke-width="3.2" stroke-linejoin="round"/>` +
    `<path d="${lines}" fill="none" stroke="#fff" stroke-width="1.3" transform="translate(-.9 -1)"/></g>`
  );
}

/** What the settings show of a style: three cards and a back. */
function sample(style: CardStyle): string {
  const cards = [
    cardBack(style),
    cardFace('heart', 'K', style),
    cardFace('club', '9', style),
    cardFace('spade', 'A', style),
  ];
  return cards
    .map(
      (card, i) =>
        `<g transform="translate(${12 + i * 50} ${24 + Math.abs(i - 1.5) * 4}) rotate(${(i - 1.5) * 5}) scale(.78)">${card}</g>`,
    )
    .join('');
}

/** The sheet of a deck for pages: a row for each suit, then a row with jokers and back, which a cracked deck lacks. */
function pageCards(style: CardStyle, damage: string): string {
  const at = (column: number, row: number, card: string) =>
    nested(column * 68, row * 95, 68, 95, `<g transform="scale(.5)">${card}</g>`);
  const faces = suits.flatMap((cardSuit, row) =>
    ranks.map((rank, i) => at(i, row, cardFace(cardSuit, rank, style) + damage)),
  );
  if (!damage) faces.push(at(0, 4, joker('black', style)), at(1, 4, joker('red', style)), at(2, 4, cardBack(style)));
  return faces.join('');
}

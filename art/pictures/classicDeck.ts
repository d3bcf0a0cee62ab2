/** The large classic deck, which fills its frames, and the same cards for peeling. */
import { cardBack, cardFace, cardHeight, cardPicture, cardStyles, cardWidth, ranks, type Suit } from '../cards';
import { type Atlases, type Draw, panel, type Scales, vertical } from '../kit';

/** The deck looks like number 5 of the styles that a player can choose. */
const style = cardStyles[5];
/** The suits in the order in which the deck is numbered. */
const order: Suit[] = ['diamond', 'club', 'heart', 'spade'];

/** The frames of the deck: 1 to 52 are the cards, 53 the light around one of them, and 54 the back. */
const deck: Record<string, Draw> = {
  '53highlight': (w, h) =>
    panel(w, h, { radius: 26, fill: '#06abeb', opacity: 0.35 }) +
    `<rect x="9" y="9" width="${w - 18}" height="${h - 18}" rx="20" fill="none" stroke="#8fe3ff" stroke-width="12"/>`,
  '54card': filling(cardBack(style)),
};
/** The cards as they look while they are peeled up, which their names call "BiPai". */
const peeled: Record<string, Draw> = {};

for (const [i, cardSuit] of order.entries())
  for (const [j, rank] of ranks.entries()) {
    const name = `${i * ranks.length + j + 1}${cardSuit}${rank}`;
    deck[name] = filling(cardFace(cardSuit, rank, style));
    // No rank in the corners: whoever peels a card up has to guess which one it is.
    peeled[`${name}_BiPai`] = (w, h) =>
      panel(w, h, { radius: 14, fill: vertical('#ffffff', '#f3f4f0'), line: '#26303c', lineWidth: 2 }) +
      cardPicture(cardSuit, rank, 28, 22, w - 56, h - 44, style?.ink[cardSuit] ?? '#000');
  }

export const atlases: Atlases = {
  'dist/images/game_sprites/classicCards.json': deck,
  'dist/images/game_sprites/classicCardsBiPai.json': peeled,
};

/** A peeled card is shown at twice its size or more, so it has twice the usual pixels. */
export const scales: Scales = { 'dist/images/game_sprites/classicCardsBiPai.json': 2 };

/** A card stretched to its frame. */
function filling(card: string): Draw {
  return (w, h) => `<g transform="scale(${w / cardWidth} ${h / cardHeight})">${card}</g>`;
}

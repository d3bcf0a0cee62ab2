import { Container } from 'pixi.js';
import { checkNumCommas } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import type { GameId } from '../../wire/basics';
import { rowsOf } from '../arrange/arrangement';
import { claimLabel } from '../arrange/claimLabel';
import { LaidCards } from '../arrange/LaidCards';
import { g } from '../canvas/g';
import { ease, FRAME, TimeTween } from '../TimeTween';
import type { MasukGame } from './games';
import { depthOf, masukLayout, showPlaces } from './layout';
import type { Showing } from './results';

const COLOURS = { win: 0x8aff34, lose: 0xff4a4a, tie: 0xeeeeee };
const verdictOf = (value: number) => (value > 0 ? 'win' : value < 0 ? 'lose' : 'tie');
const signed = (value: number) => `${value > 0 ? '+' : ''}${checkNumCommas(value || 0)}`;

/** A seat's hand at the show-down: its tiers, what each has won, and the sum. Its place is the middle of the top row. */
export class ShowCards extends Container {
  private readonly cards: LaidCards;
  private readonly boxes = g.group('frmWinAmount');
  private shown: Showing | undefined;

  constructor(
    gameId: GameId,
    private readonly game: MasukGame,
  ) {
    super({ label: 'frmShowCard', visible: false, eventMode: 'none' });
    this.cards = new LaidCards(gameId, 'showCard');
    this.addChild(this.cards, this.boxes);
  }

  show(showing: Showing | undefined): void {
    if (showing === this.shown) return;
    this.shown = showing;
    this.visible = showing !== undefined;
    for (const box of this.boxes.removeChildren()) box.destroy({ children: true });
    if (!showing) return;
    this.cards.show(showing.cards, showPlaces(this.game), masukLayout().showCard.scale);
    this.drawBoxes(showing);
    this.scale.set(0.8);
    TimeTween.instance.to(this, { scale: 1 }, 6 * FRAME, { ease: ease.back });
  }

  restyle(): void {
    this.cards.restyle();
  }

  private drawBoxes({ tiers, total, isClaim }: Showing): void {
    const { game } = this;
    const { boxScale, boxOffset } = masukLayout().showCard;
    const places = showPlaces(game);
    const add = (box: Container, x: number, y: number) => {
      box.scale.set(boxScale);
      this.boxes.addChild(box).position.set(x, y);
    };

    let last = -1;
    rowsOf(game).forEach((size, row) => {
      last += size;
      const [told, card] = [tiers[row], places[last]];
      if (told === undefined || !card) return;
      const value = Math.trunc(told);
      const text = game.hasVerdicts ? translate(verdictOf(value), 'upper') : signed(value);
      const box = valueBox(text, value, {
        width: game.hasVerdicts ? 100 : 70,
        height: 40,
        radius: 10,
        fontSize: game.hasVerdicts ? 32 : 38,
      });
      add(box, card.x + boxOffset.x, card.y + boxOffset.y);
    });
    if (total !== undefined) {
      const box = valueBox(signed(total), total, { width: 150, height: 60, radius: 20, fontSize: 42 });
      box.pivot.x = box.width / 2;
      add(box, 0, depthOf(game) + 45 * boxScale);
    }
    if (isClaim) add(claimLabel(180, 60, 38), 0, -70 * boxScale);
  }
}

/** It grows with what it has to tell. */
function valueBox(
  text: string,
  value: number,
  form: Record<'width' | 'height' | 'radius' | 'fontSize', number>,
): Container {
  const words = g.text(text, form.fontSize, COLOURS[verdictOf(value)], { fontWeight: '700' });
  const width = Math.max(form.width, words.width + 16);
  words.anchor.set(0.5);
  words.position.set(width / 2, form.height / 2);
  return new Container({ children: [g.rectangle(width, form.height, 0x111111, 0.9, form.radius), words] });
}

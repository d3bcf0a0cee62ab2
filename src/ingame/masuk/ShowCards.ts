import { Container } from 'pixi.js';
import { checkNumCommas } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import type { GameId } from '../../wire/basics';
import { claimLabel } from '../arrange/claimLabel';
import { LaidCards } from '../arrange/LaidCards';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import { shrink } from '../canvas/writing';
import { ease, FRAME, TimeTween } from '../TimeTween';
import type { MasukGame } from './games';
import type { Showing } from './results';
import { type Box, type ShownHand, shownHand } from './showLayout';

const COLOURS = { win: 0x8aff34, lose: 0xff4a4a, tie: 0xeeeeee };
const verdictOf = (value: number) => (value > 0 ? 'win' : value < 0 ? 'lose' : 'tie');
const signed = (value: number) => `${value > 0 ? '+' : ''}${checkNumCommas(value || 0)}`;

/** A seat's hand at the show-down: its tiers, what each has won, and the sum. */
export class ShowCards extends Container {
  private readonly cards: LaidCards;
  private readonly boxes = g.group('frmWinAmount');
  private shown: Showing | undefined;
  private seat: SeatPosition | undefined;

  constructor(
    gameId: GameId,
    private readonly game: MasukGame,
  ) {
    super({ label: 'frmShowCard', visible: false, eventMode: 'none' });
    this.cards = new LaidCards(gameId, 'showCard');
    this.addChild(this.cards, this.boxes);
  }

  show(showing: Showing | undefined, seat: SeatPosition): void {
    const isNew = showing !== this.shown;
    if (!isNew && seat.id === this.seat?.id) return;
    this.shown = showing;
    this.seat = seat;
    this.visible = showing !== undefined;
    for (const box of this.boxes.removeChildren()) box.destroy({ children: true });
    if (!showing) return;
    const hand = shownHand(this.game, seat);
    this.position.copyFrom(hand.place);
    this.cards.show(showing.cards, hand.cards, hand.cardScale);
    this.drawBoxes(showing, hand);
    if (!isNew) return;
    this.scale.set(0.8 * hand.scale);
    TimeTween.instance.to(this, { scale: hand.scale }, 6 * FRAME, { ease: ease.back });
  }

  restyle(): void {
    this.cards.restyle();
  }

  private drawBoxes({ tiers, total, isClaim }: Showing, hand: ShownHand): void {
    const { boxes, game } = this;
    hand.tiers.forEach((box, row) => {
      const told = tiers[row];
      if (told === undefined) return;
      const value = Math.trunc(told);
      if (game.hasVerdicts) boxes.addChild(valueBox(translate(verdictOf(value), 'upper'), value, box, 28));
      else boxes.addChild(valueBox(signed(value), value, box, 36));
    });
    if (total !== undefined) boxes.addChild(valueBox(signed(total), total, hand.total, 42));
    if (isClaim) boxes.addChild(claimLabel(hand.claim.width, hand.claim.height, 34)).position.copyFrom(hand.claim);
  }
}

function valueBox(text: string, value: number, { x, y, width, height }: Box, fontSize: number): Container {
  const ground = g.rectangle(width, height, 0x111111, 0.9, height / 4);
  ground.position.set(-width / 2, -height / 2);
  const words = g.text(text, fontSize, COLOURS[verdictOf(value)], { fontWeight: '700' });
  words.anchor.set(0.5);
  shrink(words, width - 10);
  return new Container({ x, y, children: [ground, words] });
}

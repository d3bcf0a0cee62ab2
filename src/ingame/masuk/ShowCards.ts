import { Container } from 'pixi.js';
import { checkNumCommas } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import type { GameId } from '../../wire/basics';
import { makeClaimLabel } from '../arrange/claimLabel';
import { LaidCards } from '../arrange/LaidCards';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import { shrink } from '../canvas/writing';
import { ease, FRAME_SECONDS, TimeTween } from '../TimeTween';
import type { MasukGame } from './games';
import type { HandResult } from './results';
import { type Box, type HandLayout, handLayout } from './showLayout';

const COLOURS = { win: 0x8aff34, lose: 0xff4a4a, tie: 0xeeeeee };
/** The least width of a total or verdict, so that boxes below one another are equally wide. */
const LEAST_WIDTH = 150;
const verdictOf = (value: number) => (value > 0 ? 'win' : value < 0 ? 'lose' : 'tie');
const signed = (value: number) => `${value > 0 ? '+' : ''}${checkNumCommas(value || 0)}`;

/** A seat's hand at the show-down: its tiers, what each has won, and the sum. */
export class ShowCards extends Container {
  private readonly cards: LaidCards;
  private readonly boxes = g.group('frmWinAmount');
  private shown: HandResult | undefined;
  private seat: SeatPosition | undefined;

  constructor(
    gameId: GameId,
    private readonly game: MasukGame,
    /** The number of decimals of amounts. */
    private readonly decimal: number,
  ) {
    super({ label: 'frmShowCard', visible: false, eventMode: 'none' });
    this.cards = new LaidCards(gameId, 'showCard');
    this.addChild(this.cards, this.boxes);
  }

  /** Shows the hand at this seat; without a result, nothing. */
  show(result: HandResult | undefined, seat: SeatPosition): void {
    const isNew = result !== this.shown;
    if (!isNew && seat.id === this.seat?.id) return;
    this.shown = result;
    this.seat = seat;
    this.visible = result !== undefined;
    for (const box of this.boxes.removeChildren()) box.destroy({ children: true });
    if (!result) return;
    const hand = handLayout(this.game, seat);
    this.position.copyFrom(hand.place);
    this.cards.show(result.cards, hand.cards, hand.cardScale);
    this.drawBoxes(result, hand);
    if (!isNew) return;
    this.scale.set(0.8 * hand.scale);
    TimeTween.instance.to(this, { scale: hand.scale }, 6 * FRAME_SECONDS, { ease: ease.back });
  }

  restyle(): void {
    this.cards.restyle();
  }

  private drawBoxes({ tiers, total, isClaim }: HandResult, hand: HandLayout): void {
    const { boxes, game } = this;
    hand.tiers.forEach((box, row) => {
      const points = tiers[row];
      if (points === undefined) return;
      // Where amounts have no decimals, a tier counts in whole points: its fraction is left out.
      const value = this.decimal ? points : Math.trunc(points);
      const text = game.hasVerdicts ? translate(verdictOf(value), 'upper') : signed(value);
      boxes.addChild(valueBox(text, value, box, game.hasVerdicts ? 28 : 38, hand.side));
    });
    if (total !== undefined) boxes.addChild(valueBox(signed(total), total, hand.total, 42));
    if (isClaim) boxes.addChild(makeClaimLabel(hand.claim.width, hand.claim.height, 34)).position.copyFrom(hand.claim);
  }
}

/**
 * A box that is wide enough for its words, in the middle of its `room`. Where the room lies beside the cards (`side` is
 * -1 on their left, 1 on their right), the box stands next to them.
 */
function valueBox(text: string, value: number, room: Box, fontSize: number, side = 0): Container {
  const words = g.text(text, fontSize, COLOURS[verdictOf(value)], { fontWeight: '700' });
  words.anchor.set(0.5);
  shrink(words, room.width - 12);
  const { height } = room;
  const width = Math.max(words.width + 12, side ? height : LEAST_WIDTH);
  const ground = g.rectangle(width, height, 0x111111, 0.9, height / 4);
  ground.position.set(-width / 2, -height / 2);
  return new Container({ x: room.x - (side * (room.width - width)) / 2, y: room.y, children: [ground, words] });
}

import { MiniGameType } from '../../app/GameType';
import { listOf } from '../../app/lists';
import { make } from '../../app/pages/elements';
import { cap, translate } from '../../app/texts/texts';
import type { RoundPlayer } from '../../rounds/hands';
import type { Piece } from '../../rounds/pictures';
import { cardsPicture } from '../../rounds/rows';
import { CARD_STYLE } from './words';

type Detail = RoundPlayer['detail'];

/** The keys of the texts for mini-games. They are numbers, and each name here tells what its text says. */
const TEXTS = {
  waitForResult: 'LB_03382',
  big: 'LB_03207',
  small: 'LB_03208',
  odd: 'LB_03210',
  even: 'LB_03211',
  high: 'LB_03213',
  low: 'LB_03214',
  player: 'LB_03385',
  banker: 'LB_03386',
  dragon: 'LB_03431',
  tiger: 'LB_03432',
  wins: 'LB_03374',
  bonus: 'LB_03408',
  playersHand: 'LB_03442',
  bankersHand: 'LB_03443',
  goal: 'LB_03394',
  goalLeft: 'LB_03396',
  goalMid: 'LB_03397',
  goalRight: 'LB_03400',
  saveLeft: 'LB_03405',
  saveMid: 'LB_03406',
  saveRight: 'LB_03407',
  save: 'LB_03401',
} as const;

/** How the result of a mini-game is shown: in pictures, and with the words below them. */
interface Result {
  pictures: HTMLElement[];
  outcome?: string;
}

export function miniGameResultBlock(gameId: number, detail: Detail): HTMLElement {
  const balls = listOf(detail.balls);
  if (!balls.length) return make('li', 'round-middle', translate(TEXTS.waitForResult));
  const { pictures = [], outcome = '' } = GAMES[gameId]?.(balls.map(Number), detail) ?? {};
  return make('li', 'round-middle mini-game', make('div', '', ...pictures), make('b', '', outcome));
}

const picture = (name: string) => make('span', `v1-mg-${name}`);
const withCaption = (caption: string, shown: HTMLElement) => make('figure', '', shown, make('figcaption', '', caption));
const cards = (caption: string, aliases: readonly Piece[]) => withCaption(caption, cardsPicture(aliases, CARD_STYLE));

/**
 * The functions that show the results of mini-games, by the game's number. They take the balls of the record, which may
 * be dice, cards or hands as well.
 */
const GAMES: Record<number, (balls: number[], detail: Detail) => Result> = {
  [MiniGameType.bigSmall]: bigSmall,
  [MiniGameType.oddEven]: oddEven,
  [MiniGameType.highLow]: highLow,
  [MiniGameType.baccarat]: dealtInTurn(TEXTS.player, TEXTS.banker),
  [MiniGameType.rockPaperScissors]: rockPaperScissors,
  [MiniGameType.luckyBall]: luckyBall,
  [MiniGameType.goal]: goal,
  [MiniGameType.dragonTiger]: dealtInTurn(TEXTS.dragon, TEXTS.tiger),
  [MiniGameType.blackjack]: blackjack,
};

function bigSmall([ball = 0]: number[]): Result {
  return { pictures: [picture(`balls_${ball}`)], outcome: cap(ball <= 3 ? TEXTS.small : TEXTS.big) };
}

/**
 * Shows the ball, 0 to 15, as four chess pawns: one for each binary digit, in the colour of 0 or 1. The result is odd
 * when the ones are odd in number, whatever the ball's own number is.
 */
function oddEven([ball = 0]: number[]): Result {
  const digits = [...ball.toString(2).padStart(4, '0')];
  const isOdd = digits.filter((digit) => digit === '1').length % 2 === 1;
  return { pictures: digits.map((digit) => picture(`chess_${digit}`)), outcome: cap(isOdd ? TEXTS.odd : TEXTS.even) };
}

/** Shows three dice. A sum above 11 is high and one below it low; 11 itself is neither. */
function highLow(dice: number[]): Result {
  const sum = dice.reduce((total, die) => total + die, 0);
  const outcome = sum === 11 ? '11' : cap(sum > 11 ? TEXTS.high : TEXTS.low);
  return { pictures: dice.map((die) => picture(`dice_${die}`)), outcome };
}

/**
 * Shows the hands of two sides that are dealt a card each in turn, as in baccarat and dragon tiger. A ball is the
 * number of a card, its alias, and 0 is none.
 */
function dealtInTurn(...sides: [string, string]) {
  const handOf = (balls: number[], side: number) => balls.filter((alias, at) => alias > 0 && at % 2 === side);
  return (balls: number[]): Result => ({ pictures: sides.map((name, side) => cards(cap(name), handOf(balls, side))) });
}

function rockPaperScissors([first = 0, second = 0]: number[]): Result {
  const names = [translate('Puppy'), translate('Kitty')];
  // Each hand beats the one that is numbered before it, and hand 0 beats hand 2.
  const secondWins = [1, -2].includes(second - first);
  const winner = first === second ? undefined : secondWins ? 1 : 0;
  const pictures = [first, second].map((hand, side) =>
    withCaption(names[side] ?? '', picture(`rps_${hand}${winner === 1 - side ? ' lose-hand' : ''}`)),
  );
  return { pictures, outcome: winner === undefined ? translate('tie') : `${names[winner]} ${translate(TEXTS.wins)}` };
}

/** Shows the colour of the last ball, with a star when the lucky number is among the balls. */
function luckyBall(balls: number[], { luckyNumber }: Detail): Result {
  const last = balls.at(-1) ?? 0;
  const colour = last === 0 ? 'yellow' : last >= 1 && last <= 7 ? 'red' : 'black';
  const isLucky = luckyNumber != null && luckyNumber !== '' && balls.includes(Number(luckyNumber));
  return { pictures: [picture(`lucky_${isLucky ? 'l' : ''}${colour}`)] };
}

/**
 * The names of the pictures for the shot, by the ball from 1 on: goals and saves on the left, in the middle, on the
 * right.
 */
const SPOTS = ['gleft', 'gmid', 'gright', 'sleft', 'smid', 'sright'];
/** The texts for the bonus of a round, by its `bonusType`. */
const BONUSES = [
  TEXTS.goal,
  TEXTS.goalLeft,
  TEXTS.goalMid,
  TEXTS.goalRight,
  TEXTS.saveLeft,
  TEXTS.saveMid,
  TEXTS.saveRight,
  TEXTS.save,
];

const NO_BONUS = -1;

function goal([spot = 0]: number[], { bonusType = NO_BONUS }: Detail): Result {
  const shot = picture(`goal-${SPOTS[spot - 1]}`);
  const bonus = `${translate(TEXTS.bonus)}: ${translate(BONUSES[Number(bonusType)])}`;
  return { pictures: [Number(bonusType) === NO_BONUS ? shot : withCaption(bonus, shot)] };
}

/** The text keys of the jackpots at blackjack, by their number from 1 on. */
const JACKPOTS = ['flush', 'straight', 'three of a kind', 'straight flush'];

function blackjack(_: number[], { balls, bonusType }: Detail): Result {
  const [banker = [], player = [], split = []] = listOf(balls).map((hand) => listOf(hand as Piece[]));
  const playersHand = translate(TEXTS.playersHand);
  const pictures = [
    cards(translate(TEXTS.bankersHand), banker),
    ...(split.length
      ? [cards(`${playersHand} 1`, player), cards(`${playersHand} 2`, split)]
      : [cards(playersHand, player)]),
  ];
  // A `bonusType` with a single entry tells of no jackpot, and neither does one that begins with 0.
  const jackpot = Array.isArray(bonusType) && bonusType.length > 1 ? Number(bonusType[0]) : 0;
  const name = `${cap('jackpot')}: ${cap(JACKPOTS[jackpot - 1] ?? '')}`;
  // The first card of each hand counts, and without a split the player's second one.
  if (jackpot) pictures.push(cards(name, [banker[0], player[0], split[0] ?? player[1]]));
  return { pictures };
}

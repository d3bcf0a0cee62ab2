import { type CaseMode, translate } from '../../app/texts/texts';
import type { TambolaPattern } from '../../wire/http/tambola';
import { picture } from './pictures';

/** A prize of a round: its names, its rule, and its share of the pool. */
interface Pattern {
  /** The name in the room's list of prizes, which is shown in English in all languages. */
  title: string;
  /** The text key of the prize's name. */
  name: string;
  /** The condition on which a ticket wins the prize, which is shown in English in all languages. */
  rule: string;
  /** The share of the pool in per cent. */
  share: number;
  /** The colour in the details of the statement. */
  colour: string;
}

const firstTo = (numbers: string) => `First ticket(s) to mark ${numbers} numbers`;

/** The six prizes, as the room lists them. */
export const PATTERNS: Record<TambolaPattern, Pattern> = {
  TopLine: { title: 'Top Line', name: 'top line', rule: firstTo('all top line'), share: 15, colour: '#73040e' },
  Corners: { title: 'Four Corners', name: 'four corners', rule: firstTo('all corner'), share: 15, colour: '#00237c' },
  MiddleLine: {
    title: 'Mid Line',
    name: 'middle line',
    rule: firstTo('all middle line'),
    share: 15,
    colour: '#076502',
  },
  Early5: { title: 'Early Five', name: 'early five', rule: firstTo('any 5'), share: 5, colour: '#02697c' },
  BottomLine: {
    title: 'Bot Line',
    name: 'bottom line',
    rule: firstTo('all bottom line'),
    share: 15,
    colour: '#670089',
  },
  FullHouse: { title: 'Housie', name: 'housie', rule: 'First to complete entire ticket', share: 35, colour: '#b87f2b' },
};

/** The keys of the prizes, in the order in which the room lists them. */
export const PATTERN_KEYS = Object.keys(PATTERNS) as TambolaPattern[];

/** The prizes from the smallest share of the pool to the largest, as the rules and the statement list them. */
export const PATTERNS_BY_SHARE: TambolaPattern[] = [
  'Early5',
  'Corners',
  'TopLine',
  'MiddleLine',
  'BottomLine',
  'FullHouse',
];

/** The name of a prize; empty for one that this client doesn't know. */
export const getTambolaRanks = (pattern: TambolaPattern, mode: CaseMode) => translate(PATTERNS[pattern]?.name, mode);

/** The picture of a ticket with the numbers lit that win the prize. */
export const patternPicture = (pattern: TambolaPattern) =>
  picture(`pattern_${pattern.replace(/^./, (first) => first.toLowerCase())}`, 'tbl-pattern');

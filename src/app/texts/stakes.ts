import type { Currencies, GameId, Numeric } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';
import { $app } from '../app';
import { isSet } from '../flags';
import { isGame } from '../GameType';
import { listOf } from '../lists';
import { MainMode, StakesMode, SubMode } from '../StakesMode';
import { inOwnCurrency, isCurrencyShown, storedCurrencies } from './currencies';
import { abbrNum, noOfDecimals, roundTo } from './numbers';
import { translate } from './texts';

/** A table's forced bets, or those of a tournament level. */
export interface Stakes {
  smallAmount?: Numeric;
  bigAmount?: Numeric;
  ante?: Numeric;
  /** The blind that the button pays besides his ante, or the one ante that the big blind pays for all. */
  postAnte?: Numeric;
}

/**
 * The stakes of a poker table or a tournament level, "1/2 Ante 0.5", and the same in the player's currency where that
 * is another one: " USD ≈ 0.5/1 USD ≈ 0.25"; `noLocal` leaves that out. `mode` is one of `StakesMode`. Where several
 * tables are open, each has its own `currencies`.
 */
export function getPokerModeStakes(
  mode: Numeric,
  record: Stakes,
  noLocal = false,
  currencies: Partial<Currencies> = storedCurrencies(),
): { stakes: string; localStakes: string } {
  return writeStakes(forcedBets(Number(mode), record), currencies, noLocal);
}

/** Writes stakes of any kind with their names, and the same in the player's currency where that is another one. */
export function writeStakes(
  bets: readonly ForcedBet[],
  currencies: Partial<Currencies>,
  noLocal = false,
): { stakes: string; localStakes: string } {
  const { tbExCode, userExCode } = currencies;
  const currency = !noLocal && isCurrencyShown() && tbExCode !== userExCode && userExCode;
  const converted = (amount: number) => short(inOwnCurrency(amount, currencies));
  const write = (amounts: number[], one: (amount: number) => string) => amounts.map(one).join('/');

  return {
    stakes: bets.map(({ name, amounts }) => `${name} ${write(amounts, short)}`.trim()).join(' '),
    localStakes: currency ? bets.map(({ amounts }) => ` ${currency} ≈ ${write(amounts, converted)}`).join('') : '',
  };
}

/** The stakes of a tournament's level: the current one when `which` is 0, else the next one. */
export function getTournamentMode(levels: { current?: Stakes; next?: Stakes }, which: Numeric, mode: Numeric): string {
  const level = Number(which) === 0 ? levels.current : levels.next;
  return level ? getPokerModeStakes(mode, level, true).stakes : '';
}

/** The text key of a hand's rank, short enough for the felt; empty for an unknown rank. */
export function getPokerCardRanks(rank: string): string {
  return Object.hasOwn(RANK_LABELS, rank) ? (RANK_LABELS[rank] ?? '') : '';
}

const RANK_LABELS: Record<string, string> = {
  highCard: 'high card',
  onePair: 'one pair',
  twoPair: 'two pair',
  threeOfAKind: '3 of a kind',
  straight: 'straight',
  fullHouse: 'full house',
  flush: 'flush',
  fourOfAKind: '4 of a kind',
  straightFlush: 'str. flush',
  royalFlush: 'royal flush',
};

/**
 * The stakes of a table as the dialog for buying chips writes them. `text` is the table's `forcedBet`. For hold'em and
 * its kin `record` is written instead.
 */
export function forceBetStrParse(text: string, record: MainStakes | undefined, gameId: GameId): string {
  const brief = text.includes('.') ? text : text.split('/').map(short).join(' / ');
  if ($app.tableGameIds.includes(gameId)) {
    // These games have an ante. Where `text` has two numbers, as "100/200", only the first one counts.
    if (isGame(gameId, 'DominoQQ', 'PokerCeme')) return short(text.split('/')[0] ?? '');
    return isGame(gameId, 'Masuk2', 'Masuk5', 'Masuk7', 'Masuk8', 'Masuk9', 'Masuk11')
      ? `${brief}/${translate('point', 'capitalize')}`
      : brief;
  }
  if (!$app.pokerGameIds.includes(gameId)) return text;
  if (!record) return '';
  const { mainStake, mainMode } = record;
  const ante = translate('ante', 'capitalize');
  const main = `${mainMode === MainMode.ante ? `${ante} ` : ''}${mainStake.slice(0, 2).map(short).join('/')}`;
  const extra = extraAnte(record);
  if (!extra) return main;
  return extra.payer
    ? `${main} ${extra.payer} ${short(extra.amount)} ${ante}`
    : `${main} ${ante} ${short(extra.amount)}`;
}

/** The stakes of a poker table in numbers; undefined for a table that has none, such as one of another game. */
export function mainStakesOf({ modeInfo }: Partial<ClubTableItem>): MainStakes | undefined {
  const mainStake = listOf(modeInfo?.mainStake).map(Number);
  if (!modeInfo || !mainStake.length) return undefined;
  const [mainMode, subMode, subStake, position] = [
    modeInfo.mainMode,
    modeInfo.subMode,
    modeInfo.subStake,
    modeInfo.position,
  ].map((value) => Number(value ?? 0)) as [number, number, number, number];
  return { mainStake, mainMode, subMode, subStake, position };
}

/**
 * The ante that is paid besides the main stakes, if any: by all, or by the one who is named. His amount includes the
 * first of the main stakes, even for the big blind, whose ante stands alone in `getPokerModeStakes`.
 */
export function extraAnte(record: MainStakes): { amount: number; payer?: string } | undefined {
  const { mainStake, subStake, subMode, position } = record;
  if (!subStake || !subMode) return undefined;
  if (subMode === SubMode.antes) return { amount: subStake };
  const payer = position === 1 ? translate('bb', 'upper') : translate('btn', 'capitalize');
  return { amount: roundTo(subStake + (mainStake[0] ?? 0), 6), payer };
}

/** A table's limits of bets and chips, in one line; empty where it has none. */
export function limitsText(table: Partial<ClubTableItem>): string {
  const caps = [
    isSet(table.capLimit) && `${abbrNum(table.capLimit ?? 0, 2)} ${translate('bet limit', 'capitalize')}`,
    isSet(table.isAutoTopUp) && `${abbrNum(table.minBalanceChips ?? 0, 2)} ${translate('Auto Top')}`,
    isSet(table.isAutoWithdraw) && `${abbrNum(table.autoWithdrawLimit ?? 0, 2)} ${translate('Auto WD')}`,
  ];
  return caps.filter(Boolean).join(' / ');
}

/** The stakes of a poker table in numbers. */
export interface MainStakes {
  mainStake: number[];
  /** One of `MainMode`. */
  mainMode?: number;
  subStake?: number;
  /** One of `SubMode`. */
  subMode?: number;
  /** The payer of an ante that only one player pays: 1 for the big blind, else the button. */
  position?: number;
}

/** A part of the stakes: a bet that players have to make before the cards come, the stake per point, or limits. */
export interface ForcedBet {
  /** What the player reads before the amounts; empty for blinds and limits. */
  name: string;
  amounts: number[];
}

/**
 * The bets before the cards by the table's mode, one of `StakesMode`. Empty when one of several amounts is missing; a
 * single ante may be 0.
 */
function forcedBets(mode: number, record: Stakes): ForcedBet[] {
  const [small, big, ante, postAnte] = [record.smallAmount, record.bigAmount, record.ante, record.postAnte].map(
    (amount) => Number(amount ?? 0),
  ) as [number, number, number, number];
  const anteName = translate('ante', 'capitalize');
  const blinds = { name: '', amounts: [small, big] };

  switch (mode) {
    case StakesMode.antes:
      return [{ name: anteName, amounts: [small] }];
    // The amount comes as `ante`, or where that is missing as the small blind.
    case StakesMode.namedAntes:
      return ante < 0 ? [] : [{ name: anteName, amounts: [ante || small] }];
    case StakesMode.blinds:
      return allPaid(small, big) ? [blinds] : [];
    case StakesMode.blindsAndAntes:
      return allPaid(small, big, ante) ? [blinds, { name: anteName, amounts: [ante] }] : [];
    case StakesMode.antesAndButton: {
      const button = { name: translate('btn', 'capitalize'), amounts: [roundTo(small + postAnte, 6)] };
      return allPaid(small, postAnte) ? [{ name: anteName, amounts: [small] }, button] : [];
    }
    case StakesMode.blindsAndOneAnte: {
      const bigBlind = { name: `${translate('BB', 'upper')} ${anteName}`, amounts: [postAnte] };
      return allPaid(small, big, postAnte) ? [blinds, bigBlind] : [];
    }
    default:
      return [];
  }
}

const allPaid = (...amounts: number[]) => amounts.every((amount) => amount > 0);

const short = (amount: Numeric) => abbrNum(amount, noOfDecimals(amount));

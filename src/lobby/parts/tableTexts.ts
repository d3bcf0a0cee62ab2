import { $app } from '../../app/app';
import { isSet } from '../../app/flags';
import { isGame } from '../../app/GameType';
import { MainMode } from '../../app/StakesMode';
import { abbrNum, roundDownFixed } from '../../app/texts/numbers';
import { extraAnte, limitsText, mainStakesOf } from '../../app/texts/stakes';
import { translate } from '../../app/texts/texts';
import type { Amount, GameId } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';

/** How a single table is described in a list. */
export interface TableTexts {
  name: string;
  stake: string;
  /** What the stake is, in words such as "BLINDS" or "PER POINT". */
  label: string;
  /** What is paid or played besides the stake. */
  extra: string;
  /** The limits of bets and chips. */
  limits: string;
  /**
   * The colour that tells how full the table is: "white" nobody, "green" up to half the seats, "yellow" more, "red"
   * full, or without a number of seats.
   */
  fill: 'white' | 'green' | 'yellow' | 'red';
}

export function tableTexts(table: ClubTableItem): TableTexts {
  // Banker poker counts as poker elsewhere, but its stakes are limits of a bet: it has no blinds or antes.
  const isPoker = $app.pokerGameIds.includes(Number(table.gameID) as GameId) && !isGame(table.gameID, 'BankerPoker');
  return {
    name: table.name || `${translate('table #', 'capitalize')}${table.id}`,
    ...(isPoker ? pokerStakes(table) : otherStakes(table)),
    limits: limitsText(table),
    fill: fillOf(table),
  };
}

type StakeTexts = Pick<TableTexts, 'stake' | 'label' | 'extra'>;

const brief = (amount: Amount | string) => abbrNum(amount, 2);

function pokerStakes(table: ClubTableItem): StakeTexts {
  const stakes = mainStakesOf(table);
  if (!stakes) return { stake: table.forcedBet, label: '', extra: '' };
  const { mainMode, mainStake } = stakes;
  const ante = translate('ante', 'upper');
  const { amount, payer } = extraAnte(stakes) ?? {};
  let extra = amount ? `${brief(amount)} ${ante}` : '';
  // An ante that one player pays has only one decimal when it is below 1.
  if (amount && payer)
    extra = `${payer.toUpperCase()} ${brief(amount < 1 ? roundDownFixed(amount, 1) : amount)} ${ante}`;
  return {
    stake: mainStake.slice(0, 2).map(brief).join('/'),
    label: mainMode === MainMode.ante ? ante : translate('blinds', 'upper'),
    extra,
  };
}

function otherStakes({ gameID, isAoF, forcedBet, mode, isJoker, is82 }: ClubTableItem): StakeTexts {
  const stakes = String(forcedBet).split('/');
  /** Shortens a stake; of two stakes, one with cents is written in full. */
  const stakeText = (stake: string) => (stakes.length > 1 && stake.includes('.') ? stake : brief(stake));
  const rules = [
    (mode !== undefined && $app.GamesEnum[gameID]?.[isAoF]?.mode[mode]) || '',
    ...(isSet(isJoker) ? [translate('joker', 'capitalize')] : []),
    // In the 82 mode, two eights and two twos are a special hand.
    ...(isSet(is82) && isGame(gameID, 'Masuk8', 'BankerSKP') ? [translate('82 mode', 'capitalize')] : []),
  ];
  return {
    stake: stakes.map(stakeText).join('/'),
    label: translate(labelOf(gameID), 'upper'),
    extra: rules.filter(Boolean).join(' + '),
  };
}

/** The text key of what `otherStakes` calls the stakes of a game. */
function labelOf(game: GameId): string {
  const hasLimits = isGame(
    game,
    'RotatingBankerCeme',
    'FixedBankerCeme',
    'BankerPoker',
    'Banker6plus',
    'BankerSKP',
    'BankerGKP',
  );
  if (hasLimits) return 'min/max bet';
  return isGame(game, 'PotCeme', 'DominoQQ', 'ggniu', 'videoPoker') ? 'stake' : 'per point';
}

function fillOf({ sitPersons, maxPersons }: ClubTableItem): TableTexts['fill'] {
  if (maxPersons > 0 && !sitPersons) return 'white';
  const share = sitPersons / maxPersons;
  if (share <= 0.5) return 'green';
  return share < 1 ? 'yellow' : 'red';
}

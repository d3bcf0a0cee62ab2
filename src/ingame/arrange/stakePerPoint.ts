import { writeStakes } from '../../app/texts/stakes';
import { translate } from '../../app/texts/texts';
import type { Currencies, Numeric } from '../../wire/basics';
import type { StakeLines } from '../table/infoLines';

/** The lines on the felt for a stake per point: "Stake 10/pt", and the same in the player's own currency. */
export function stakePerPoint(stake: Numeric | undefined, currencies: Partial<Currencies>): StakeLines {
  if (!Number(stake)) return { stakes: '' };
  const { stakes, localStakes } = writeStakes(
    [{ name: translate('stake', 'capitalize'), amounts: [Number(stake)] }],
    currencies,
  );
  return { stakes: `${stakes}/pt`, localStakes: localStakes && `${localStakes}/pt` };
}

import type { FamilyRules } from '../../app/contracts/table';

/**
 * The rules of ggniu, of the masuk family and, but for `tightSides`, of the hold'em family. `FamilyRules` explains each
 * of them.
 */
export const peerRules: FamilyRules = {
  firstGameInfoResets: true,
  tightSides: false,
  dealerButton: { l: { x: -28, y: 45 }, r: { x: 208, y: 45 }, u: { x: -15, y: -5 }, d: { x: -48, y: 152 } },
  closesWithSession: true,
  reportsMediaFaults: true,
  jackpotOnceARound: true,
};

/**
 * The rules of the card and domino tables in `src/Class/`; domino qq has another `tightSides`. `FamilyRules` explains
 * each of them.
 */
export const cardRules: FamilyRules = {
  firstGameInfoResets: false,
  tightSides: false,
  dealerButton: { l: { x: -42, y: 144 }, r: { x: 224, y: 144 }, u: { x: -15, y: 5 }, d: { x: -48, y: 152 } },
  closesWithSession: false,
  reportsMediaFaults: false,
  jackpotOnceARound: false,
};

import type { Amount } from '../../../wire/basics';
import type { HoldemActions } from '../../../wire/holdem';
import type { Premiums } from '../../../wire/insurance';
import type { Send } from '../../table/connection';
import type { SeatedTable } from '../../table/SeatedTable';
import type { Hand } from '../hand';
import type { Offer, OfferedPot } from './Offer';
import type { OutGroup } from './premiums';

/** What the insurance needs of its table. */
export type InsuredTable = SeatedTable & { readonly hand: Hand; readonly send: Send<HoldemActions> };

/** What the dialog shows of the insurance, and what the player can do in it. */
export interface InsuranceControls {
  readonly table: InsuredTable;
  /** The offer of this street; undefined when there is none, or it is over. */
  readonly offer: Offer | undefined;
  /** True while the dialog is open. */
  readonly isShown: boolean;
  /** The seconds left to decide; undefined while they are not counted. */
  readonly secondsLeft: number | undefined;
  /** The price and the length of more time, as long as it can be had. */
  readonly extension: { gem: number; sec: number } | undefined;

  /** Opens the dialog, or closes it. */
  show(isShown: boolean): void;
  /** Shows the page of a pot. */
  turnTo(pot: OfferedPot): void;
  /** Sets a premium that the player may buy. `part` tells what it insures: the chosen outs, the lead, or a tie. */
  choose(pot: OfferedPot, part: keyof Premiums, premium: Amount): void;
  /** Insures a group of outs as well, or leaves it out. */
  toggle(pot: OfferedPot, group: OutGroup): void;
  /** Sends the decision: the player buys what he has chosen for the pot, or gives its insurance up. */
  buyInsuranceByPot(pot: OfferedPot, action: 'confirm' | 'cancel'): void;
  /** Buys more time to decide. */
  extend(): void;
}

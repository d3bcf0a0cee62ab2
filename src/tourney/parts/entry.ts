import { getOSType } from '../../app/helpers';
import { make } from '../../app/pages/elements';
import { cap, translate } from '../../app/texts/texts';
import { register, setBullet, unregister } from '../../ctrl/tourneyRequests';
import type { Id } from '../../wire/basics';
import type { TourneyDetails } from '../../wire/tourney';
import { isEliminated, isStage } from '../words/stages';
import { ask } from './ask';
import { bulletChooser } from './bulletChooser';
import { buyIn } from './pieces';

/* The questions before a player enters, leaves, or changes his number of bullets, and the requests that follow. */

const STARTED =
  'This tournament has already started, so you will be seated immediately and you will not be able to unregister.';

/** How a player enters a tournament from a certain place in the client. */
export interface EntryOptions {
  /** The club for which the player takes part, and with whose credit he pays. */
  ucid: Id;
  /** True where a reply that does not say that it worked is a failure. */
  isStrict?: boolean;
  /** The heading, in place of the usual one. */
  heading?: string;
  /**
   * The question where there are no bullets to choose, in place of the usual one. With it, the player isn't warned that
   * the tournament has started.
   */
  question?: string;
}

/**
 * Asks whether the player registers or re-enters, and does so. Resolves with true when it is done, false when it
 * fails, and undefined when the player has not confirmed it.
 */
export async function askToRegister(tourney: TourneyDetails, options: EntryOptions): Promise<boolean | undefined> {
  const { tyid, tbExCode, userExCode } = tourney;
  const isReEntry = isEliminated(tourney);
  const action = isReEntry ? 're-enter' : 'register';
  const isLate = isStage(tourney.stage, 'LateEntry');
  const started = isLate && !options.question ? [STARTED] : [];
  const intro = [...started, 'Please select the number of bullets to start with'];
  const chooser =
    tourney.bullets > 1 ? bulletChooser({ intro, most: Number(tourney.bullets), chipsEach: tourney.chips }) : undefined;
  const question = options.question ?? started[0] ?? 'Do you wish to register for this event?';
  const body = make(
    'div',
    'tn-question',
    chooser?.element ?? make('p', '', translate(question)),
    make(
      'p',
      'price',
      make('span', 'soft', cap('buy-in')),
      // Where the fee depends on the level, only a late re-entry shows its amount.
      buyIn(tourney, isReEntry && isLate ? tourney.level : undefined),
    ),
    tbExCode === userExCode ? '' : make('small', 'soft', translate('buyInCurrencyDisclaimer')),
  );
  if (!(await confirm(options.heading ?? action, action, body))) return undefined;
  const entry = { tyid, bullet: chooser?.count ?? 1, ucid: options.ucid, dv: getOSType() };
  return Boolean(await register(entry, { isReEntry, isStrict: options.isStrict }));
}

/** Asks whether the player gives up his entry, and does so. Resolves like `askToRegister`. */
export async function askToUnregister({ tyid }: TourneyDetails): Promise<boolean | undefined> {
  const body = make('p', '', translate('Do you wish to unregister for this event?'));
  return (await confirm('unregister', 'unregister', body)) ? unregister({ tyid }) : undefined;
}

/**
 * Lets a registered player change the number of bullets (stacks of chips) with which he begins: `balanceBullets` are
 * those that he has not taken. Resolves like `askToRegister`.
 */
export async function askForBullets({
  tyid,
  bullets,
  balanceBullets,
  chips,
}: TourneyDetails): Promise<boolean | undefined> {
  const intro = ['You may update your bullets before the tournament begins'];
  const chooser = bulletChooser({
    intro,
    most: Number(bullets),
    start: Math.max(1, bullets - balanceBullets),
    chipsEach: chips,
  });
  return (await confirm('register', 'edit', chooser.element)) ? setBullet(tyid, chooser.count) : undefined;
}

const confirm = (heading: string, btnRightText: string, body: Node) =>
  ask({ title: heading, btnRightText, body, btnClass: 'twoButtons' });

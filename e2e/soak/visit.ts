import { ClubId } from '../../service/model';
import { graphicsOf } from '../graphics';
import { keepPlaying } from './games';
import { readCredit } from './screen';
import { agrees, type Comparison, compareAll, describe, type Night, pause, type Sitting, until } from './sitting';
import type { Trouble, Troubles } from './troubles';

/** The time that tables get to end a round, or what they are showing: enough for a busy machine. */
const PATIENCE_MS = 20_000;

/** What went wrong in a night, in words, and how much was tried. */
export interface Findings {
  /** The errors of the client and of the service, but for those of a lost line. */
  errors: string[];
  /** Tables that stood still or fell behind. */
  still: string[];
  /** Amounts on the screen that were not those of the service. */
  amounts: string[];
  /** The number of amounts that were compared while the games stood still. */
  compared: number;
  /** The number of times that each trouble came. */
  suffered: Record<string, number>;
}

/** Adds a finding to its list, and prints it the first time. */
export function note(list: string[], finding: string): void {
  if (!list.includes(finding)) console.log(`  ${finding}`);
  list.push(finding);
}

/** A visit to some open tables, with all that is to happen in it. */
export interface Visit {
  sittings: Sitting[];
  /** The number of rounds to play, over all tables together. */
  rounds: number;
  /** The troubles among which chance chooses. */
  troubles: Troubles;
  /** The troubles with which the visit begins, whatever chance says. */
  first: Troubles;
}

/** Plays the open tables through their troubles, compares screen and service, and leaves. Returns the rounds played. */
export async function visit(
  night: Night,
  { sittings, rounds, troubles, first }: Visit,
  found: Findings,
): Promise<number> {
  const { service, page, account, random } = night;
  /** What has happened so far: the troubles by name, and "stop" for each comparison of screen and service. */
  const story: string[] = [];
  const played = () => sittings.reduce((sum, sitting) => sum + sitting.rounds, 0);
  /** True while screen and service are compared: the player makes no move then. */
  let isWatching = false;

  /** Notes what is wrong, with what happened last before it. */
  function report(list: string[], what: string): void {
    const { isTerse, isRepeating } = service.world;
    const manner = `${isTerse ? ', terse' : ''}${isRepeating ? ', repeating' : ''}`;
    note(list, `${what} (after ${story.slice(-4).join(', ')}${manner})`);
  }

  /** Stops the clocks of all games. Returns the function that lets them go on. */
  function holdAll(): () => void {
    const holds = sittings.map(({ clock }) => clock.hold());
    return () => {
      for (const letGo of holds) letGo();
    };
  }

  /** Waits up to a minute until all is well at each table, and reports those where it isn't. */
  async function expectAll(complaint: string, isWell: (sitting: Sitting, slot: number) => boolean): Promise<void> {
    if (await until(() => sittings.every(isWell), 3 * PATIENCE_MS)) return;
    for (const [slot, sitting] of sittings.entries())
      if (!isWell(sitting, slot)) report(found.still, `${sitting.name} ${complaint}`);
  }

  /**
   * Lets a trouble happen, and waits until all tables are back. With `isWaitedFor` the games stand still until then.
   */
  async function suffer([name, trouble]: [string, Trouble], isWaitedFor: boolean): Promise<void> {
    story.push(name);
    found.suffered[name] = (found.suffered[name] ?? 0) + 1;
    const holding = isWaitedFor ? pause(60 * random()).then(holdAll) : undefined;
    await trouble(night);
    // The service needs a moment to notice that the player is gone.
    await pause(100);
    await expectAll('does not come back', (sitting) => sitting.isJoined());
    (await holding)?.();
  }

  function someTrouble(): [string, Trouble] {
    const choices = Object.entries(troubles);
    return choices[Math.floor(random() * choices.length)] as [string, Trouble];
  }

  /**
   * Stops the games wherever they are, and compares. Half of the time a trouble comes then, and the client has to
   * come back to games that stand still.
   */
  async function compare(): Promise<void> {
    isWatching = true;
    const letGo = holdAll();
    story.push('stop');
    if (random() < 0.5) await suffer(someTrouble(), false);
    let comparisons: Comparison[] = [];
    const isSame = async () => {
      comparisons = await compareAll(sittings);
      // The credit is compared as well once all rounds have been played.
      if (played() >= rounds) {
        const drawn = await readCredit(page);
        comparisons.push({ what: 'club credit', drawn, due: service.world.credit(account, ClubId.globalLobby) });
      }
      return comparisons.every(agrees);
    };
    await until(isSame, PATIENCE_MS);
    found.compared += comparisons.filter(({ isProgress }) => !isProgress).length;
    for (const one of comparisons)
      if (!agrees(one)) report(one.isProgress ? found.still : found.amounts, describe(one));
    // Each call tells of the frames since the last one, so this one makes the next begin with new frames.
    await graphicsOf(page);
    const isDrawn = async () => (await graphicsOf(page)).drawCalls.length;
    if (!(await until(isDrawn, PATIENCE_MS))) report(found.still, 'the canvas is drawn no more');
    letGo();
    isWatching = false;
  }

  const leave = keepPlaying(night, sittings, () => isWatching);
  await expectAll('does not open', (sitting) => sitting.isJoined());
  for (const trouble of Object.entries(first)) await suffer(trouble, true);
  for (const goal of [rounds / 2, rounds]) {
    const steps = sittings.map((sitting) => sitting.steps);
    const failures = found.still.length;
    do {
      await suffer(someTrouble(), random() < 0.7);
      const before = played();
      const enough = before + 1 + 10 * random();
      await until(() => played() >= enough, PATIENCE_MS);
      if (played() === before) report(found.still, 'no round ends');
    } while (played() < goal && found.still.length === failures);
    await expectAll('makes no move', (sitting, slot) => sitting.steps > (steps[slot] ?? 0));
    // A random moment, so that the games do not always stop just after a result.
    await pause(300 * random());
    await compare();
  }

  await leave();
  return played();
}

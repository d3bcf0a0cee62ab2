/*
 * Lets a bot act at a ggniu table by answering the events that the table sends. The returned
 * function looks each event up in `hears`, and the handlers keep `nextBid`, `mostBid` and
 * `isBanker` in the closure of one bot. Moves go out after a random delay through `room.hear`, so
 * they reach the table like commands that somebody has sent.
 */
import { sameId } from '../../../src/app/ids';
import type { Handlers } from '../../../src/wire/basics';
import type { GgniuCommand, GgniuEvents } from '../../../src/wire/ggniu';
import { pick } from '../../luck';
import type { Brain } from '../room/temper';

const remarks = {
  bet: ['Feeling lucky', 'This one is mine', 'Easy now, banker', 'Come on, three of a kind!', 'Small one for me'],
  banker: ['The bank is open, step right up', 'Be gentle with me', 'Bring it on'],
  won: ['Thank you, banker!', 'Told you!', 'Yes!', 'Drinks are on me'],
  lost: ['Ouch', 'Not again...', 'Next one', 'Who printed these cards?'],
  answer: ['Good luck!', 'Hi there', 'Ha!', 'We will see'],
};

/** Plays for a bot: it bids a little, bets by its temper, and has something to say about it. */
export const ggniuBrain: Brain = (room, person, temper) => {
  const { uid } = person.account;
  // Waits between `ms` and twice `ms`, so that several bots seldom act at the same moment: 2500
  // gives 2.5 to 5 seconds.
  const later = (ms: number, act: () => void) => room.clock.after(ms + room.random() * ms, act);
  const order = (command: GgniuCommand) => room.hear(person, 'gameControl', [command]);
  let isBanker = false;
  let nextBid = 0;
  /** The most that this bot bids: little more than the least, so that a person can easily get the bank. */
  let mostBid = 0;

  /** Says something, but not each time: `chance` is 0 to 1. */
  function chat(occasion: keyof typeof remarks, chance: number, ms = 1000): void {
    const text = pick(remarks[occasion], room.random);
    if (room.random() < chance) later(ms, () => room.hear(person, 'chatText', [text]));
  }

  function bid(): void {
    const wallet = room.toAmount(person.seat?.wallet ?? 0);
    // `nextBid` is read when the timer fires, so a bid confirmed in the meantime has raised it;
    // one that is now above `mostBid` or the wallet isn't made.
    if (nextBid <= Math.min(mostBid, wallet)) order({ command: 'bidBanker', amount: nextBid });
  }

  const hears: Handlers<GgniuEvents> = {
    bidBankerStart({ minNextBid }) {
      nextBid = minNextBid;
      mostBid = minNextBid * (1 + 0.4 * temper.drive);
      later(2500, bid);
    },
    bidBankerConfirmed({ minNextBid }) {
      nextBid = minNextBid;
    },
    bankerSelected: (banker) => sameId(banker.uid, uid) && chat('banker', 0.7, 2500),
    placeBetStart({ betLimit }) {
      const limits = betLimit.find((each) => sameId(each.uid, uid));
      // The table lists no limits for the banker, who can't bet.
      if (!limits) return;
      const isPoor = limits.normal.maxBet < limits.normal.minBet;
      const betType = isPoor || room.random() < temper.nerve ? 'showhand' : 'normal';
      const { minBet, maxBet } = limits[betType];
      const share = room.random() ** (1 + temper.care) * (0.25 + temper.drive / 2);
      // The bet is a whole multiple of `minBet`, and at least one: with `minBet` 10, `maxBet` 500
      // and a share of 0.125, 62.5 / 10 gives 6, so 60.
      const amount = minBet * Math.max(1, Math.floor((share * maxBet) / minBet));
      later(2000 + room.random() * 4000, () => order({ command: 'placeBet', amount, betType }));
      chat('bet', 0.2, 5000);
    },
    acceptBetStart() {
      if (isBanker) later(1500, () => order({ command: 'acceptBet' }));
    },
    gameInfo({ bankerUid }) {
      isBanker = sameId(bankerUid, uid);
    },
    bankerShouldBuyIn({ min }) {
      const willTopUp = room.random() < 0.8;
      if (isBanker)
        later(2500, () => order({ command: 'topUpBanker', ...(willTopUp ? { amount: min } : { decline: true }) }));
    },
    settle({ result }) {
      const win = result.find((each) => sameId(each.uid, uid))?.win;
      if (win) chat(win > 0 ? 'won' : 'lost', 0.35, 6000);
    },
    // Bots don't answer bots, or one remark could set off an endless chain.
    chatText: (line) => room.world.account(line.uid)?.isBot || chat('answer', 0.3, 1500),
  };

  return (event, args) =>
    (hears[event as keyof GgniuEvents] as ((...values: unknown[]) => void) | undefined)?.(...args);
};

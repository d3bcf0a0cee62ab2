import { sameId } from '../../src/app/ids';
import { asToken } from '../../src/Class/ludo/board';
import type { LudoArena } from '../../src/wire/http/lobby';
import type { LudoEmoji, LudoMessage, LudoRefusal } from '../../src/wire/ludo';
import { addBot } from '../bots';
import { amountOf, type Fields, fieldsOf, idOf, textOf, wholeNumberOf } from '../fields';
import type { Account } from '../model';
import { emojiGem } from '../tables/room/chatter';
import type { World } from '../world';
import { arenas, arenasOf } from './arenas';
import { type Match, openMatch } from './match';
import type { Contestant } from './purse';
import { REFUSALS } from './rules';

/** What the service tells a player of ludo. */
export type Said = LudoMessage | LudoRefusal;

/** The matches of ludo, and what passes between them and their players. */
export interface Desk {
  /** All matches, waiting and running. */
  matches: Set<Match>;
  /** The messages that a player gets when he has connected. */
  welcome(account: Account): Said[];
  /** The message that tells how many players wait in each arena. */
  counts(): Said;
  /** Carries out what a player's client has sent. */
  hear(account: Account, command: Fields): void;
  close(): void;
}

/**
 * Opens the desk, which finds each player a match. `tell` sends him a message; `onCounts` is called when a player waits
 * or no longer does.
 */
export function openDesk(world: World, tell: (account: Account, said: Said) => void, onCounts: () => void): Desk {
  const matches = new Set<Match>();
  const filling = new Set<Match>();
  const idleBots: Account[] = [];
  let botsMade = 0;
  // Numbers of matches begin with the time, since clients remember which ones they have left: after a restart no number
  // comes again for months.
  let lastRid = Math.floor(Date.now() / 100) % 1e8;

  // The bot that has been idle longest, if more than six are idle, or else a new one: so no bot comes back at once. The
  // first 60 names are taken in steps of 7, which mixes their initials.
  const someBot = () => (idleBots.length > 6 && idleBots.shift()) || addBot(world, (7 * botsMade++) % 60);

  /** Opens a match in an arena. Bots may wait there already, but never so many that it begins without a player. */
  function open(arena: LudoArena): Match {
    const match: Match = openMatch(world, arena, ++lastRid, {
      tell: (account, said) => account.isBot || tell(account, said),
      onFull: () => filling.delete(match),
      onEnd() {
        matches.delete(match);
        idleBots.push(...match.game.players.map(({ account }) => account).filter(({ isBot }) => isBot));
      },
    });
    matches.add(match);
    filling.add(match);
    for (let bots = Math.floor(match.game.random() * arena.maxPersons); bots > 0; bots--) match.sitDown(someBot());
    return match;
  }

  /** The match that waits in an arena, opened if there is none. With `account`, this player has no seat in it yet. */
  function waitingIn(arena: LudoArena, account?: Account): Match {
    const isFree = (match: Match) =>
      match.arena === arena && !match.game.players.some((player) => player.account === account);
    return [...filling].find(isFree) ?? open(arena);
  }

  /** Fills a match with bots, one by one, so that somebody else may come first. */
  function fill(match: Match): void {
    match.game.clock.after(1500 + match.game.random() * 2000, () => {
      if (!filling.has(match)) return;
      match.sitDown(someBot());
      onCounts();
      fill(match);
    });
  }

  /**
   * Gives a player a seat in an arena; returns the code of a refusal, or nothing. `idx` is the client's own number for
   * the match.
   */
  function join(account: Account, idx: number, { tid, ucid }: Fields): string | undefined {
    const clubId = account.clubs.find((id) => sameId(id, idOf(ucid)));
    const arena = arenasOf(clubId ?? 0).find(({ id }) => sameId(id, idOf(tid)));
    if (!arena) return REFUSALS.join.hasNoArena;
    // The same request again costs no second buy-in.
    const ownSeat = seatsOf(account).find(({ player }) => player.idx === idx);
    if (ownSeat) tell(account, ownSeat.match.asItStands(ownSeat.player));
    else {
      const match = waitingIn(arena, account);
      if (!match.sitDown(account, idx)) return REFUSALS.join.isTooPoor;
      fill(match);
      onCounts();
    }
    return undefined;
  }

  /** The player's places in all matches that he has not given up. */
  function seatsOf(account: Account): { match: Match; player: Contestant }[] {
    return [...matches].flatMap((match) =>
      match.game.players
        .filter((player) => player.account === account && !player.surrendered)
        .map((player) => ({ match, player })),
    );
  }

  return {
    matches,

    welcome(account) {
      const seats = seatsOf(account);
      const rids = seats.map(({ match }) => match.game.rid);
      return [{ type: 'roundList', rids }, ...seats.map(({ match, player }) => match.asItStands(player))];
    },

    counts() {
      const waiting = arenas.map((arena) => [arena.id, waitingIn(arena).game.players.length]);
      return { type: 'playerCount', tables: Object.fromEntries(waiting) };
    },

    hear(account, command) {
      const cmd = textOf(command.cmd);
      if (cmd === 'join') {
        const idx = amountOf(command.idx) ?? 0;
        const code = join(account, idx, command);
        if (code) tell(account, { type: 'joinRes', idx, code });
      }
      const order = Object.hasOwn(ORDERS, cmd) ? ORDERS[cmd] : undefined;
      if (!order) return;
      const rid = idOf(command.rid) ?? '';
      const seat = seatsOf(account).find(({ match }) => sameId(match.game.rid, rid));
      const code = seat ? order.act(seat.match, seat.player, command) : order.noMatch;
      if (code) tell(account, { type: order.answer, rid, code });
    },

    close() {
      for (const { game } of matches) game.clock.close();
    },
  };
}

/** What a client can ask for in a match. */
interface Order {
  /** The type of the message that tells a refusal. */
  answer: LudoMessage['type'];
  /** The code of the refusal for a player who doesn't play in this match; without it he gets no answer. */
  noMatch?: string;
  /** Carries out the order; returns the code of its refusal, or nothing. */
  act(match: Match, player: Contestant, command: Fields): string | undefined;
}

const ORDERS: Record<string, Order> = {
  roll: { answer: 'rollRes', noMatch: REFUSALS.roll.hasNoMatch, act: ({ turns }, player) => turns.roll(player) },
  // Chooses a token to move. In place of one, `reroll` 1 buys another throw for gems, and 0 passes when none can move.
  select: {
    answer: 'selectRes',
    noMatch: REFUSALS.select.hasNoMatch,
    act: ({ turns }, player, { chess, reroll }) =>
      turns.select(player, reroll === 0 || reroll === 1 ? reroll : asToken(textOf(chess))),
  },
  autoPlay: {
    answer: 'autoPlayRes',
    act({ game, turns }, player, { on }) {
      game.setAutoPlay(player, on === true);
      turns.changed(player);
      return undefined;
    },
  },
  surrender: {
    answer: 'surrenderRes',
    noMatch: REFUSALS.surrender.hasNoMatch,
    act: (match, player) => match.surrender(player),
  },
  // Sets the value of a throw to come, so that a game can be tried out.
  preset: {
    answer: 'rollRes',
    act({ turns }, _, command) {
      const dice = wholeNumberOf(command.dice);
      if (dice && dice <= 6) turns.presets.push(dice);
      return undefined;
    },
  },
  throwEmoji: { answer: 'throwEmojiRes', noMatch: REFUSALS.throwEmoji.hasNoMatch, act: throwEmoji },
};

/**
 * Shows an emoji to the whole match, or throws one at other players for gems. The sender is never read from the
 * message.
 */
function throwEmoji({ game }: Match, player: Contestant, command: Fields): string | undefined {
  const sent = fieldsOf(command.data);
  const idx = wholeNumberOf(sent.idx);
  const { account } = player;
  if (idx === undefined) return REFUSALS.throwEmoji.hasNoEmoji;
  // An emoji that isn't thrown is shown at the photo of `toUid`, who has sent it.
  let data: LudoEmoji = { throw: 0, idx, toUid: account.uid, set: wholeNumberOf(sent.set) ?? 1 };
  if (sent.throw) {
    const aims = game.players.filter((other) => other !== player && (command.all || other.seat === command.toSeatId));
    if (!aims[0]) return REFUSALS.throwEmoji.hasNoAim;
    if (account.gems < emojiGem * aims.length) return REFUSALS.throwEmoji.hasNoGems;
    account.gems -= emojiGem * aims.length;
    data = { throw: 1, idx, toUid: aims[0].account.uid, fromUid: account.uid, all: command.all ? 1 : 0 };
  }
  game.say({ type: 'throwEmojiRes', rid: game.rid, data });
  return undefined;
}

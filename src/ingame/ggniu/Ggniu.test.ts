/*
 * Plays the server and the player against `Ggniu` tables, and checks what is offered, written in
 * the chat, laid over the table and sent. `load` opens a table that knows nothing yet; `sit` goes
 * on from there with the players, a round and the join. A test then speaks for the server with
 * `tell` and for the player with clicks and `enter`, lets time pass with `passSeconds`, and reads
 * the outcome from `shown`, `lines` and `sent`. The check of picture addresses and the order of
 * the scorecard are tested without a table. The list of searches and the counter of table ids live
 * as long as the file.
 */
import { readFileSync } from 'node:fs';
import { beforeAll, expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import {
  expectSameAfterCuts,
  lastSaid,
  notices,
  openTable,
  passSeconds,
  type Said,
  setStage,
} from '../../testing/harness';
import { Ggniu } from './Ggniu';
import { isSafePicture } from './parts';
import { scoreRows } from './scores';

/** The requests to the service that finds pictures. */
const searches: string[] = [];

beforeAll(() => {
  setStage({ getHeadUrl: String });
  Object.assign(BUILD_SETTINGS, { env: 'prod', gifApiUrl: 'https://gifs.test', gifApiKey: 'k' });
  // Addresses that begin with `part/` are answered with the real files from `public`. Any other
  // request counts as a picture search: it is recorded, with its list of ids cut down to `ids`,
  // and answered with one picture.
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.startsWith('part/')) return new Response(readFileSync(`public/${address}`, 'utf8'));
    searches.push(address.replace(/ids=[^&]*/, 'ids'));
    return Response.json({ data: [{ images: { fixed_width_small: { url: 'https://gifs.test/1.gif' } } }] });
  });
});

const state = (newState: string): Said => ['stateChange', { newState }];
/** The event that begins a round, or tells of it again. User 9 is Anastasia. */
const round = (roundId: number, bankerUid = 9): Said => [
  'gameInfo',
  { roundId, bankerUid, bankerCounter: 1, bankerRounds: 5, forcedBet: { minBid: 1000 } },
];
/** The events that let the players bet; `maxBet` and `showhand` are the most that the player can bet in either way. */
const betting = (maxBet = 300, showhand = 1500): Said[] => {
  const limits = { normal: { minBet: 10, maxBet }, showhand: { minBet: 50, maxBet: showhand } };
  // The state comes first and the event with the limits second. A test that wants the event alone
  // drops the state with `slice(1)`.
  return [state('PLACEBET'), ['placeBetStart', { betLimit: [{ uid: '100', ...limits }], countDownSeconds: 20 }]];
};
/**
 * The player's id is a number here and in `result`, but a text in `betting` and in `players`. The
 * table has to take both for the same user.
 */
const ownBet: Said = ['placeBetConfirmed', { uid: 100, playerName: 'Me', amount: 100, betType: 'normal' }];
/**
 * The result of a round. The player's card has seven points ("Niu 7"), so he wins his bet of 100 seven times over from
 * the banker, less a fee of three per cent.
 */
const result = [
  { uid: 100, card: 7, cardType: 'Niu 7', cardRate: 7, win: 700, winAfterFee: 679, bet: 100 },
  { uid: 9, card: 1, cardType: 'Niu 1', cardRate: 1, win: -700, winAfterFee: -700, isBanker: 1 },
];

/**
 * Counted up before use, so no two tables opened here share an id; the first is 401.
 */
let lastTableId = 400;

/**
 * Opens a table of the "2-Suicide Mode", which is `mode` 1. A normal bet can be lost 16 times over there (`betMode`).
 * The server has told nothing yet.
 */
async function load() {
  const tableInfo = { minBet: 10, betMode: 16, forcedBet: '10/1000', mode: 1 };
  const player = await openTable(Ggniu, GameType.ggniu, { tableId: ++lastTableId, tableInfo });
  const root = player.table.panel as HTMLElement;
  // Nothing here takes the panel out of the document again, so several may stand there at once.
  // That is why `find` and `lines` search below `root` and not in the document.
  document.body.append(root);
  const find = (selector: string) => root.querySelector(selector) as HTMLInputElement;
  return {
    ...player,
    find,
    lines: () => [...root.querySelectorAll('.chatslist li')].map(({ textContent }) => textContent),
    /** The text of an element, unless it is hidden. */
    shown: (selector: string) => (find(selector).closest('[hidden]') ? undefined : find(selector).textContent),
    // Submits a form as the Enter key would, and returns what its field holds afterwards: a form
    // may write a corrected amount back.
    enter(form: string, text: string) {
      find(`${form} input`).value = text;
      find(form).dispatchEvent(new Event('submit'));
      return find(`${form} input`).value;
    },
  };
}

/** The list of both players: the banker's bid, and the wallet and bet of the player himself. */
const players = (bid: number, wallet: number, bet?: number): Said => [
  'playerInfo',
  [
    { uid: 9, name: 'Anastasia', wallet: 5000, seated: true, bid },
    { uid: '100', name: 'Me', wallet: String(wallet), seated: true, bet },
  ],
];
const joined: Said = ['joinResult', { code: '00-04-000' }];

/** Sits the player down at a table where Anastasia has the bank for this bid; with a bid of 0 nobody has it. */
async function sit({ bid = 1500, wallet = 2000, before = [] as Said[] } = {}) {
  const player = await load();
  // A bid of 0 makes `bid && 9` the banker's id 0, any other gives 9. What is in `before` is told
  // ahead of the join, so it meets a chat that has not yet welcomed the player.
  player.tell(players(bid, wallet), round(501, bid && 9), ...before, joined);
  // Longer than the 100 ms for which the chat holds its other lines back after the welcome.
  await passSeconds(0.2);
  return player;
}

test('the welcome comes first, and what happened before it follows', async () => {
  const { lines, table } = await sit({ before: betting() });
  // The line about round 501 comes last, though its events were told before the join: `Chat` keeps
  // such lines in `held` until the welcome has been written.
  expect(lines()).toEqual([
    `Welcome to GGNiu Room #${table.tableId} There are 2 players and Anastasia is the current banker. Please be friendly and good luck!`,
    'Min Bet 10 / Min Banker Bid 1000 / Banker 5 Rounds. ',
    expect.stringContaining('2-Suicide Mode: '),
    'Round #501 starts. Place your bets!',
  ]);
});

test('a bid is sent only within its bounds; a player who can’t outbid the others is offered chips', async () => {
  const { tell, enter, sent, shown } = await sit({ bid: 0, wallet: 2000 });
  tell(state('BIDBANKER'), ['bidBankerStart', { minNextBid: 1000, countDownSeconds: 15 }]);
  // The bounds are the least next bid, 1000, and the wallet, 2000. So 5 and an empty field become
  // 1000, and 9000 becomes 2000, but these are only written into the field for the player to see.
  // 1500.7 loses its fraction and goes out at once.
  expect(['5', '', '9000', '1500.7'].map((text) => enter('.place-bid-row', text))).toEqual([
    '1000',
    '1000',
    '2000',
    '1500',
  ]);
  expect(sent('gameControl')).toEqual([{ command: 'bidBanker', amount: 1500 }]);
  // With 2000 chips, a next bid of 2000 can just be made; 2001 is one chip too many, and the offer
  // turns into a top-up.
  const offers = [2000, 2001].map((minNextBid) => {
    tell(['bidBankerConfirmed', { uid: 9, playerName: 'Anastasia', amount: 1900, minNextBid }]);
    return shown('.bet-bid-tab');
  });
  expect(offers).toEqual(['Bid Banker', 'TOP-UP']);
});

test('after a lost line, a player is not warned about a top-up that had arrived', async () => {
  const { table, tell, cut } = await sit({ wallet: 2000 });
  table.takeSeatEx({ command: 'reBuyIn', tableId: table.tableId, buyAmount: 500, uid: 100, token: '' } as never);
  cut();
  // Reads off what has been noticed up to here, so that the check at the end is about later
  // notices.
  notices();
  // The wallet has grown from 2000 to 2500, by the 500 of the top-up. This is the only sign here
  // that it has arrived.
  tell(players(1500, 2500), round(501), joined);
  await passSeconds(3);
  expect(notices()).toEqual([]);
});

test('bidding and betting are offered by their own events, also to the last banker', async () => {
  const { tell, shown } = await sit({ bid: 0 });
  // No change of state is told in this list, so the offers can only come from the events
  // themselves. The player, user 100, is made banker first, and still has to be offered the next
  // auction and, under another banker, a bet.
  const offers = [
    ['bankerSelected', { uid: 100, bid: 1000 }],
    ['bidBankerStart', { minNextBid: 1000, leftSeconds: 9 }],
    round(502),
    ['bankerSelected', { uid: 9, bid: 1200 }],
    ...betting().slice(1),
    ['scratchCard', { card: 7, leftSeconds: 9 }],
  ].map((event) => {
    tell(event as Said);
    return shown('.bet-bid-tab');
  });
  // What is offered when the auction begins, when the betting begins, and when the cards are dealt.
  expect([offers[1], ...offers.slice(-2), shown('.banker-name')]).toEqual([
    'Bid Banker',
    'Place Bet',
    undefined,
    'Anastasi..',
  ]);
});

test('a bet goes out once, can be cancelled, and is offered again when it is refused or void', async () => {
  const { tell, find, sent, shown, lines } = await sit({ before: betting() });
  // The second tap comes before the server has answered the first, and must not send another
  // order. The amount is 300, the `maxBet` of `betting`.
  for (const _ of [1, 2]) find('.max-btn').click();
  expect(sent('gameControl')).toEqual([{ command: 'placeBet', amount: 300, betType: 'normal' }]);
  const offers = [shown('.bet-bid-tab')];
  // One offer is noted before these five events and one after each of them, which makes six. The
  // error brings the bet back, the confirmation turns it into a cancellation, and the banker's
  // leaving makes it void, so that a new one can be placed.
  const events: Said[] = [
    ['gameControlError', {}],
    ownBet,
    // This state changes nothing.
    state('REPEAT'),
    ['playerLeft', { uid: 9 }],
    state('CONSOLIDATE'),
  ];
  for (const event of events) {
    tell(event);
    offers.push(shown('.bet-bid-tab'));
  }
  expect(offers).toEqual([undefined, 'Place Bet', 'Cancel Bet', 'Cancel Bet', 'Place Bet', undefined]);
  expect(lines()).toContain('Banker Anastasia left, all bets are canceled.');
});

test.each<[situation: string, Said[], offered: string]>([
  [
    'the banker has refused the bets',
    [ownBet, ['acceptBetStart', {}], ['rejectBetConfirmed'], ...betting()],
    'Place Bet',
  ],
  ['a settled round is followed by the next one at once', [ownBet, ['settle', { result }], ...betting()], 'Place Bet'],
  [
    'he comes back in the next round',
    [ownBet, ['disconnect'], ['connect'], round(502), state('PLACEBET')],
    'Place Bet',
  ],
  ['his bet got lost', [state('PLACEBET')], 'Place Bet'],
  ['he has lost his seat', [['downgradeToStander', { uid: 100 }]], 'BUY-IN'],
  ['only the next bids are told', [state('RESET'), ['bidBankerConfirmed', { uid: 9, minNextBid: 1200 }]], 'Bid Banker'],
])('a player who has bet is offered what he can do next when %s', async (_, events, offered) => {
  const { find, tell, shown } = await sit({ before: betting() });
  // This tap sends a bet and so takes the offer away. Three of the cases then confirm the bet with
  // `ownBet`; in the other three it is still unconfirmed when the events come.
  find('.max-btn').click();
  tell(...events);
  expect(shown('.bet-bid-tab')).toBe(offered);
});

test.each<[mostShowhand: number, least: string | undefined, chipsNeeded: string | undefined]>([
  [1500, '50', undefined],
  [40, undefined, '50'],
])(
  'a player without the chips for a normal bet bets showhand, or needs more chips: he can afford %i',
  async (mostShowhand, least, chipsNeeded) => {
    // The player can afford 2 for a normal bet, which needs 10, so the sheet turns to "showhand",
    // where the least is 50. With 1500 he can pay that, and sees the button for the least bet.
    // With 40 he can't: the buttons are hidden, and the way to more chips names the 50.
    const { find, shown } = await sit({ before: betting(2, mostShowhand) });
    find('.bet-bid-tab').click();
    expect([shown('.min-btn .min-bet'), shown('.min-bet-amount')]).toEqual([least, chipsNeeded]);
  },
);

test('a bet that is told twice stands once in the chat; one that is placed anew stands there again', async () => {
  const { tell, lines } = await sit({ before: betting() });
  const cancelled: Said = ['cancelBetConfirmed', ownBet[1]];
  // Only a repetition with nothing in between adds no line. After a cancellation, a refusal by the
  // banker or the start of another round, the same event stands for a new bet and is written
  // again.
  const bets = [ownBet, ownBet, cancelled, cancelled, ownBet, ['rejectBetConfirmed'], ownBet, round(502), ownBet].map(
    (event) => {
      tell(event as Said);
      // The player's own lines carry no name and begin with the bubble, so their text starts with
      // the label. A line of somebody else would start with his name.
      return lines().filter((line) => /^(Cancelled )?Bet/.test(line)).length;
    },
  );
  expect(bets).toEqual([1, 1, 2, 2, 3, 3, 4, 4, 5]);
});

test('a countdown calls the last seconds, unless another one takes its place', async () => {
  const { tell, lines, shown } = await sit({ before: betting() });
  // A "result" only starts a countdown, and this one has no time for it.
  tell(['result', {}]);
  // Of the 20 seconds that `placeBetStart` has given, 15 are over.
  await passSeconds(15);
  expect([lines().at(-1), shown('.countdown-second')]).toEqual(['Last call for bets!', '0:05']);
  tell(['acceptBetStart', { leftSeconds: 90 }]);
  // The new countdown has 90 - 10 = 80 seconds left, thus "1:20". The old one had 5 when it was
  // replaced, so it would have run out within these 10.
  await passSeconds(10);
  // If the first countdown had gone on, "No more bets!" would have followed.
  expect([lines().at(-1), shown('.countdown-second')]).toEqual(['Last call for bets!', '1:20']);
});

test('a bettor sees his card, the show-down and the scorecard, once in each round', async () => {
  const { tell, shown, find, lines } = await sit({ before: [...betting(), ownBet] });
  const up = () =>
    ['.scratch-card-content', '.showdown-div-container', '.scorecard'].filter((layer) => !find(layer).hidden);
  const card: Said = ['scratchCard', { card: 7, countDownSeconds: 15 }];
  // The card is told twice, as may happen after a lost line, but is announced once.
  tell(card, card);
  expect([up(), lines().filter((line) => line === 'Scratch your card!').length]).toEqual([
    ['.scratch-card-content'],
    1,
  ]);
  tell(['settle', { result, countDownSeconds: 20 }]);
  // Now 15 of the 20 seconds are left, too many for the scorecard. The amount shown is
  // `winAfterFee`, 679, and not the 700 of `win`.
  await passSeconds(5);
  expect([up(), shown('.showWinLoseAmount')]).toEqual([['.showdown-div-container'], '+679']);
  // After 9 seconds 11 are left, fewer than the 12 at which the scorecard takes the place of the
  // show-down. Card 7 is written with three digits.
  await passSeconds(4);
  expect([up(), find('.my-row .player-card').alt]).toEqual([['.scorecard'], '007']);

  // The scorecard comes when 12 seconds are left. This show-down has only 8, so none follows.
  tell(round(502), ownBet, ['settle', { result, countDownSeconds: 8 }]);
  await passSeconds(2);
  expect(up()).toEqual(['.showdown-div-container']);
  // Nine seconds in all are more than the 8 of this countdown, so the show-down has gone too.
  await passSeconds(7);
  expect(up()).toEqual([]);
});

test('the banker answers the bets, and his refusal of a top-up reaches the server', async () => {
  const refusal = { command: 'topUpBanker', decline: true } as const;
  // Stands for the dialog and answers at once with a refusal, which has to go to the server as it
  // is.
  const dialog = vi.fn(async () => refusal);
  $app.gameTableFunc.bankerBuyIn = dialog;
  const { tell, find, sent, shown } = await sit({ bid: 0 });
  const players = [{ uid: 9, name: 'Anastasia', bet: 70, betType: 'showhand' }];
  const question: Said = ['acceptBetStart', { betInfo: { players } }];
  tell(['bankerSelected', { uid: 100, bid: 1000 }], ...betting(), question);
  // The list has seven letters of a name, and the bet. The points depend only on the number of bets (`betTotals`).
  expect(['.bet-bid-tab', '.players-list', '.points-allocated'].map(shown)).toEqual([undefined, 'Anastas70', '320']);
  find('.acceptBet').click();
  // A banker who is asked again can answer again: his first answer was lost. That ends with "acceptBetConfirmed".
  const canAnswer = [question, ['acceptBetConfirmed'], question].map((event) => {
    // The layer is `inert` once it has been answered. The first question here comes after the tap
    // on "acceptBet" and opens it again; the last one follows the confirmation and must not.
    tell(event as Said);
    return !find('.bet-summary').inert;
  });
  expect(canAnswer).toEqual([true, false, false]);
  // The bounds are rounded inwards, so that a whole amount between them is also within the
  // server's: 109.5 becomes 110 and 999.5 becomes 999.
  tell(['bankerShouldBuyIn', { uid: 100, min: 109.5, max: 999.5, bid: 890, countDownSeconds: 20 }]);
  await passSeconds(0.1);
  expect(dialog).toHaveBeenCalledWith(expect.anything(), expect.objectContaining({ minChips: 110, maxChips: 999 }), 20);
  expect(sent('gameControl')).toEqual([{ command: 'acceptBet' }, refusal]);
});

test.each<[banker: string, since: Said[], isAsked: boolean]>([
  ['has yet to answer', [], true],
  ['has answered', [['acceptBetConfirmed']], false],
  ['has been too slow', [['acceptBetEnd']], false],
])(
  'a page that is told the players last asks only a banker who has yet to answer: this one %s',
  async (_, since, isAsked) => {
    // `load` and not `sit`, since `sit` would tell the players first. Here the question comes
    // before anything is known about them.
    const { tell, find } = await load();
    const bets = [{ uid: 9, name: 'Anastasia', bet: 70, betType: 'normal' }];
    tell(round(501, 100), ['acceptBetStart', { betInfo: { players: bets }, leftSeconds: 9 }], ...since);
    // The question has to outlast this late list if it is still open, and must not be brought back
    // by it when it was answered or its time is over.
    tell(['playerInfo', [{ uid: 100, name: 'Me', wallet: 2000, seated: true, bid: 1500 }]]);
    expect(!find('.bet-summary').hidden).toBe(isAsked);
  },
);

test('a bet that was confirmed while the line was lost has its card, though the players are told after it', async () => {
  const { tell, cut, find } = await sit({ before: betting() });
  cut();
  // The bet was never confirmed to this page, so the card alone doesn't tell that the player has a
  // part in the round. Only the 100 in the list of players does, and then the card has to come up
  // without being told again.
  tell(round(501), ['scratchCard', { card: 7, leftSeconds: 9 }]);
  // A layer on its way out is not hidden yet but has the class `bounceOutDown`, so both are ruled
  // out.
  const isUp = () => find('.scratch-card-content').matches(':not([hidden], .bounceOutDown)');
  expect(isUp()).toBe(false);
  tell(players(1500, 2000, 100));
  await passSeconds(1);
  expect(isUp()).toBe(true);
});

test('a covered card has no digits to be read aloud, not even those of the card before', async () => {
  const { tell, find } = await sit({ before: [...betting(), ownBet] });
  const label = () => find('.scratch_viewport canvas').getAttribute('aria-label');
  tell(['scratchCard', { card: 7, countDownSeconds: 15 }]);
  find('.scratch-card-reveal').click();
  expect(label()).toBe('007');
  // The next card is 123. Its label must be neither the old "007" nor the new digits before they
  // are uncovered; null means that the attribute is absent altogether.
  tell(round(502), ownBet, ['scratchCard', { card: 123, countDownSeconds: 15 }]);
  expect(label()).toBe(null);
});

test('the live score opens when its figures come', async () => {
  const open = vi.fn();
  $app.gameTableFunc.showLiveScore = open;
  const { tell, find, sent } = await sit();
  find('.live-icon').click();
  // The tap only asks for the figures. The first answer opens the score; the second has no tap
  // before it and opens nothing.
  tell(['spectatorInfo', {}], ['spectatorInfo', {}]);
  expect([sent('gameControl'), open.mock.calls.length]).toEqual([[{ command: 'getSpectators' }], 1]);
});

test('chat is text, under the name of its sender; blanks are not sent', async () => {
  const { tell, lines, enter, sent, find } = await sit();
  for (const text of ['  ', 'hi']) enter('.chat-row', text);
  tell(['bankerSelected', { uid: 9, bid: 1 }], ['chatText', { uid: 9, text: '<img src=x>' }]);
  // User 5 is not in the list of players, so he is called "NoName". The picture has no https
  // address in a build for "prod", so `setChat` adds no line for it, and the two texts stay the
  // last lines.
  tell(['chatText', { uid: 5, text: 'Who?' }], ['chatImage', { uid: 9, url: 'http://spy.test/a.gif' }]);
  expect(lines().slice(-2)).toEqual(['Anastasia\u00a0(Banker)<img src=x>', 'NoNameWho?']);
  // The selector looks only into the bubbles, since the senders' photos stand beside them. An
  // image there would mean that the markup in the text had been taken as such, or that the refused
  // picture was loaded.
  expect([find('.talk-bubble img'), sent('chatText')]).toEqual([null, ['hi']]);
});

test('a line that could not be sent stays in its field', async () => {
  const { table, enter, find } = await sit();
  // With the connection closed the line can't go out, and the player should not have to type it
  // again.
  table.connection.close();
  enter('.chat-row', 'hi');
  expect((find('.bottom-bar-chat') as HTMLInputElement).value).toBe('hi');
});

test.each([
  ['https://a.test/1.gif', 'prod', true],
  ['http://a.test/1.gif', 'prod', false],
  ['http://a.test/1.gif', 'loc', true],
  ['/mem/logout.php', 'loc', false],
  ['data:image/gif,https://', 'loc', false],
])('whether a picture at %s is loaded in a build for %s', (address, env, isSafe) => {
  vi.stubGlobal('BUILD_SETTINGS', { ...BUILD_SETTINGS, env });
  expect(isSafePicture(address)).toBe(isSafe);
});

test('the picture search waits for the word, turns pages, and begins each word anew', async () => {
  const { find, sent } = await sit();
  const type = async (text: string, seconds: number) => {
    find('.search-container input').value = text;
    find('.search-container input').dispatchEvent(new Event('input'));
    await passSeconds(seconds);
  };
  find('.bottom-bar-gif').click();
  // The next input comes after 0.3 seconds, too soon for "c" to be searched. The 0.6 seconds after
  // each whole word are long enough.
  await type('c', 0.3);
  await type('c&t', 0.6);
  // A page has 12 pictures, so the next one begins at offset 12. The new word "dog" has to start
  // at 0 again, or its first pictures would be skipped.
  find('.paginationNext').click();
  await passSeconds(0.1);
  await type('dog', 0.6);
  // The list is compared as a whole and is never emptied, so a search in an earlier test would
  // show up here. The first entry comes from opening the search, before a word is typed. The "&"
  // is sent as "%26", or it would end the parameter.
  expect(
    searches.map((address) => address.replace('https://gifs.test/v1/', '').replace('&api_key=k&lang=zh-TW', '')),
  ).toEqual([
    'gifs?ids&limit=20',
    'gifs/search?q=c%26t&limit=12&offset=0',
    'gifs/search?q=c%26t&limit=12&offset=12',
    'gifs/search?q=dog&limit=12&offset=0',
  ]);
  find('.gif-container button').click();
  expect(sent('chatImage')).toEqual(['https://gifs.test/1.gif']);
});

test('two panels share no id; without a key there is no picture button', async () => {
  BUILD_SETTINGS.gifApiKey = '';
  const [{ shown }] = [await sit(), await sit()];
  // Collected from the whole document, where `load` has put both panels. An id that occurs twice
  // makes the set smaller than the list.
  const ids = [...document.querySelectorAll('[id]')].map(({ id }) => id);
  expect([new Set(ids).size, shown('.bottom-bar-gif')]).toEqual([ids.length, undefined]);
});

test('the scorecard has the banker, less his fee, then the player, then the best cards', () => {
  const entry = (uid: number, cardRate: number, card: number, more = {}) => {
    return { uid, cardRate, card, cardType: '', win: 0, winAfterFee: 500, ...more };
  };
  // A fee below 0, as that of user 3, counts as none. Of cards with equal points, the one with the higher number is
  // better: 610 beats 106.
  const entries = [entry(1, 7, 106), entry(2, 7, 610), entry(3, 9, 9, { bankerBidFee: -5 }), entry(100, 1, 1)];
  // The banker is handed in last and comes out first, with 500 - 50 = 450. The player follows him
  // despite the lowest points; the others are sorted by theirs, 9 before 7.
  const rows = scoreRows([...entries, entry(9, 2, 2, { isBanker: 1, bankerBidFee: 50 })], 100);
  expect(rows.map(({ uid, score }) => `${uid}: ${score}`)).toEqual([
    '9: 450',
    '100: 500',
    '3: 500',
    '2: 500',
    '1: 500',
  ]);
});

test('wherever the line is lost, the player is offered the same, and his card is up when it should be', async () => {
  const before = [round(501), players(1500, 2000), joined];
  const events: Said[] = [
    ...betting(),
    ownBet,
    state('CONSOLIDATE'),
    ['acceptBetConfirmed'],
    state('SCRATCH'),
    ['scratchCard', { card: 7, countDownSeconds: 15 }],
    state('SHOWDOWN'),
    ['settle', { result, countDownSeconds: 20 }],
    state('RESET'),
  ];
  const open = async () => {
    const player = await load();
    const isUp = () => player.find('.scratch-card-content').matches(':not([hidden], .bounceOutDown)');
    // Puts the offer and the card into one text, such as "Place Bet false", or "undefined true"
    // when nothing is offered and the card is up.
    return { ...player, picture: () => [`${player.shown('.bet-bid-tab')} ${isUp()}`] };
  };
  await expectSameAfterCuts({
    open,
    before,
    round: events,
    // The phases follow one another.
    inOrder: ['placeBetStart', 'scratchCard', 'settle'],
    // What the server tells after a cut: the round, the players, the join, those past events whose
    // names match the pattern, and the last state. `ownBet` is not told again, so the page learns
    // of the bet only from the 100 in the list of players. `includes` compares by identity, so the
    // events have to hold this very constant.
    rejoin: (happened) => [
      ...before.slice(0, 1),
      players(1500, 2000, happened.includes(ownBet) ? 100 : 0),
      // The player has joined again.
      ['joinResult', { code: '00-04-001' }],
      ...happened.filter(([event]) => /Start$|Card$|settle/.test(event)),
      ...lastSaid(happened, 'stateChange'),
    ],
    atOnce: ({ picture }) => picture(),
  });
});

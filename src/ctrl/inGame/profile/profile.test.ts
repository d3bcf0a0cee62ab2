import { readFileSync } from 'node:fs';
import { beforeEach, expect, it, vi } from 'vitest';
import { $app } from '../../../app/app';
import type { TableWithPlayers } from '../../../app/contracts/table';
import { iniDialogs } from '../../../app/dialogs/dialogs';
import { GameType, gamesOf } from '../../../app/GameType';
import { ajaxJsonp } from '../../../app/requests';
import { createScope } from '../../../app/scope';
import type { VideoClip } from '../../../wire/tableSocket';
import { figuresOf } from './figures';
import { showPlayerProfile } from './playerProfile';
import { sourceOf } from './videoPlayer';

vi.mock('../../../app/requests', () => ({ ajaxJsonp: vi.fn() }));
vi.mock('../../../app/pages/motion', () => ({ animate: async () => {}, showMe2() {}, hideMe2() {} }));

/** A text of another player that would run a script if it were taken for markup. */
const MARKUP = '<img src=x onerror=alert(1)>"';
/** An element of the open dialog; undefined when it is hidden or missing. */
const shown = (selector: string) => {
  const part = document.querySelector<HTMLElement>(`#dlg-other ${selector}`);
  return part && !part.closest('[hidden]') ? part : undefined;
};

/**
 * Opens the profile of a player at a table of ludo, which has no seats to stand up from. The viewer's uid is 1. Returns
 * the table.
 */
async function open(uid: number, changes: Partial<TableWithPlayers> = {}): Promise<TableWithPlayers> {
  const usualTable = {
    gameId: GameType.LudoKing,
    selfUid: 1,
    seated: true,
    emojiGem: 3,
    scope: createScope(),
    sendThrowEmoji: vi.fn(),
  };
  const table = { ...usualTable, ...changes } as TableWithPlayers;
  $app.gameTable = [table];
  await showPlayerProfile(uid, table);
  return table;
}

beforeEach(async () => {
  vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '' });
  vi.stubGlobal('fetch', async (path: string) => new Response(readFileSync(`public/${path}`)));
  // `style` is the colour of the label that the viewer has given the player, and `memo` his remark on it.
  const user = { name: MARKUP, memo: MARKUP, quote: MARKUP, biography: MARKUP, style: 2 };
  vi.mocked(ajaxJsonp).mockResolvedValue({ user } as never);
  Object.assign($app, {
    gameHtmlPath: '',
    velkarmode: true,
    pokerGameIds: gamesOf('Holdem1'),
    GamesEnum: {},
    nickNameList: { 2: '"><img>' },
    setNickNameList: vi.fn(),
    clubInfo: { watch: () => () => {}, getMyClubInfoApi() {} },
  });
  document.body.innerHTML = '<div class="notice-container"></div>';
  await iniDialogs();
});

it.each([
  ['another player', 2, true, ['#throwEmojiBar']],
  ['oneself', 1, true, ['#quickMenuBar', '#qmLeaveroom']],
  ['a player, seen by a spectator', 2, false, []],
])('the profile of %s', async (_, uid, seated, parts) => {
  await open(uid, { seated });
  // With `velkarmode` there are no labels, and nobody here has sent a voice message.
  const all = ['#throwEmojiBar', '#quickMenuBar', '#qmLeaveroom', '#qmStandup', '#playerLabelUL', '#voiceHistoryBtn'];
  expect(all.filter(shown)).toEqual(parts);
});

it('the profile throws things at all players, and closes with its table', async () => {
  const table = await open(2);
  shown('#emojiSendAll')?.click();
  shown('[data-idx="5"]')?.click();
  expect(table.sendThrowEmoji).toHaveBeenCalledExactlyOnceWith(5, 2, true);
  (await open(2)).scope.close();
  await vi.waitFor(() => expect(shown('#playerName')).toBeUndefined());
});

it('a profile that comes late does not change which table the open menu belongs to', async () => {
  await import('../panels');
  await import('../gameMenu');
  Object.assign($app, { getHeadUrl: String, playSound() {} });
  Object.assign($app.gameTableFunc, { isTableFull: () => false, dropTable: vi.fn() });
  const [table, other] = [1, 2].map((tableId) => ({
    ...{ tableId, gameId: GameType.LudoKing, isAOF: 0, selfUid: 1, tableInfo: {}, token: { ucid: 1 } },
    ...{ scope: createScope(), leaveTable: vi.fn(async () => true) },
  })) as unknown as [TableWithPlayers, TableWithPlayers];
  $app.gameTable = [table, other];
  const profile = showPlayerProfile(1, other);
  await $app.gameTableFunc.showGameMenu(table);
  await profile;
  document.querySelector<HTMLElement>('#leftGameMenuSec [data-entry="leaveRoom"]')?.click();
  expect([table, other].map(({ leaveTable }) => vi.mocked(leaveTable).mock.calls.length)).toEqual([1, 0]);
});

it('a second tap on a player does not start the wait for his profile anew', async () => {
  const opening = open(2);
  vi.mocked(ajaxJsonp).mockReturnValue(new Promise(() => {}));
  void showPlayerProfile(2, $app.gameTable[0] as TableWithPlayers);
  await opening;
  expect(shown('#playerName')).toBeDefined();
});

it.each(['#playerName', '#playerLabelUL .label3', '#editNickName'])(
  'what players write stays text: %s',
  async (part) => {
    $app.velkarmode = false;
    await open(2, { seated: false });
    // The diamond marks a name that the viewer has given.
    expect(shown('#playerName')?.textContent).toBe(`♦"><img>\u00a0(${MARKUP})`);
    shown(part)?.click();
    if (part !== '#playerName') await vi.waitFor(() => expect(shown('.jsContent')).toBeDefined());
    expect(document.querySelectorAll('img:not(#profilePlayerImg)')).toHaveLength(0);
  },
);

it.each([
  ['abc', 0],
  ['twelve chars', 1],
])('a nickname has four to twelve characters: "%s" is saved %i times', async (value, saved) => {
  $app.velkarmode = false;
  await open(2);
  shown('#editNickName')?.click();
  Object.assign(await vi.waitUntil(() => shown('#changeNickname')), { value });
  shown('.btn-right')?.click();
  await new Promise((done) => setTimeout(done));
  expect($app.setNickNameList).toHaveBeenCalledTimes(saved);
});

// Poker has `vpip` with one decimal and `pfr` with two. `wtsd` and `wssd` are rounded to one decimal, and then cut to
// whole ones of at most 100. 4 treasures and 3 pic switch have a per cent only in their third line, the claimed hands.
// Domino qq has no statistics.
it.each<[game: keyof typeof GameType, statistics: object, figures: unknown[]]>([
  ['Holdem1', { vpip: 0.4567, pfr: '0.1234', wtsd: 1.5 }, [45.7, 12.34, 100, 0]],
  ['Holdem1', { vpip: 0.4565, wtsd: 0.456, wssd: 0.4596 }, [45.7, 0, 45, 46]],
  ['Masuk8', { claim: 3, rounds: 8 }, [undefined, undefined, 37.5]],
  ['Masuk9', { claim: 3, rounds: 0 }, [undefined, undefined, 0]],
  ['DominoQQ', { vpip: 1 }, []],
])('the per cents in the statistics of %s from %j', (game, statistics, figures) => {
  expect(figuresOf(GameType[game], statistics).map(([, perCent]) => perCent)).toEqual(figures);
});

// The bytes 71, 73 and 70 are the letters "GIF", with which such a picture begins.
it.each<[type: VideoClip['type'], mediaData: VideoClip['mediaData'], source: string | undefined]>([
  ['image/gif', new Uint8Array([71, 73, 70]), 'data:image/gif;base64,R0lG'],
  ['base64', 'data:image/png;base64,AA', 'data:image/png;base64,AA'],
  ['base64', 'https://elsewhere.test/data:image/', undefined],
  ['image/gif', '//elsewhere.test/a.gif', undefined],
  ['text/html' as never, new Uint8Array([1]), undefined],
])(
  'a clip of the type %s with the content %s is shown only if it is a picture or video itself',
  (type, mediaData, source) => {
    expect(sourceOf({ type, mediaData })).toBe(source);
  },
);

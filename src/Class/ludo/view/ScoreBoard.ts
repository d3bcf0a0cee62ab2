import { Container } from 'pixi.js';
import { trimText } from '../../../app/helpers/words';
import { upper } from '../../../app/texts/texts';
import { g } from '../../../ingame/canvas/g';
import { ease, TimeTween } from '../../../ingame/TimeTween';
import type { Amount, Id } from '../../../wire/basics';
import { ARENAS } from '../arenas';
import { COLOURS, ludoLayout } from '../Setting/LudoBoard';
import type { ScoreRow, Scores } from '../scores';
import { TEXTS } from '../texts';
import { box, edged, Photo, picture, pressable, put, wholeAmount, wordButton, words } from './parts';

const SIZE = { width: 994, height: 997 };
/** The corner of the paper in its frame. The places of what stands on the paper count from there. */
const PAPER = { x: 15, y: 10 };
/** The places of the first and the second winner. `foot` is the lower end of the block on which each stands. */
const PODIUM = [
  { metal: 'gold', laurels: '1st', x: 147, foot: 402, height: 130 },
  { metal: 'silver', laurels: '2nd', x: 425, foot: 402, height: 105 },
] as const;
/** The awards for the most kills and the most steps. `icon` is part of the picture's name. */
const AWARDS = [
  { award: 'kills', icon: 'sk', title: TEXTS.serialKiller, colour: 0x115bb7, y: 205 },
  { award: 'steps', icon: 'ww', title: TEXTS.windwalker, colour: 0x541580, y: 325 },
] as const;
/** The middle of the awards, across. */
const AWARD_X = 770;
/** The middles of the columns. `kds` has kills, deaths and steps; `pot` and `fromCaptures` what was won or lost. */
const COLUMNS = { rank: 55, player: 253, kds: 491, pot: 680, fromCaptures: 870 };
/** The lines between the last three columns, counted from the corner of the frame. */
const COLUMN_LINES = [598, 788];
/** The text keys of the columns' headers. A wallet is only for captures: its result is what they brought. */
const HEADERS = {
  rank: TEXTS.rank,
  player: TEXTS.player,
  kds: TEXTS.killsDeathsSteps,
  pot: TEXTS.potResult,
  fromCaptures: TEXTS.walletResult,
};
/** The y of the headers and of the first row, and the distance from one row to the next. */
const ROWS = { header: 438, first: 522, pitch: 110 };
/** The ranks as the pictures are called. */
const RANKS = ['1st', '2nd', '3rd', '4th'];

/** The board that covers a match when it is over, or when the player has given up. It has the button to leave. */
export class ScoreBoard extends Container {
  /** Makes the board of a match. Its `rangeType` is the number of the arena, from 1. */
  constructor(scores: Scores, match: { rid: Id; rangeType: number | undefined }, leave: () => void) {
    super({ label: 'scoreboardGroup' });
    const sheet = put(new Container(), ludoLayout().scoreBoard);
    const paper = new Container({ position: PAPER });
    const button = put(wordButton('footer-long-btn', TEXTS.leaveTable), [SIZE.width / 2, SIZE.height + 130, 1]);
    sheet.addChild(box('scoreboard-frame', SIZE.width, SIZE.height, 50), paper);
    for (const x of COLUMN_LINES) sheet.addChild(g.rectangle(3, 485, 'white', 0.12)).position.set(x, 425);
    sheet.addChild(pressable(button, 'ludo-click', { confirm: leave }));
    this.addChild(g.backdrop(0.8), sheet);

    paper.addChild(picture('scoreboard-top-icon', 52, 52));
    paper.addChild(words(upper(TEXTS.scoreboard), { x: 96, y: 52, size: 54, colour: 0x3e0988, align: 0, room: 520 }));
    const arena = ARENAS[(match.rangeType ?? 0) - 1];
    const right = { x: 948, align: 1, room: 300 };
    if (arena) {
      const style = edged(5, 0x3a1400);
      paper.addChild(words(upper(arena.name), { ...right, y: 45, size: 36, colour: arena.colour, style }));
    }
    paper.addChild(words(`#${match.rid}`, { ...right, y: 88, size: 32, colour: 0x3e0988 }));
    paper.addChild(...podium(scores), ...awards(scores), ...table(scores.rows));
    this.alpha = 0;
    TimeTween.instance.to(this, { alpha: 1 }, 0.3, { ease: ease.out });
  }
}

/** The winners with their photos. Of players who share a place, only their number is shown. */
function podium({ podium, rows }: Scores): Container[] {
  // A player who gives up before the match has ended reads here, in place of the winners, that he has surrendered.
  if (rows.length === 1 && rows[0]?.isSurrender) {
    const flag = put(picture('profile-surrendered'), [482, 210, 1.6]);
    flag.tint = 0x3e0988;
    return [flag, words(upper(TEXTS.surrendered), { x: 482, y: 335, size: 48, colour: 0x3e0988, room: 800 })];
  }
  return PODIUM.flatMap(({ metal, laurels, x, foot, height }, place) => {
    const [first, ...others] = podium?.[place] ?? [];
    if (!first) return [];
    const y = foot - height - 72;
    const photo = new Photo(116, x, y, others.length ? 'profile-multiplayer-photo' : undefined);
    if (!others.length) void photo.update(first.head);
    const name = others.length ? `${others.length + 1} ${upper(TEXTS.players)}` : trimText(first.name, 9);
    return [
      picture(`scoreboard-top-${metal}`, x, foot - height / 2),
      photo,
      picture(`profile-avatar-${laurels}`, x, y),
      picture(`scoreboard-top-${metal}-name`, x, foot - height + 18),
      words(name || '-', { x, y: foot - height + 18, size: 28, room: 200 }),
    ];
  });
}

function awards({ awards }: Scores): Container[] {
  if (!awards) return [];
  const text = { x: AWARD_X - 70, align: 0, room: 225 };
  return AWARDS.flatMap(({ award, icon, title, colour, y }) => [
    picture('scoreboard-top-special-bar', AWARD_X, y),
    picture(`scoreboard-top-special-${icon}`, AWARD_X - 120, y),
    words(upper(title), { ...text, y: y - 17, size: 26, colour }),
    words(trimText(awards[award], 9), { ...text, y: y + 18, size: 28, colour: 0xb75200 }),
  ]);
}

/** The table of all scores. It has four lines, of which some may be empty. */
function table(rows: ScoreRow[]): Container[] {
  const headers = Object.entries(HEADERS).map(([column, key]) => {
    const x = COLUMNS[column as keyof typeof COLUMNS];
    return words(upper(key), { x, y: ROWS.header, size: 26, room: column === 'rank' ? 96 : 176 });
  });
  const note = words(upper(TEXTS.abbreviations), { x: 942, y: 937, size: 22, colour: 0xcccccc, align: 1, room: 920 });
  const lines = RANKS.map((_, row) => new Container({ y: ROWS.first + row * ROWS.pitch, children: line(rows[row]) }));
  return [...headers, ...lines, note];
}

/** The parts of a line of the table; without a player, an empty one. */
function line(row: ScoreRow | undefined): Container[] {
  const cell = { size: 30, room: 176 };
  const plates = [
    picture(`scoreboard-bot-${RANKS[(row?.rank ?? 0) - 1] ?? 'none'}`, COLUMNS.rank),
    picture(`scoreboard-bot-${row?.seat ? COLOURS[row.seat].name : 'gray'}`, COLUMNS.player),
  ];
  if (!row) {
    const { player, kds, pot, fromCaptures } = COLUMNS;
    return [...plates, ...[player, kds, pot, fromCaptures].map((x) => words('-', { ...cell, x, colour: 0xaaaaaa }))];
  }
  const photo = new Photo(66, 154, 0);
  void photo.update(row.head);
  const money = (amount: Amount, x: number) => {
    const colour = amount > 0 ? 0x00c509 : amount < 0 ? 0xff4a4a : 0xaaaaaa;
    return words((amount > 0 ? '+' : '') + wholeAmount(amount), { ...cell, x, size: 34, colour });
  };
  return [
    ...plates,
    photo,
    words(trimText(row.name, 8), { x: 196, size: 30, align: 0, room: row.isSurrender ? 146 : 190, style: edged(4) }),
    ...(row.isSurrender ? [put(picture('profile-surrendered'), [368, 0, 0.5])] : []),
    words([row.kills, row.deaths, row.steps].join('/'), { ...cell, x: COLUMNS.kds }),
    money(row.pot, COLUMNS.pot),
    money(row.fromCaptures, COLUMNS.fromCaptures),
  ];
}

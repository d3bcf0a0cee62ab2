import { make } from '../../app/pages/elements';
import { inOwnCurrency } from '../../app/texts/currencies';
import { format_date, getOrdinal, setDateByLang } from '../../app/texts/dates';
import { checkNumCommas, wholeTimes } from '../../app/texts/numbers';
import { cap, fillPlain, nameIn, translate, upper } from '../../app/texts/texts';
import { isForeign } from '../../lobby/parts/amounts';
import type { Id, Numeric } from '../../wire/basics';
import type { EventDetail, TourneyDetails } from '../../wire/tourney';
import { ask } from '../parts/ask';
import { bulletIcons, button, buyIn, type Content, chips, eventRoute, marked, pill, table } from '../parts/pieces';
import { getTypeName, monthOf, timeOf } from '../words/format';
import { blindColumns, rulesOf } from '../words/sentences';
import { isOver } from '../words/standings';

/*
 * The panels of an event that are only read. Where a panel takes `hasLinks`, it is true when other events can be opened
 * from there.
 */

/** Rows of a heading and its content; a row without content is left out. */
export function factList(facts: [heading: string, ...content: Content[]][]): HTMLElement {
  const filled = facts.filter(([, ...content]) => content.some(Boolean));
  return make(
    'dl',
    'tn-facts',
    ...filled.flatMap(([key, ...content]) => [
      // As a title, "DC", which is a lost connection, would become "Dc".
      make('dt', '', translate(key, key === 'DC Protection' ? undefined : 'capitalize')),
      make('dd', '', ...content),
    ]),
  );
}

/** A button that opens another event. Nothing reads `isCompleted`, which goes into the address. */
function link(tyid: Id, isCompleted: boolean): HTMLElement {
  return Object.assign(make('a', 'btn btn-quiet btn-sm', upper('open')), { href: eventRoute(tyid, isCompleted) });
}

/** The rules of an event, and what it costs. With `hasLinks`, its target tournament can be opened from there. */
export function generalInfo(tourney: TourneyDetails, hasLinks: boolean): Content[] {
  const { targetTourneyID: targetId, targetTourneyName, chips: chipsPerBullet } = tourney;
  const bullets = Number(tourney.bullets);
  const isPrizeDrawn = getTypeName(tourney.type) === 'spng';
  const rules = rulesOf(tourney);
  const rule = (key: keyof typeof rules): [string, string] => [key, rules[key]];
  const hasTarget = Number(tourney.isSatellite) === 1 && Number(targetId) !== 0 && targetTourneyName;
  const perBullet = make(
    'span',
    'badge',
    marked('<i class="icon-chip"></i>(+chip+) per <i class="icon-bullet2"></i>', {
      chip: checkNumCommas(chipsPerBullet),
    }),
  );
  const stack =
    bullets > 1 ? [checkNumCommas(chipsPerBullet * bullets), ' ', perBullet] : [checkNumCommas(chipsPerBullet)];
  const redeemed = fillPlain(translate('To redeem by start of level (+qty+)'), { qty: tourney.redeemAllBullets });
  const targetRow = () => [
    make('span', 'target', targetTourneyName),
    make(
      'span',
      'pills',
      pill(`#${targetId}`),
      pill(upper(getTypeName(tourney.targetTourneyType) === 'sng' ? 'sng' : 'mtt')),
    ),
    hasLinks ? link(targetId, isOver(tourney)) : '',
  ];
  return [
    factList([
      rule('game type'),
      ['target tournament', ...(hasTarget ? targetRow() : [])],
      [
        'buy-in',
        buyIn(tourney),
        tourney.isLvTax > 0 ? button('btn btn-quiet btn-sm', () => showFees(tourney), upper('view')) : '',
      ],
      rule('table type'),
      rule('min/max players'),
      rule('re-entries'),
      rule('break time'),
      ['starting chips', ...(isPrizeDrawn ? [] : stack)],
      rule('late registration'),
      rule('unregistration'),
      ['max bullets', ...(bullets > 1 ? [bulletIcons(bullets, bullets), `\n${redeemed}`] : [])],
      rule('DC Protection'),
      rule('time chips'),
    ]),
  ];
}

function showFees({ lvBuyIn, lvTax }: TourneyDetails): void {
  const heading = (key: string) => `${cap(key)}\n(${translate('Buy-In')}/${cap('tax')})`;
  const price = (entry: Numeric | undefined, fee: Numeric | undefined) =>
    chips(`${checkNumCommas(entry)} + ${checkNumCommas(fee)}`);
  const rows = lvTax.reg.map((fee, lvl, all) => [
    !lvl
      ? cap('pre start')
      : lvl === all.length - 1
        ? fillPlain(translate('Level (+lvl+) and up'), { lvl })
        : `${cap('level')} ${lvl}`,
    price(lvBuyIn.reg[lvl], fee),
    lvl ? price(lvBuyIn.reEntry[lvl], lvTax.reEntry[lvl]) : cap('not applicable'),
  ]);
  const body = make(
    'div',
    '',
    make('p', '', translate('Buy-In and Fees will be based on Tournament level at point of entry')),
    table('taxInfo', ['', heading('register tournament'), heading('re-entry')], rows),
    make(
      'small',
      'soft',
      translate(
        'The Company will not be held responsible for any discrepancy in Fees due to misuse or network related issues',
      ),
    ),
  );
  void ask({ title: 'tournament buy-in fee', body });
}

/** The prizes by place, and the number of paid places or, for a satellite, its rules for seats. */
export function prizes({ tourney, prize, prizePool }: EventDetail): Content[] {
  const target = tourney.targetTourneyName;
  const emptyNote = (key: string) => make('p', 'none', cap(key));
  const payout = (prize ?? []).map(([place, amount, kind]) => {
    const localText = isForeign(tourney)
      ? `${tourney.userExCode} ≈ ${checkNumCommas(inOwnCurrency(amount, tourney))}`
      : '';
    const money = make('span', '', chips(checkNumCommas(amount)), ' ', make('span', 'local', localText));
    // "t" marks a seat in the target tournament.
    return [getOrdinal(Number(place)), kind === 't' ? marked('1 (+icon+) (+target+) Seat', { target }) : money];
  });
  const ranges = (prizePool ?? []).map(({ range, num }) => [range, String(num)]);
  const pool = ranges.length
    ? table('ends', [cap('entrants'), cap('place paid')], ranges)
    : emptyNote('no prize pool yet');
  return [
    make('h3', '', upper('payout')),
    payout.length ? table('ends', [cap('rank'), cap('prize')], payout) : emptyNote('no prizes yet'),
    make('h3', '', upper('prize pool')),
    ...(tourney.isSatellite > 0 ? seatRules(tourney).map((rule) => make('p', '', rule)) : [pool]),
  ];
}

/**
 * Tells in sentences how many seats in the target tournament can be won in a satellite. Each is worth `satTicketAmt`,
 * and the guaranteed ones together `gtdPrizeAmt`.
 */
function seatRules({ gtdPrizeAmt, satTicketAmt, targetTourneyName: target }: TourneyDetails): Content[] {
  const ticket = Number(satTicketAmt) > 0 ? wholeTimes(Number(gtdPrizeAmt), Number(satTicketAmt)) : '-';
  const values = { ticket, target, amount: checkNumCommas(satTicketAmt) };
  const keys =
    Number(gtdPrizeAmt) > 0
      ? [
          '(+ticket+) (+icon+) <span class="bold">(+target+)</span> Seat(s) Guaranteed',
          'One additional seat for every <i class="icon-chip3"></i>(+amount+) paid',
        ]
      : ['1 (+icon+) <span class="bold">(+target+)</span> Seat(s) for every <i class="icon-chip3"></i>(+amount+) paid'];
  return [
    ...keys.map((key) => marked(key, values)),
    translate(
      'Players who win a seat at the target tournament from this satellite will be automatically registered, and will not be allowed to unregister',
    ),
    translate('Monetary value of the seat will be split between players tied for the same placing'),
  ];
}

/** The table of blinds. With `isNarrow`, as in a side panel, its headings are short. */
export function blinds({ tourney, blind }: EventDetail, isNarrow: boolean): Content[] {
  const columns = blindColumns(tourney.gameID);
  const headings = [['level', 'lv'], ...columns, ['level duration', 'lv duration']] as const;
  const duration = `${tourney.levelDuration} ${translate(tourney.levelDuration > 1 ? 'mins' : 'min')}`;
  const rows = (blind ?? []).map((level, n) => [
    String(n + 1),
    ...columns.map(([, , amount]) => amount(level)),
    duration,
  ]);
  return [
    table(
      '',
      headings.map(([long, brief]) => (isNarrow ? upper(brief) : cap(long))),
      rows,
    ),
  ];
}

/** The satellites of an event. With `hasLinks`, they can be opened from there. */
export function satellites(tourney: TourneyDetails, hasLinks: boolean): Content[] {
  const rows = (tourney.satellites ?? []).map((satellite) => {
    const time = timeOf(satellite.time);
    return [
      `${cap(monthOf(time))} ${setDateByLang(new Date(time).getDate())}, ${format_date(time, 'HH:mm')}`,
      make('span', '', nameIn(satellite.name), ' ', pill(upper(getTypeName(satellite.type)))),
      buyIn(satellite),
      hasLinks ? link(satellite.tyid, true) : '',
    ];
  });
  return [table('', [cap('date & time'), translate('Satellite'), translate('Buy-In'), ''], rows)];
}

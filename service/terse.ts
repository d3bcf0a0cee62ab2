/**
 * The fields that a terse server leaves out of an event or a reply, or writes in another way. A terse server says no
 * more than it has to. A name means all fields of this name, also in lists and records within.
 */
export interface Spared {
  /** Fields that are always left out. */
  optional?: string[];
  /** Fields that are left out when they are 0, false or empty. */
  whenNone?: string[];
  /** Fields that always come as null. */
  asNull?: string[];
  /** Fields whose numbers come as text, and flags as "1" and "0". */
  asText?: string[];
}

/** What a terse server spares, by the name of the event or reply; "*" holds for all. */
export type Terse<Events = Record<string, unknown>> = { [Name in keyof Events | '*']?: Spared };

/* Fields whose numbers come as text. Long lists are put together from short ones, which take fewer lines. */

const IDS = ['uid', 'targetUid', 'roundId', 'rid', 'uidList'];
const SEATS = ['seatId', 'assignedSeatId', 'stoodUpSeatId', 'buttonSeat', 'fromSeatId', 'winnerSeatIds'];
const CHIPS = ['amt', 'amount', 'wallet', 'currentWallet', 'updatedWallet', 'bankerAmount', 'refundAmount', 'stake'];
const POTS = ['pot', 'totalPot', 'totalPool', 'poolAmount', 'win', 'winFinal', 'winAfterFee', 'bankerWinFinal'];
const LIMITS = ['lastBet', 'callIncrement', 'minRaise', 'max', 'minBet', 'maxBet', 'countDownSeconds', 'extendSeconds'];

/** What is spared at each table with a socket: many numbers come as texts, and nobody wears anything from the store. */
const everywhere: Terse = {
  '*': { asText: [...IDS, ...SEATS, ...CHIPS, ...POTS, ...LIMITS], optional: ['headFrm', 'nameFrm', 'allinAni'] },
  gameInfo: { optional: ['serverTime'] },
  buyInRes: { whenNone: ['code'] },
  emoji: { asText: ['set', 'idx'] },
  throwEmojiRes: { whenNone: ['code'] },
  spectatorUpdate: { whenNone: ['delete', 'players', 'histories', 'spectators'] },
  gameControlError: { optional: ['command'], whenNone: ['code', 'msg'] },
  updateWaitingPlayers: { whenNone: ['waitingPlayers'] },
  levelUp: { asText: ['level', 'nextLevelTime', 'smallAmount', 'bigAmount'] },
  breakStart: { asText: ['endTime'] },
  extendPollPlayer: { optional: ['seatId'] },
  insufficientChipList: { asText: ['balanceBullets'] },
  getBulletRangeRes: { asText: ['balanceBullets'] },
  redeemBulletsRes: { asText: ['code'] },
  bulletUsed: { asText: ['redeemBullets'], whenNone: ['forcedRedeem'] },
};

/** What is spared of a tournament, in lists and on its page. */
const TOURNEY: Spared = {
  asText: [
    ...['type', 'gameID', 'stage', 'joinStatus', 'leftTime', 'lateEntryLeftTime', 'isLvTax', 'isSatellite'],
    ...['liveVideo', 'entries', 'players', 'maxPlayers', 'minEntry', 'bullets', 'balanceBullets'],
    ...['balanceEntryTimes', 'reEntryTimes', 'chips', 'balanceChips', 'prize', 'level', 'levelDuration'],
    ...['seatsPerTable', 'ftSeat', 'isTimeChips', 'breakMode', 'isDCProtect', 'dcCoverage', 'redeemAllBullets'],
    ...['lateEntryLevel', 'tbExRate', 'userExRate', 'iOS', 'android', 'other', 'winloss', 'ticket'],
  ],
  whenNone: ['prizePool', 'satellites'],
  asNull: ['name', 'userExCode'],
};

/** What is spared of a table, in lists and in its own record. */
const TABLE: Spared = {
  asText: [
    ...['id', 'gameID', 'isAoF', 'userClubID', 'mode', 'sitPersons', 'maxPersons', 'remainTime', 'countDown'],
    ...['isJoker', 'is82', 'isInsurance', 'isCSD', 'isVIP', 'checkGPS', 'liveVideo', 'isAutoTopUp', 'isAutoWithdraw'],
    ...['capLimit', 'minBalanceChips', 'autoWithdrawLimit', 'minBankerBalanceChips', 'minBet', 'betMode'],
    ...['mainMode', 'mainStake', 'subMode', 'subStake', 'position'],
  ],
  optional: ['clubName'],
  asNull: ['name'],
};

/** What is spared in the message that leads a player to his seat in a tournament. */
export const terseMove: Spared = {
  asText: [
    'tid',
    'to',
    'from',
    'uid',
    'ucid',
    'gameId',
    'type',
    'mode',
    'seatsPerTable',
    'waitStakeSec',
    'chips',
    'isReEntry',
  ],
  whenNone: ['liveVideo', 'gtdPrizeAmt', 'isReEntry'],
};

const replies: Terse = {
  '*': { asText: ['errCode'] },
  'getMyClubs.php': {
    optional: ['name'],
    whenNone: ['permission', 'pop'],
    asNull: ['logo'],
    asText: ['id', 'nnn', 'ttt', 'credit', 'gem', 'jTix', 'lTix', 'onlinePlayers', 'permission'],
  },
  ...Object.fromEntries(
    ['store/getPreferences.php', 'getPreferences.php'].map((name) => [
      name,
      {
        whenNone: ['settings', 'raiseBtn'],
        asText: [
          'autoConfirm',
          'showCurrency',
          'theme',
          'isAutoRebuy',
          'addChips',
          'chipsLeft',
          'pid',
          // The quick bets are named by the numbers of their buttons.
          '1',
          '2',
          '3',
          '4',
        ],
      },
    ]),
  ),
  ...Object.fromEntries(['getTablesByGID.php', 'getTableInfo.php'].map((name) => [name, TABLE])),
  'getQJoinList.php': { asText: ['buyIn', 'tbExRate', 'userExRate', 'tolTable', 'tolPlayer'], asNull: ['userExCode'] },
  'setName.php': { optional: ['name', 'quote', 'bio'] },
  'getSelfClub.php': { asText: ['playerQty', 'applyQty'], optional: ['name'], asNull: ['logo'] },
  'getSelfClubApply.php': { optional: ['player'] },
  'getInboxNews.php': { asNull: ['postCont'] },
  'roundsFlow.php': { asText: ['seatId', 'amount', 'wallet', 'playerWallet', 'finalWallet'], asNull: ['buttonSeat'] },
  'login.php': { whenNone: ['nickNames', 'returnTables', 'addGem'], asText: ['userID', 'addGem'] },
  'getToken.php': { whenNone: ['isResit'], asText: ['uid', 'liveVideo', 'waitSec', 'reconnect', 'maxTables'] },
  'getRangeChips.php': {
    whenNone: ['buyInTaxRate', 'leaveAmount', 'isAutoWithdraw', 'autoWithdrawAmount', 'isRandomSeat'],
    asText: ['buyInTaxRate', 'minChips', 'maxChips', 'balance', 'units', 'leaveAmount'],
  },
  ...Object.fromEntries(
    ['getTourneyByGID', 'getClubTables', 'tourney/getCompleteItems', 'tourney/getTourneyDetail']
      .concat('tourney/getCompleteOne', 'tourney/getPrizeList')
      .map((name) => [`${name}.php`, TOURNEY]),
  ),
  'getWithDrawRangeChips.php': {
    whenNone: ['isAutoWithdraw', 'autoWithdrawAmount'],
    asText: ['maxChips', 'minReserveCredit', 'balance', 'units'],
  },
  '/tambola/getTambolaTables.php': {
    whenNone: ['name', 'isSelfJoined', 'nextPlayerAmount', 'nextPotAmount', 'nextTicketAmount'],
    asText: ['id', 'rangeType', 'price', 'leftTime', 'nextPlayerAmount', 'nextPotAmount', 'isSelfJoined'],
  },
  'tambola/getLiveInfo.php': {
    whenNone: ['prizes', 'ranks', 'tickets', 'bet', 'times', 'lastBalls', 'buyType'],
    asText: [
      ...['tid', 'rid', 'uid', 'ticketID', 'balls', 'price', 'oneBallTime', 'leftTime', 'time', 'num', 'balanceBall'],
      ...['prizeAmount', 'potAmount', 'ticketAmount', 'amount', 'chips', 'times', 'ball', 'leftNum', 'card'],
      ...['TopLine', 'Corners', 'MiddleLine', 'Early5', 'BottomLine', 'FullHouse'],
    ],
  },
  'tambola/buyTickets.php': { whenNone: ['items'], asText: ['rid'] },
  'tambola/extraBet.php': { whenNone: ['winAmount'], asText: ['ball', 'winAmount'] },
};

/** The values of a table's event, as a terse server sends them. `game` has what the table's game spares. */
export function tersely(game: Terse | undefined, event: string, args: unknown[]): unknown[] {
  return args.map((said) => spare([everywhere, game ?? {}], event, said));
}

export const terseReply = (endpoint: string, reply: unknown) => spare([replies], endpoint, reply);

/** What is left of an event or a reply with this name, after the rules for it and those for "*". */
export function spare(terses: Terse[], name: string, said: unknown): unknown {
  const rules = terses.flatMap((terse) => [terse['*'], terse[name]]);
  const isListed = (kind: keyof Spared, field: string) => rules.some((rule) => rule?.[kind]?.includes(field));

  /** What is left of the value of a field. */
  function spared(value: unknown, field: string): unknown {
    if (Array.isArray(value)) return value.map((each) => spared(each, field));
    if (typeof value === 'boolean' && isListed('asText', field)) return value ? '1' : '0';
    if (typeof value === 'number') return isListed('asText', field) ? String(value) : value;
    if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
    const fields = Object.entries(value).flatMap(([field, content]) => {
      if (isListed('asNull', field)) return [[field, null]];
      const isNone = !content || (typeof content === 'object' && !Object.keys(content).length);
      return isListed('optional', field) || (isNone && isListed('whenNone', field))
        ? []
        : [[field, spared(content, field)]];
    });
    return Object.fromEntries(fields);
  }

  return spared(said, '');
}

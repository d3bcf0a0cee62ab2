import { $app } from '../../app/app';
import { GameType, USUAL_FORM } from '../../app/GameType';
import { translate, type Values } from '../../app/texts/texts';
import type { Id } from '../../wire/basics';
import type { GgniuGameInfo } from '../../wire/ggniu';
import type { ClubTableItem } from '../../wire/http/lobby';
import { bankerOf, type Players } from './players';

/** The messages that the table writes into the chat, between the players' lines. */
const MESSAGES = {
  enterGame: 'Welcome to GGNiu Room #{tableId} ',
  feeRate: 'Min Bet {minBet} / Min Banker Bid {minBid} / Banker {bankerRounds} Rounds. ',
  bidBankerStart: 'Banker seat is now open for bidding',
  bankerSelected: '{bankerName} is now banker! Place your bets!',
  betLast5Second: 'Last call for bets!',
  bet0Second: 'No more bets!',
  consolidate: 'Banker is consolidating bets!',
  acceptBetConfirmed: 'Banker has accepted all bets. Scratchcard has been distributed!',
  rejectBetConfirmed: 'Banker has been removed for rejecting the bets',
  acceptBetEnd: 'Banker did not accept bets and was removed for next banker',
  scratch: 'Scratch your card!',
  last5Showdown: 'Showdown in 5 seconds!',
  newGame: 'Round #{roundId} starts. Place your bets!',
  bankerLeft: 'Banker {name} left, all bets are canceled.',
  bankerBuyin:
    'Banker {name} is required to maintain min. balance of {minBid} , please be patient while the Banker is topping up ({seconds} seconds).',
  forBanker1:
    'Banker is required to maintain Banker Credits {minBid} every round. Your Player Credits is the amount available for top-up.',
  forBanker2: "If you stand/leave halfway as Banker, accepted bets will still be bound by the round's results.",
  bankerRemoved: 'Banker {name} is removed for not topping up to min. balance of {minBid}',
};

export type MessageKey = keyof typeof MESSAGES;

/**
 * The text of a message, with `values` in its places in braces, whatever their letter case. A place without a value
 * stays as it is.
 */
export function messageText(key: MessageKey, values: Values = {}): string {
  const byName = new Map(Object.entries(values).map(([name, value]) => [name.toLowerCase(), value]));
  return translate(MESSAGES[key]).replace(/\{(\w+)\}/g, (place, name) =>
    String(byName.get(name.toLowerCase()) ?? place),
  );
}

interface WelcomeFacts {
  tableId: Id;
  tableInfo: Partial<ClubTableItem>;
  gameInfo?: GgniuGameInfo | undefined;
  players: Players;
}

/** The first lines of the chat: who is here, what it costs, and how it is played. */
export function welcomeLines({ tableId, tableInfo, gameInfo, players }: WelcomeFacts): string[] {
  const count = players.filter(({ wallet }) => wallet).length;
  const banker = bankerOf(players);
  const playersText =
    count > 1
      ? translate('There are 5 players').replace('5', String(count))
      : translate(count ? 'There is 1 player' : 'There are no players');
  const bankerText = banker
    ? `${banker.name ?? 'NoName'} ${translate('is the current banker.')}`
    : translate('no banker currently.');
  // `forcedBet` has the least bet and the least bid for the bank, "10/1000", or one amount for both.
  const [first = '', minBid = first] = String(tableInfo.forcedBet ?? '').split('/');
  return [
    `${messageText('enterGame', { tableId })}${playersText} and ${bankerText} ${translate('Please be friendly and good luck!')}`,
    messageText('feeRate', { minBet: tableInfo.minBet ?? '', minBid, bankerRounds: gameInfo?.bankerRounds ?? 0 }),
    $app.GamesEnum[GameType.ggniu]?.[USUAL_FORM]?.modeDetails?.[tableInfo.mode ?? 0] ?? '',
  ].filter(Boolean);
}

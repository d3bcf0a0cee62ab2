import type { Scope } from '../../app/scope';
import type { Values } from '../../app/texts/texts';
import type { Amount, Id } from '../../wire/basics';
import type { BetRanges, CountDown, GgniuCommand, GgniuEvents, GgniuGameInfo, GgniuState } from '../../wire/ggniu';
import type { GameTable } from '../table/GameTable';
import type { MessageKey } from './narration';
import type { PlayerRow, Players } from './players';

/** The table as its panel and its events know it. */
export interface GgniuTable extends GameTable {
  gameInfo?: GgniuGameInfo | undefined;
  players: Players;
  readonly own: PlayerRow | undefined;
  minNextBid: Amount;
  betLimit?: Partial<BetRanges> | undefined;
  bankerSelected?: { uid: Id } | undefined;
  /** True while the server's answer to the player's last choice is on its way. */
  isWaiting: boolean;
  round: Scope;
  /**
   * Shows what the player gets to see as soon as a list of players tells that it is for him. It is dropped with its
   * phase.
   */
  unseen: (() => unknown) | undefined;

  setStatus(state: GgniuState): void;
  /** Runs `show` now, and again with each list of players until it returns true: it was for this player. */
  whenKnown(show: () => unknown): unknown;
  meetPlayers(): unknown;
  updatePlayers(entries: readonly PlayerRow[]): void;
  setMessage(key: MessageKey, values?: Values): void;
  setCountDown(time: CountDown, marks?: Record<number, () => void>): void;
  order(command: GgniuCommand): boolean;
  orderAndWait(command: GgniuCommand): void;
  buyChips(): Promise<void>;
  topUpBanker(demand: GgniuEvents['bankerShouldBuyIn'][0]): Promise<void>;
  /** Sends a line to the chat; false when nobody will read it. */
  say(event: 'chatText' | 'chatImage', content: string): boolean;
  showLiveScore(): void;
  gotSpectators(): void;
  sync(): void;
}

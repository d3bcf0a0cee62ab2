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
  /** The least amount that the next bid for the bank must have. */
  minNextBid: Amount;
  betLimit?: Partial<BetRanges> | undefined;
  bankerSelected?: { uid: Id } | undefined;
  /** True while the server's answer to the player's last choice is on its way. */
  isWaiting: boolean;
  /** The scope that ends with the round. */
  round: Scope;
  /**
   * Shows what the player gets to see as soon as a list of players tells that it is for him. It is dropped with its
   * phase.
   */
  unseen: (() => unknown) | undefined;

  setStatus(state: GgniuState): void;
  /** Runs `show` now, and again with each list of players until it returns true: it was for this player. */
  whenKnown(show: () => unknown): unknown;
  /** Runs what waits in `unseen` again, with a new list of players. */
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
  /** Opens the live score if the player waits for its figures, which have come. */
  gotSpectators(): void;
  /** Forgets the round, and has the server tell it again. */
  sync(): void;
}

import type { Scope } from '../../app/scope';
import type { Values } from '../../app/texts/texts';
import type { BetRanges, CountDown, GgniuCommand, GgniuEvents, GgniuGameInfo, GgniuState } from '../../wire/ggniu';
import type { GameTable } from '../table/GameTable';
import type { Situation } from './choices';
import type { MessageKey } from './narration';
import type { PlayerRow } from './players';

/** What the panel and the event handlers need of a ggniu table. */
export interface GgniuTable extends GameTable, Situation {
  gameInfo?: GgniuGameInfo | undefined;
  /** What is known of the player himself. */
  readonly own: PlayerRow | undefined;
  betLimit?: Partial<BetRanges> | undefined;
  /** The scope that ends with the round. */
  round: Scope;
  /** The `show` of `whenKnown` that waits for the next list of players; undefined when none does. */
  unseen: (() => boolean) | undefined;

  setStatus(state: GgniuState): void;
  /**
   * Runs `show`, which returns true when it has shown the player what is for him, such as a card to scratch. While it
   * returns false, each list of players runs it again: the list may tell that he has a bet, or the bank.
   */
  whenKnown(show: () => boolean): void;
  /** Runs `unseen` again, since there is a new list of players. */
  meetPlayers(): void;
  /** Takes over what the server tells of some players. What an entry does not tell stays as it was. */
  updatePlayers(entries: readonly PlayerRow[]): void;
  /** Writes a message of the table into the chat. */
  setMessage(key: MessageKey, values?: Values): void;
  /** `marks` has what to do when so many seconds are left. */
  setCountDown(time: CountDown, marks?: Record<number, () => void>): void;
  /** Sends a command to the game; false when it could not be sent. */
  order(command: GgniuCommand): boolean;
  /** Sends a command. Until the server has answered, the player is offered nothing else. */
  orderAndWait(command: GgniuCommand): void;
  /** Lets the player buy in, or buy more chips. */
  buyChips(): Promise<void>;
  /** Asks the banker to add chips of his own to the bank, or to give it up. */
  topUpBanker(demand: GgniuEvents['bankerShouldBuyIn'][0]): Promise<void>;
  /**
   * Sends a text, or the address of a picture, to the chat; false when the player has no seat, or it could not be sent.
   */
  say(event: 'chatText' | 'chatImage', content: string): boolean;
  /** Opens the live score, as soon as the server has sent its figures. */
  showLiveScore(): void;
  /** Opens the live score if the player waits for its figures, which have come with "spectatorInfo". */
  gotSpectators(): void;
}

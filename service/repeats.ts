import type { World } from './world';

/**
 * Matches the names of events that never come twice: what somebody has said or paid for, and the answers to it. Clients
 * would take a second one for something new.
 */
const SINGLE = /^(chat|emoji|throwEmoji|receive|extend|autoRebuy|autoTopUp|topUp|buyInRes|withdrawRes)/;

/** True for an event that a repeating server says twice in a row: how the game stands, and what has happened in it. */
export const isRepeated = ({ isRepeating }: World, event: string) => Boolean(isRepeating) && !SINGLE.test(event);

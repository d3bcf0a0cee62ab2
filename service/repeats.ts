import type { World } from './world';

/**
 * Matches the names of events that never come twice, such as messages and purchases of chips. Clients would take a
 * second one for something new.
 */
const SINGLE = /^(chat|emoji|throwEmoji|receive|extend|autoRebuy|autoTopUp|topUp|buyInRes|withdrawRes)/;

/** Whether the service says this event twice in a row. It does so only while it is a repeating one. */
export const isRepeated = ({ isRepeating }: World, event: string) => Boolean(isRepeating) && !SINGLE.test(event);

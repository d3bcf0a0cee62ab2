import type { World } from './world';

/** What somebody has said or paid for, and what he is told about it: a second one would be news. */
const SINGLE = /^(chat|emoji|throwEmoji|receive|extend|autoRebuy|autoTopUp|topUp|buyInRes|withdrawRes)/;

/** A server that repeats itself says twice in a row how the game stands, and what has happened in it. */
export const isRepeated = ({ isRepeating }: World, event: string) => Boolean(isRepeating) && !SINGLE.test(event);

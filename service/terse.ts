/** What a sparing server may leave unsaid in one event. A field is meant wherever it stands, also in lists and records. */
export interface Spared {
  /** Never there. */
  optional?: string[];
  /** Not there when 0, false or empty. */
  whenNone?: string[];
  /** Numbers that come as text. */
  asText?: string[];
}

/** By event; "*" holds for all of them. */
export type Terse<Events = Record<string, unknown>> = { [Name in keyof Events | '*']?: Spared };

/** What holds for every game: ids come either way, and nobody has to own anything from the store. */
const everywhere: Terse = {
  '*': { asText: ['uid', 'targetUid', 'roundId', 'rid'], optional: ['headFrm', 'nameFrm', 'allinAni'] },
  gameInfo: { optional: ['serverTime'] },
  buyInRes: { asText: ['amt'] },
  topUp: { asText: ['amt'] },
  updateWaitingPlayers: { whenNone: ['waitingPlayers'] },
};

/** The arguments of an event, as a server says them that promises no more than it has to. */
export function tersely(game: Terse | undefined, event: string, args: unknown[]): unknown[] {
  const rules = [everywhere, game ?? {}].flatMap((terse) => [terse['*'], terse[event]]);
  const is = (kind: keyof Spared, field: string) => rules.some((rule) => rule?.[kind]?.includes(field));

  function spare(value: unknown): unknown {
    if (Array.isArray(value)) return value.map(spare);
    if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return value;
    const fields = Object.entries(value).flatMap(([field, content]) => {
      const isNone = !content || (Array.isArray(content) && !content.length);
      if (is('optional', field) || (isNone && is('whenNone', field))) return [];
      return [[field, typeof content === 'number' && is('asText', field) ? String(content) : spare(content)]];
    });
    return Object.fromEntries(fields);
  }

  return args.map(spare);
}

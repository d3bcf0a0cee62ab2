import type { Page } from 'playwright-core';

/** The bytes that each kind of object takes. */
export type Census = Map<string, number>;

/** A snapshot of the memory, as the browser writes it. Each object is a row of numbers in `nodes`. */
interface Snapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[]] } };
  nodes: number[];
  strings: string[];
}

/**
 * The kinds of memory that are not counted, since they grow without a leak: the browser's own, such as compiled code,
 * and the room of lists, which doubles when they are full. The objects in the lists are counted.
 */
const NOT_COUNTED = ['array', 'code', 'object shape', 'hidden', 'synthetic'];
/** The browser's record of replies, which it keeps only while somebody measures. */
const RECORD_OF_REPLIES = 'blink::NetworkResourcesData';

/** Adds up the memory of all objects that the page keeps, with its elements and listeners. */
export async function takeCensus(page: Page): Promise<Census> {
  const devtools = await page.context().newCDPSession(page);
  let text = '';
  devtools.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => {
    text += chunk;
  });
  await devtools.send('HeapProfiler.takeHeapSnapshot');
  await devtools.detach();

  const { snapshot, nodes, strings } = JSON.parse(text) as Snapshot;
  const { node_fields: fields, node_types: types } = snapshot.meta;
  const census: Census = new Map();
  for (let node = 0; node < nodes.length; node += fields.length) {
    const read = (field: string) => nodes[node + fields.indexOf(field)] ?? 0;
    const type = types[0][read('type')] ?? '';
    const name = strings[read('name')] ?? '';
    if (NOT_COUNTED.includes(type) || name.startsWith(RECORD_OF_REPLIES)) continue;
    const kind = type === 'object' || type === 'native' ? `${type} ${name.slice(0, 40)}` : type;
    census.set(kind, (census.get(kind) ?? 0) + read('self_size'));
  }
  return census;
}

/** How much each kind of object has grown between two counts, in kB, the largest growth first. */
export function growth(early: Census, late: Census): [kind: string, kB: number][] {
  return [...new Set([...early.keys(), ...late.keys()])]
    .map((kind): [string, number] => [kind, ((late.get(kind) ?? 0) - (early.get(kind) ?? 0)) / 1000])
    .sort((a, b) => b[1] - a[1]);
}

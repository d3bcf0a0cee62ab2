import type { Page } from 'playwright-core';

/** The bytes that each kind of object takes. */
export type Census = Map<string, number>;

/** A snapshot of the memory, as the browser writes it. Each object is a row of numbers in `nodes`. */
interface Snapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[]] } };
  nodes: number[];
  strings: string[];
}

/** The browser's own kinds of memory, such as compiled code. They are not counted: they grow without a leak. */
const BROWSERS_OWN = ['code', 'object shape', 'hidden', 'synthetic'];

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
    if (BROWSERS_OWN.includes(type)) continue;
    const kind = type === 'object' || type === 'native' ? `${type} ${strings[read('name')]?.slice(0, 40)}` : type;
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

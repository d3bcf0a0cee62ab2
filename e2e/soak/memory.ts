import type { Page } from 'playwright-core';

/** Bytes by kind of thing. */
export type Census = Map<string, number>;

interface Snapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[]] } };
  nodes: number[];
  strings: string[];
}

/** Kinds of memory that belong to no thing of the page: the browser goes on learning the code by heart for hours. */
const LEARNT = ['code', 'object shape', 'hidden', 'synthetic'];

/** Counts all that the page holds on to, its elements and listeners too. */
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
    if (LEARNT.includes(type)) continue;
    const kind = type === 'object' || type === 'native' ? `${type} ${strings[read('name')]?.slice(0, 40)}` : type;
    census.set(kind, (census.get(kind) ?? 0) + read('self_size'));
  }
  return census;
}

/** What has grown between two counts, in kB, the largest first. */
export function growth(early: Census, late: Census): [kind: string, kB: number][] {
  return [...new Set([...early.keys(), ...late.keys()])]
    .map((kind): [string, number] => [kind, ((late.get(kind) ?? 0) - (early.get(kind) ?? 0)) / 1000])
    .sort((a, b) => b[1] - a[1]);
}

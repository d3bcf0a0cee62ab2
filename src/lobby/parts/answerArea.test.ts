/*
 * Checks `answerArea` with requests that stay open until a test settles them, so each test picks
 * the order of the replies. It then compares the text left in the area.
 */
import { expect, test, vi } from 'vitest';
import { answerArea } from './answerArea';

/**
 * Opens an area whose answers come when the test calls `answer`. Without a text the request has failed, and the text
 * "broken" can't be drawn.
 */
function openArea() {
  const area = document.createElement('div');
  // Keyed by question: asking the same one again replaces its resolver, so `answer` settles the
  // latest request.
  const pending: Record<string, (answer?: string) => void> = {};
  const request = (question: string) => new Promise<string | undefined>((resolve) => (pending[question] = resolve));
  const { ask } = answerArea(area, request, (answer) => {
    if (answer === 'broken') throw new Error('Not to be drawn');
    return [new Text(answer)];
  });
  const answer = async (question: string, text?: string) => {
    pending[question]?.(text);
    // A timer runs after the pending promise callbacks, so `ask` has redrawn the area before the
    // test goes on.
    await new Promise((done) => setTimeout(done));
  };
  return { area, ask, answer };
}

test('the answer to an earlier question does not replace that to the last one', async () => {
  const { area, ask, answer } = openArea();
  void ask('hold’em');
  void ask('omaha');
  await answer('omaha', 'winners of omaha');
  // By now the question is "omaha", so this late reply is dropped before drawing.
  await answer('hold’em', 'winners of hold’em');
  expect(area.textContent).toBe('winners of omaha');
});

test('after a failure the player can ask again, and an answer that is there survives a failed refresh', async () => {
  const { area, ask, answer } = openArea();
  void ask('omaha');
  await answer('omaha');
  area.querySelector('button')?.click();
  await answer('omaha', 'winners');
  void ask('omaha');
  // The reply is undefined, so `reply ?? answer` keeps "winners".
  await answer('omaha');
  expect(area.textContent).toBe('winners');
});

test('an answer that can’t be drawn is forgotten, and the next one shows', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { area, ask, answer } = openArea();
  void ask('omaha');
  await answer('omaha', 'broken');
  area.querySelector('button')!.click();
  await answer('omaha', 'winners');
  expect(area.textContent).toBe('winners');
});

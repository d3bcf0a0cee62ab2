/*
 * Checks that a card asked to look cracked shows its whole face while the cracked atlas is
 * missing, and redraws itself once that atlas is there. The mocked loader stays pending until
 * `arrive` is called, so both states can be looked at in turn.
 */
import { Texture } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { CardView, cardAtlas } from './CardView';

vi.stubGlobal('BUILD_SETTINGS', {});

/** The files that have been loaded; `arrive` completes the one that is on its way. */
const files = vi.hoisted(() => ({ resources: {} as Record<string, object>, arrive: () => {} }));
vi.mock('../canvas/resources', () => ({
  resources: files.resources,
  texture: (name: string, atlas: string) =>
    files.resources[atlas] ? new Texture({ label: `${name} of ${atlas}` }) : Texture.EMPTY,
  load: () => {},
  loadOne: (path: string) =>
    new Promise<void>((resolve) => {
      files.arrive = () => {
        files.resources[path] = {};
        resolve();
      };
    }),
}));

test('a card that cracks is drawn whole until the pictures of cracked cards have been loaded', async () => {
  Object.assign($app, { cardAlias: { 1: 'ace' } });
  // Only the atlas of whole cards is present, so `restyle` has to fall back to it and start
  // `loadOne`.
  files.resources[cardAtlas(GameType.Holdem1)] = {};
  const card = new CardView(GameType.Holdem1);
  card.show({ alias: 1 } as never, true);
  expect(card.picture.label).toBe(`ace of ${cardAtlas(GameType.Holdem1)}`);
  files.arrive();
  await vi.waitFor(() => expect(card.picture.label).toContain('crack'));
});

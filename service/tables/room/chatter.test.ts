import { expect, test } from 'vitest';
import { GameType } from '../../../src/app/GameType';
import { openTrial } from '../trial';
import { statisticsOf } from './statistics';

/** Lets Ann and Ben sit at a hold'em table: a VIP table, which also has live photos, where `isVIP` is 1. */
function twoAt(isVIP: 0 | 1) {
  const trial = openTrial(({ item, gameId }) => gameId === GameType.Holdem1 && item.isVIP === isVIP);
  const [ann, ben] = [trial.enter('ann'), trial.enter('ben')];
  ann.sit(0);
  ben.sit(1);
  return { ...trial, ann, ben };
}

test('a throw costs a gem for each player who is hit, and without gems nothing flies', () => {
  const { ann, ben } = twoAt(0);
  ann.account.gems = 1;
  for (const idx of [3, 4]) ann.send('throwEmoji', { idx, toUid: [ben.account.uid, 'nobody'] });
  // -13 says that there are too few gems.
  expect([ann.account.gems, ben.last('throwEmojiRes').data.idx, ann.last('throwEmojiRes').code]).toEqual([0, 3, -13]);
});

test.each([0, 1] as const)('requests for video clips and live photos are passed on at VIP tables only: %i', (isVIP) => {
  const { ann, ben, enter } = twoAt(isVIP);
  ann.account.livePhoto = { file: 'ann.jpg', jpeg: Buffer.of() };
  ann.send('requestPlayerVideo', { uid: ben.account.uid });
  ann.send('updateLiveProPic', {}, 'ann.jpg');
  // A live photo that belongs to another player is not passed on.
  ben.send('updateLiveProPic', {}, 'ann.jpg');
  const heard = [ben.last('receiveVideoRequest'), ben.last('receiveLiveProPic'), enter('cy').last('receiveLiveProPic')];
  expect(heard).toEqual(isVIP ? [{ uid: ann.account.uid }, { seatId: 0 }, { seatId: 0 }] : Array(3).fill(undefined));
});

test('a video clip is passed on whole or not at all', () => {
  const { ann, ben } = twoAt(1);
  const send = (mediaData: string) =>
    ann.send('sendRequestedVideo', { uid: ben.account.uid }, { type: 'base64', mediaData });
  send('x'.repeat(5_000_001));
  expect(ben.last('displayVideoRequested')).toBeUndefined();
  send('x'.repeat(5_000_000));
  expect(ben.last('displayVideoRequested')).toEqual({ uid: ann.account.uid });
});

test('the statistics count what was played', () => {
  const { ann, ben, room } = twoAt(0);
  room.clock.skip(() => ann.last('pollPlayer') !== undefined);
  const [first, second] = ann.last('pollPlayer').seatId === 0 ? [ann, ben] : [ben, ann];
  first.act('allIn');
  second.act('fold');
  room.clock.skip(() => statisticsOf(ann.account, GameType.Holdem1).rounds > 0);
  // `vpip` is the share of hands in which a player has paid before the flop without having to, and `pfr` of those in
  // which he has raised there. `wtsd` is how often he went on to the show-down when he had seen the flop.
  expect(statisticsOf(first.account, GameType.Holdem1)).toMatchObject({ rounds: 1, vpip: 1, wtsd: 0 });
  expect(statisticsOf(second.account, GameType.Holdem1)).toMatchObject({ rounds: 1, vpip: 0, pfr: 0 });
  expect(statisticsOf(first.account, GameType.Holdem3).rounds).toBe(0);
});

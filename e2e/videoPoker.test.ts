import { expect, test } from 'vitest';
import { ClubId } from '../service/model';
import { readCards } from '../service/tables/room/cards';
import { GameType } from '../src/app/GameType';
import { machineLayout } from '../src/ingame/rng/layout';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, openFirstStake, service, touch } from './client';
import { at, phone } from './phone';

const { buttons, cards } = machineLayout;

test('a player deals, draws, doubles and collects', async () => {
  const page = await enter(browser, address, 'vera', LOBBY_NOTICES, phone);
  const room = await openFirstStake(page, GameType.videoPoker);
  const credit = () => service.world.credit(service.world.accountNamed('vera')!, ClubId.globalLobby);
  const before = credit();

  // The machine holds the two pairs by itself, so the last card takes the place of the king.
  room.stacked = readCards('8S 8H 4C 4D KS 8D');
  await touch(page, at(buttons.dealX, buttons.y), () => credit() < before);
  // The pack is shuffled again for the double-up, where each of the aces beats the two.
  room.stacked = readCards('2S AH AC AD AS');
  const isDoubled = () => !room.stacked.length;
  // The place belongs to the button DRAW, and after it to DOUBLE.
  await touch(page, at((buttons.dealX + buttons.doubleX) / 2, buttons.y), isDoubled);
  // Every other tap chooses a card, and the rest press COLLECT, to the right of its middle: DEAL doesn't reach there.
  let taps = 0;
  const cardThenCollect = () =>
    taps++ % 2 ? at(buttons.secondDealX + 60, buttons.y) : at(cards.x + cards.step, cards.y);
  await touch(page, cardThenCollect, () => credit() > before);
  // A full house pays six times the bet of 1, and is doubled.
  expect(credit()).toBe(before - 1 + 12);
  await page.close();
});

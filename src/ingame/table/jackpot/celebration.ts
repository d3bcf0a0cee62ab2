import { Container } from 'pixi.js';
import { translate } from '../../../app/texts/texts';
import { flyCoin } from '../../Class/UIComponent/flyCoin';
import { g } from '../../canvas/g';
import { CENTER, type SeatView } from '../SeatView';
import type { Steps } from '../scenes';
import { CoinFountain } from './CoinFountain';
import type { JackpotLogo } from './JackpotLogo';
import { GOLD, makeRow } from './parts';

/**
 * The seconds for which the logo shines, for which coins leave it for the winner, and for which his prize stays at
 * his seat after the last coin has started; and those between two coins.
 */
const SECONDS = { logo: 3, coins: 1.5, prize: 3, nextCoin: 0.02 };

/** Makes the logo shine, with a fountain of coins on `layer`, which lies over the table. */
export async function celebrateAtLogo(steps: Steps, layer: Container, logo: JackpotLogo): Promise<void> {
  logo.showWin(true);
  layer.addChild(steps.show(new CoinFountain(SECONDS.logo, logo.scale.x / 2))).position.copyFrom(logo);
  await steps.wait(SECONDS.logo);
  logo.showWin(false);
}

/** Shows the prize at the winner's seat, and lets coins fly there from the logo. */
export async function celebrateAtSeat(
  steps: Steps,
  layer: Container,
  logo: JackpotLogo,
  seat: SeatView,
  amount: string,
): Promise<void> {
  const group = layer.addChild(steps.show(g.group('jackpotWinGroup')));
  group.position.copyFrom(seat.onTable(CENTER));
  group.scale.copyFrom(seat.frmSeat.scale);
  group.addChild(new CoinFountain(SECONDS.coins, 0.3), makePrizeBox(amount));

  /** The speed of the slowest coins, in units of `layer` a second. */
  const speed = 1000 * group.scale.x;
  let sent = 0;
  await steps.run(SECONDS.coins, (p) => {
    for (; sent * SECONDS.nextCoin < p * SECONDS.coins; sent++) {
      // A coin may have been due before this frame: it starts so many seconds ahead on its way.
      const ahead = p * SECONDS.coins - sent * SECONDS.nextCoin;
      flyCoin(layer, logo.getGlobalPosition(), group.getGlobalPosition(), speed, ahead);
    }
  });
  await steps.wait(SECONDS.prize);
  group.destroy({ children: true });
}

function makePrizeBox(amount: string): Container {
  const frame = g.rectangle(212, 84, 0x1a1405, 1, 10).stroke({ color: GOLD, width: 3 });
  frame.position.set(-106, -42);
  const title = makeRow([g.text(translate('jackpot', 'upper'), 26, GOLD)], -19, 196);
  const prize = makeRow([g.text(`+${amount}`, 34, GOLD, { fontWeight: '700' })], 15, 196);
  return new Container({ y: 100, children: [frame, title, prize] });
}

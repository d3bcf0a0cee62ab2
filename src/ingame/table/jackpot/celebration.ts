import { Container } from 'pixi.js';
import { translate } from '../../../app/texts/texts';
import { flyCoin } from '../../Class/UIComponent/flyCoin';
import { g } from '../../canvas/g';
import { CENTER, type SeatView } from '../SeatView';
import type { Steps } from '../scenes';
import { CoinFountain } from './CoinFountain';
import type { JackpotLogo } from './JackpotLogo';
import { GOLD, row } from './parts';

/** Seconds: the logo shines, coins leave it for the winner, one after the other, and he keeps his label. */
const TIME = { logo: 3, coins: 1.5, coin: 0.02, label: 3 };

/** `layer` lies over the table, and has its units. */
export async function celebrateAtLogo(steps: Steps, layer: Container, logo: JackpotLogo): Promise<void> {
  logo.showWin(true);
  layer.addChild(steps.show(new CoinFountain(TIME.logo, logo.scale.x / 2))).position.copyFrom(logo);
  await steps.wait(TIME.logo);
  logo.showWin(false);
}

/** The prize stands at the winner's seat, and coins fly there from the logo. */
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
  group.addChild(new CoinFountain(TIME.coins, 0.3), label(amount));

  let sent = 0;
  await steps.run(TIME.coins, (p) => {
    for (; sent * TIME.coin < p * TIME.coins; sent++) {
      const ahead = p * TIME.coins - sent * TIME.coin;
      flyCoin(layer, logo.getGlobalPosition(), group.getGlobalPosition(), 1000 * group.scale.x, ahead);
    }
  });
  await steps.wait(TIME.label);
  group.destroy({ children: true });
}

function label(amount: string): Container {
  const frame = g.rectangle(212, 84, 0x1a1405, 1, 10).stroke({ color: GOLD, width: 3 });
  frame.position.set(-106, -42);
  const title = row([g.text(translate('jackpot', 'upper'), 26, GOLD)], -19, 196);
  const prize = row([g.text(`+${amount}`, 34, GOLD, { fontWeight: '700' })], 15, 196);
  return new Container({ y: 100, children: [frame, title, prize] });
}

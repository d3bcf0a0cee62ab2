import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { checkNumCommas } from '../../../app/texts/numbers';
import { translate } from '../../../app/texts/texts';
import type { GameId } from '../../../wire/basics';
import { g } from '../../canvas/g';
import { jackpotLayout } from './layout';
import { GOLD } from './parts';

const LINE_HEIGHT = 46;
const PADDING = 36;

/**
 * The list of the hands that win the jackpot. Beside each stands how many times it pays what its player has paid to
 * take part. A tap anywhere closes the list.
 */
export class PayoutBox extends Container {
  private box: Container | undefined;

  constructor(private readonly gameId: GameId) {
    super({ label: 'frmJackpotPayout', visible: false, eventMode: 'static' });
    this.addChild(g.backdrop(0.3));
    this.on('pointerdown', () => {
      this.visible = false;
    });
  }

  /** Shows the list. If it could not be fetched, it is asked for again the next time. */
  async show(): Promise<void> {
    if (!this.box) {
      const items = await $app.gameTableFunc.fetchJackpotPayout(this.gameId);
      if (!items || this.destroyed) return;
      this.box ??= this.addChild(makeBox(items));
    }
    this.visible = true;
  }
}

function makeBox(items: { name: string; odds: number }[]): Container {
  const title = g.text(translate('jackpot payout', 'upper'), 36, GOLD, { fontWeight: '700' });
  const rows = items.map(({ name, odds }) => ({
    rank: g.text(translate($app.getHandRankText(name), 'upper'), 30),
    times: g.text(`${checkNumCommas(odds)}x`, 30, GOLD),
  }));
  const inner = Math.max(title.width, ...rows.map(({ rank, times }) => rank.width + 50 + times.width));
  const width = inner + 2 * PADDING;
  const box = g.group();
  box.addChild(g.panel('misc-9sp-bg.png', width, 110 + LINE_HEIGHT * rows.length), title);
  title.position.set((width - title.width) / 2, 24);
  for (const [line, { rank, times }] of rows.entries()) {
    rank.position.set(PADDING, 88 + LINE_HEIGHT * line);
    times.position.set(width - PADDING - times.width, rank.y);
    box.addChild(rank, times);
  }
  const { logo, payoutBox } = jackpotLayout();
  box.scale.set(payoutBox.scale);
  box.position.set(Math.min(logo.x - box.width / 2, $app.canvasWidth - box.width - 20), payoutBox.y);
  return box;
}

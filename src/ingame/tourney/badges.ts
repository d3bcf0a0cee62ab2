import { Container } from 'pixi.js';
import type { Seat } from '../../app/contracts/table';
import type { HoldemEvents } from '../../wire/holdem';
import { g } from '../canvas/g';
import type { SeatedTable } from '../table/SeatedTable';

/** In a tournament with bullets and time chips, a badge shows each of them in turn for this time. */
const TURNS_MS = 3000;
const FRAME_SIZE = { width: 120, height: 50 };

/** What a badge counts: the stacks of chips that a player may still take (bullets), or the chips that buy him time. */
type Stock = keyof Pick<Seat, 'balanceBullets' | 'balanceTimeChips'>;

/** Puts a badge at each photo, with the number of bullets or time chips that the player has left. */
export function makeBadges(table: SeatedTable): void {
  const badges = table.users.map((view) => ({ view, badge: view.frmPhoto.addChild(new Badge()) }));
  /** True in a tournament that has time chips. */
  let isTimeChips = false;
  /** True while the badges show time chips, if there are both. */
  let isTimeChipsTurn = true;

  table.scope.every(TURNS_MS, () => {
    isTimeChipsTurn = !isTimeChipsTurn;
  });
  table.connection.listen<HoldemEvents>({
    gameInfo(info) {
      isTimeChips ||= Number(info.isTimeChips) > 0;
    },
    extendPollPlayerRes({ seatId, balanceTimeChips }) {
      if (balanceTimeChips !== undefined) table.seats.update(seatId, { balanceTimeChips: Number(balanceTimeChips) });
    },
  });

  // A badge can change with every frame: seats move around the table, players come and go, and buttons cover photos.
  table.scope.onFrame(() => {
    const stock =
      isTimeChips && (isTimeChipsTurn || !table.isBullet) ? 'balanceTimeChips' : table.isBullet && 'balanceBullets';
    for (const { view, badge } of badges) {
      const seat = table.seats.list[view.seatId];
      // The mark of a player who sits out stands where his badge would be.
      const count = stock && !seat?.isSitOut ? seat?.[stock] : undefined;
      badge.visible = count !== undefined && !(view.seatId === table.selfSeatId && table.isSelfTurn);
      badge.position.copyFrom(view.seatPosition.bulletPos);
      if (stock && count !== undefined) badge.set(stock, count);
    }
  });
}

/** A small frame with an icon and a number. */
class Badge extends Container {
  private readonly count = g.amount('', 36);
  private readonly icons = {
    balanceBullets: g.sprite('misc-bulleticon.png'),
    balanceTimeChips: g.text('T', 36, '#fac73d', { fontWeight: 'bold' }),
  };
  private shown = '';

  constructor() {
    super({ label: 'badge', visible: false, scale: 0.7 });
    this.addChild(g.sprite('misc-bulletframe.png'));
    for (const part of [...Object.values(this.icons), this.count]) {
      this.addChild(part).anchor.set(0, 0.5);
      part.y = FRAME_SIZE.height / 2;
    }
  }

  set(stock: Stock, count: number): void {
    if (this.shown === `${stock}${count}`) return;
    this.shown = `${stock}${count}`;
    const icon = this.icons[stock];
    for (const each of Object.values(this.icons)) each.visible = each === icon;
    this.count.text = `x${count}`;
    icon.x = (FRAME_SIZE.width - icon.width - 3 - this.count.width) / 2;
    this.count.x = icon.x + icon.width + 3;
  }
}

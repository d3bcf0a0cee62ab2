import type { Container, Text } from 'pixi.js';
import type { Page } from 'playwright-core';
import type { $app as app } from '../../src/app/app';
import type { SeatedTable } from '../../src/ingame/table/SeatedTable';
import type { Id } from '../../src/wire/basics';
import { unlessReloading } from './sitting';

declare const $app: typeof app;

/** What is written at a table. */
export interface Screen {
  /** The chips of the players who are seen, by seat; at ggniu, whose players stand in a list, by uid. */
  wallets: Record<string, string>;
  /** The chips that are seen in front of the players; at ggniu only those of the player himself. */
  bets: string[];
  pot: string | undefined;
  /** The move that ggniu offers the player. */
  offer?: string | undefined;
  /** All texts of the table in drawing order, hidden ones too; at ggniu only the number of the round. */
  texts: string[];
}

/**
 * Reads the table from the screen; undefined when it is not open, or the page is being reloaded. At ludo, `tableId` is
 * the number of the arena's table, not that of the match.
 */
export const readTable = (page: Page, tableId: Id) => page.evaluate(read, String(tableId)).catch(unlessReloading);

/** Runs in the page: reads a table by its number. */
function read(id: string): Screen | undefined {
  const table = $app.gameTable?.find(({ tableId }) => String(tableId) === id);
  if (!table) return undefined;
  const { frmTable, panel, users = [], selfUid } = table as SeatedTable & { panel?: HTMLElement };
  // A table counts as seen also while another one is enlarged.
  const isSeen = (part: Container | null): boolean =>
    !part || part === frmTable || (part.visible && isSeen(part.parent));
  const textsOf = (part: Container): string[] =>
    'text' in part ? [String(part.text)] : part.children.flatMap(textsOf);

  const wallets: Screen['wallets'] = {};
  for (const { seatId, plate } of users) if (isSeen(plate.txtAmount)) wallets[seatId] = plate.txtAmount.text;
  if (!panel) {
    const seenTexts = (part: Container): string[] => {
      if (!part.visible) return [];
      return 'text' in part ? [String(part.text)] : part.children.flatMap(seenTexts);
    };
    const seen = (label: string) => (frmTable?.getChildrenByLabel(label, true) ?? []).filter(isSeen).flatMap(seenTexts);
    const isAmount = (text: string) => /^[\d,.]+$/.test(text);
    // Games that never have a side pot draw no line with the total.
    const pots = seen('pots');
    const pot = pots.find((text) => text.startsWith('POT '))?.slice(4) ?? pots.find(isAmount);
    return { wallets, bets: seen('bet').filter(isAmount), pot, texts: frmTable ? textsOf(frmTable) : [] };
  }

  const amountIn = (part: Element | null) => Number(part?.textContent?.replaceAll(',', '')) || 0;
  // What the banker has put into the bank is not in the wallet beside his name.
  for (const row of panel.querySelectorAll('.player-list li')) {
    const bank = row.matches('.banker') ? amountIn(panel.querySelector('.banker-chips')) : 0;
    wallets[row.getAttribute('uid') ?? ''] = String(amountIn(row.querySelector('small')) + bank);
  }
  const ownBet = panel.querySelector(`.player-list [uid="${selfUid}"] .bet-amt`)?.textContent;
  const tab = panel.querySelector<HTMLElement>('.bet-bid-tab:not([hidden])');
  return {
    wallets,
    bets: ownBet ? [ownBet] : [],
    offer: tab?.dataset.action,
    pot: undefined,
    texts: [panel.querySelector('.round-id')?.textContent ?? ''],
  };
}

/** The credit above the tables. */
export function readCredit(page: Page): Promise<string | undefined> {
  return page.evaluate(() => {
    const stage = $app.gameTable.find(({ frmTable }) => frmTable)?.frmTable?.parent?.parent;
    return (stage?.getChildByLabel('clubCredit', true)?.children.at(-1) as Text | undefined)?.text;
  });
}

import type { Product } from '../../src/wire/http/session';
import type { RaiseChoice, StoreStyle } from '../../src/wire/records';
import type { Account } from '../model';
import { Refusal } from '../refusal';
import { avatarPath } from '../stories';
import { type Backend, done, type Endpoints } from './call';

/** The endpoints for a player's settings, for the store's products, and for the names that he gives to others. */
export function preferences({ world }: Backend): Endpoints {
  const settings = ({ account }: { account: Account }) => ({ settings: account.settings });

  return {
    'getPreferences.php': settings,
    'store/getPreferences.php': settings,

    'setPreferences.php': ({ account, fields, record }) => {
      const kept = account.settings;
      for (const name of ['autoConfirm', 'showCurrency', 'isAutoRebuy'] as const) {
        if (fields[name]) kept[name] = fields[name] === '1' ? 1 : 0;
      }
      // `AutoReBuyParam` explains `chipsLeft` and `addChips`, which belong to `isAutoRebuy`.
      for (const name of ['theme', 'chipsLeft', 'addChips'] as const) {
        if (fields[name]) kept[name] = Number(fields[name]);
      }
      for (const [name, choice] of Object.entries(fields)) {
        // "rBtn1_B2" is the quick bet of game 1 for button 2.
        const [, game, button] = /^rBtn(\d+)_B([1-4])$/.exec(name) ?? [];
        if (!game) continue;
        kept.raiseBtn = { ...kept.raiseBtn, [game]: { ...kept.raiseBtn?.[game], [`${button}`]: toChoice(choice) } };
      }
      // Clients without a store send the number of a style; the store's endpoint below takes the id of a product.
      for (const name of ['background', 'cardStyle'] as const) {
        for (const [game, style] of Object.entries(record(name))) {
          kept[name] = { ...kept[name], [game]: Number(style) };
        }
      }
      return done;
    },

    'store/setPreferences.php': ({ account, fields, record }) => {
      for (const name of ['background', 'cardStyle'] as const) {
        for (const [game, id] of Object.entries(record(name))) {
          const { identify } = ownProduct(account, id);
          const style: StoreStyle = { pid: id, identify };
          account.settings[name] = { ...account.settings[name], [game]: style };
        }
      }
      // The number 0 stands for no photo.
      if (fields.avatar) account.head = fields.avatar === '0' ? '' : (ownProduct(account, fields.avatar).image ?? '');
      return done;
    },

    'store/getProductList.php': ({ account, fields }) => {
      const types = new Set(fields.pType?.split(','));
      const items = products.filter(({ ptype }) => types.has(String(ptype)));
      const listed = items.map((item) => ({ ...item, status: owns(account, item) ? 1 : 0 }));
      return { items: fields.status === '1' ? listed.filter(({ status }) => status === 1) : listed };
    },

    'setRemarkName.php': ({ account, fields }) => {
      if (!world.account(fields.uid)) throw new Refusal(1011, 'There is no such player.');
      const uid = String(fields.uid);
      if (fields.newNick) account.nickNames[uid] = fields.newNick;
      else delete account.nickNames[uid];
      return done;
    },
    'getRemarkNames.php': ({ account }) => ({
      items: Object.entries(account.nickNames).map(([uid, newNick]) => ({
        uid,
        name: world.account(uid)?.name ?? '',
        newNick,
      })),
    }),
  };
}

/** Reads the choice for a quick bet, one of 0 to 9. */
const toChoice = (text: string | undefined) => Math.min(9, Math.max(0, Number(text) || 0)) as RaiseChoice;

/** The product with this id; one that the player doesn't own is refused. */
function ownProduct(account: Account, id: string): Product {
  const product = products.find((item) => String(item.id) === id);
  if (!product || !owns(account, product)) throw new Refusal(1012, 'You do not own this item.');
  return product;
}

const owns = (account: Account, { id, status }: Product) => status === 1 || account.owned.has(String(id));

/** The store's products; those with `status` 1 belong to everybody. */
const products: Product[] = [
  // Sets of emoji.
  ...series(1, 100, ['e_bigyellow', 'e_cat', 'e_fish'], 2),
  // The lobby's built-in photos, 19 to 38.
  ...Array.from({ length: 20 }, (_, i): Product => {
    const id = 19 + i;
    return { ptype: 2, id: 200 + id, identify: `av${id}`, status: 1, image: avatarPath(id), default: i === 0 };
  }),
  // Styles of tables, of dominoes and of cards.
  ...series(9, 900, numbered('ts', 20), 6),
  ...series(10, 1000, numbered('dm_cs', 6), 3),
  ...series(14, 1400, numbered('pk_cs', 7), 3),
];

/** The products of a type, numbered from `idBase` + 1 on; the first `given` ones belong to everybody. */
function series(ptype: number, idBase: number, codes: string[], given: number): Product[] {
  return codes.map((identify, i) => ({ ptype, id: idBase + i + 1, identify, status: i < given ? 1 : 0 }));
}

/** The codes of a numbered series: "ts1", "ts2" and so on for "ts". */
function numbered(code: string, count: number): string[] {
  return Array.from({ length: count }, (_, i) => `${code}${i + 1}`);
}

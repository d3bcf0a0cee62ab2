import type { GameId } from '../../wire/basics';
import type { Product } from '../../wire/http/session';
import { $app } from '../app';
import type { StoreItemMap } from '../contracts/shell';
import type { GameSetting, Style } from '../contracts/styles';
import { USUAL_FORM } from '../GameType';
import { con } from '../log';
import { ajaxJsonp } from '../requests';

/**
 * What tables show for the items of the store, by their code, "af3". An item that this client does not know shows as
 * the first of its kind; an unknown emoji set is -1.
 */
const storeItemMap: StoreItemMap = {
  emoji: (code = '') => EMOJI_SETS.get(code) ?? reportUnknown(code) ?? -1,
  // The frames are af1 to af21, and af100.
  avatarFrame: (code) => `misc-avatarFrame-${code === 'af100' ? code : `af${numberOf('af', 21, code) ?? 1}`}.png`,
  nicknameFrame: (code) => `misc-nickFrame-nf${numberOf('nf', 8, code) ?? 1}.png`,
  allinAnimate: (code) => `spine_headAllIn-aa${numberOf('aa', 3, code) ?? 1}.json`,
  tableStyle: (code) => numberOf('ts', 20, code) ?? 1,
  cardStyle: (code, isDomino) => cardStyleOf(isDomino, code) ?? 1,
  generateGameSetting,
};
if (!BUILD_SETTINGS.hasGameStore) {
  storeItemMap.emoji = () => 1;
  storeItemMap.avatarFrame = () => 'misc-headFrame0.png';
  storeItemMap.nicknameFrame = () => 'misc-box204x75.png';
  storeItemMap.allinAnimate = () => 'spine_headAllIn-aa1.json';
}
$app.storeItemMap = storeItemMap;

/**
 * The `ptype` of the products from which the player chooses at a table. Frames and all-in animations are not among
 * them: their codes come with each seat.
 */
const PRODUCT = { emojiSet: 1, tableStyle: 9, tileStyle: 10, cardStyle: 14 };
/** The `ptype` of two kinds of products that are requested too. What they are is not known, and nothing uses them. */
const UNUSED_PRODUCTS = [4, 5];

const EMOJI_SETS = new Map([
  ['e_bigyellow', 1],
  ['e_cat', 4],
  ['e_fish', 5],
]);

/**
 * The number in the code of an item, 3 in "ts3"; undefined when the code is of another family, or the number is above
 * `count`, the last that this client knows.
 */
function numberOf(family: string, count: number, code = ''): number | undefined {
  const number = code.startsWith(family) ? Number(code.slice(family.length)) : 0;
  return Number.isInteger(number) && number >= 1 && number <= count ? number : reportUnknown(code);
}

/** Writes to the console that this client does not know an item; always undefined, for the callers to return. */
function reportUnknown(code: string): undefined {
  if (code) con(`The store item "${code}" is newer than this client`);
}

const cardStyleOf = (isDomino: boolean, code?: string) =>
  isDomino ? numberOf('dm_cs', 6, code) : numberOf('pk_cs', 7, code);

/**
 * Asks what the player owns; without a store, the build's settings say what all have. Undefined when the request has
 * failed, and the player has read why.
 */
async function generateGameSetting(gameId: GameId): Promise<GameSetting | undefined> {
  if (!BUILD_SETTINGS.hasGameStore) {
    const { emojiId = 1, tableIdList = [1], cardIdList = [1] } = BUILD_SETTINGS;
    const styles = (numbers: number[]) => numbers.map((id) => ({ id }));
    return {
      EmojiList: [{ emojiID: emojiId, isLock: false }],
      TableStyle: styles(tableIdList),
      CardStyle: styles(cardIdList),
    };
  }
  const isDomino = $app.isDomino(gameId, USUAL_FORM);
  const cards = isDomino ? PRODUCT.tileStyle : PRODUCT.cardStyle;
  const kinds = [PRODUCT.emojiSet, ...UNUSED_PRODUCTS, PRODUCT.tableStyle, cards].join(',');
  // The request has a field for the language, which stays empty.
  const reply = await ajaxJsonp('store/getProductList.php', { pType: kinds, lang: '' });
  return reply && gameSetting(reply.items ?? [], isDomino);
}

/** The emoji sets, and the styles that the player owns, of the products that the store lists. */
export function gameSetting(items: Product[], isDomino: boolean): GameSetting {
  const owned = (type: number, styleOf: (code: string) => number | undefined): Style[] =>
    items
      .filter(({ ptype, status }) => Number(ptype) === type && Number(status) === 1)
      .flatMap(({ identify, id: pid }) => {
        const id = styleOf(identify);
        return id ? [{ id, pid, identify }] : [];
      })
      .sort((a, b) => a.id - b.id);

  return {
    EmojiList: items
      .filter(({ ptype }) => Number(ptype) === PRODUCT.emojiSet)
      .map(({ identify, status }) => ({ emojiID: storeItemMap.emoji(identify), isLock: Number(status) !== 1 }))
      .filter(({ emojiID }) => emojiID > 0)
      .sort((a, b) => Number(a.isLock) - Number(b.isLock) || a.emojiID - b.emojiID),
    CardStyle: owned(isDomino ? PRODUCT.tileStyle : PRODUCT.cardStyle, (code) => cardStyleOf(isDomino, code)),
    TableStyle: owned(PRODUCT.tableStyle, (code) => numberOf('ts', 20, code)),
  };
}

/*
 * Loads and changes the player's settings, and puts the methods for it on the shared `$app`. A
 * change to the account's settings, a theme, a style or a nickname is sent first; without a reply
 * the method returns false and the store stays as it was. Loading replaces the stored settings as
 * a whole, while a change is merged into them. New nicknames are also passed on through the
 * emitter.
 */
import type { Id } from '../../wire/basics';
import type { PreferenceChange } from '../../wire/http/session';
import type { AutoReBuyParam, RaiseBtn, UserPreferences } from '../../wire/records';
import { $app } from '../app';
import type { PreferenceEvents, Preferences } from '../contracts/shell';
import { showNotice } from '../dialogs/notices';
import { gamesOf } from '../GameType';
import { ajaxJsonp } from '../requests';
import { store } from '../store';

/**
 * The player's settings. Those of the device are stored on it alone; those of the account are kept by the service, and
 * copied to the device once the service has agreed to a change.
 */
const preferences: Preferences = {
  nickNameList: store.get('nickNameList') ?? {},
  themeColor: Number.parseInt(String(store.get('theme')), 10) ? 1 : 0,
  preferencesEvent: createEmitter(),
  setUserPreferences,
  getUserPreferencesSettings,
  setUserPreferencesSettings,
  setRaiseBtn,
  setRebuySetting: (setting) => setUserPreferencesSettings({ ...setting }),
  // Writes to the device alone, without a request; no presets empty the record.
  setQuickBetSetting: (presets) => store.set('raiseBtn', presets ?? {}),
  setStoreCardStyle: (style) => setStoreStyle('cardStyle', style),
  setStoreBackgroundStyle: (style) => setStoreStyle('background', style),
  // Styles are keyed by game, "g1" for game 1, so that `storeChange` can put this one beside those
  // of other games.
  setCardStyle: ({ gameId, cardStyle }) => setUserPreferencesSettings({ cardStyle: { [`g${gameId}`]: cardStyle } }),
  setBackgroundStyle: ({ gameId, bgId }) => setUserPreferencesSettings({ background: { [`g${gameId}`]: bgId } }),
  setThemeAPI,
  setNickNameList,
};
// Comes before `showTheme`, which is given the colour that this line puts on `$app`.
Object.assign($app, preferences);
showTheme($app.themeColor);

function createEmitter(): Preferences['preferencesEvent'] {
  // As these are sets, a handler that is added twice for an event is called once, and one removal
  // takes it away.
  const handlers: { [E in keyof PreferenceEvents]: Set<(...args: PreferenceEvents[E]) => void> } = {
    setCardStyle: new Set(),
    setBackgroundStyle: new Set(),
    updateQuickBetButton: new Set(),
    updateNickName: new Set(),
  };
  return {
    on(event, handler) {
      handlers[event].add(handler);
      return () => void handlers[event].delete(handler);
    },
    emit(event, ...args) {
      // Runs over a copy, so that handlers may subscribe or unsubscribe during the round. One that
      // is removed meanwhile is still called in this round.
      for (const handler of [...handlers[event]]) handler(...args);
    },
  };
}

/** Switches on the device's settings that have no value yet; none once `vibration` has one. */
function setUserPreferences(): void {
  const stored = store.get('preference') ?? {};
  if (stored.vibration !== undefined) return;
  const on = { gameSFX: true, emojiSFX: true, microphoneSFX: true, vibration: true, notification: true };
  // Stored values go last and win: `{ gameSFX: false }` keeps its false, and the other four become
  // true.
  store.set('preference', { ...on, ...stored });
}

async function getUserPreferencesSettings(): Promise<UserPreferences | undefined> {
  const endpoint = BUILD_SETTINGS.hasGameStore ? 'store/getPreferences.php' : 'getPreferences.php';
  const reply = await ajaxJsonp(endpoint, {});
  // A failed request leaves all records alone. A reply without settings goes on, and empties the
  // preferences and the quick bets.
  if (!reply) return undefined;
  const settings = reply.settings ?? {};
  store.set('userPreferences', settings);
  store.set('raiseBtn', settings.raiseBtn ?? {});
  const { isAutoRebuy, addChips = 0, chipsLeft = 0 } = settings;
  // Compared with undefined, since 0 is a value to be stored too. The device's own record stays if
  // the account says nothing.
  if (isAutoRebuy !== undefined)
    store.set('autoReBuyParam', { isAutoRebuy, addChips, chipsLeft } satisfies AutoReBuyParam);
  // A missing theme becomes -1 and fails the check below, as does text that is no number.
  const theme = Number(settings.theme ?? -1);
  if (theme >= 0) setTheme(theme);
  return settings;
}

async function setUserPreferencesSettings(change: PreferenceChange): Promise<boolean> {
  if (!(await ajaxJsonp('setPreferences.php', change))) return false;
  storeChange(change);
  showSaved();
  return true;
}

const GAMES_WITH_QUICK_BETS = gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'Holdem10', 'DominoQQ');

async function setRaiseBtn(): Promise<boolean> {
  // The same request sets `autoConfirm` to 0, and `storeChange` stores that as well.
  const change: PreferenceChange = { autoConfirm: 0 };
  for (const game of GAMES_WITH_QUICK_BETS) {
    // The quick bets 1 to 4 are 1/3, 1/2, 2/3 and 3/4 of the pot.
    for (const button of [1, 2, 3, 4] as const) change[`rBtn${game}_B${button}`] = button;
  }
  // Sends the request itself instead of calling `setUserPreferencesSettings`, which would also
  // show the notice about saved settings.
  if (!(await ajaxJsonp('setPreferences.php', change))) return false;
  storeChange(change);
  return true;
}

/**
 * Fields that are copied unchanged. Quick bets and styles are merged separately, and a field that
 * is neither listed here nor merged there is not stored.
 */
const STORED_AS_SENT = ['autoConfirm', 'showCurrency', 'theme', 'isAutoRebuy', 'addChips', 'chipsLeft'];

/** Stores on this device what the service has taken over. */
function storeChange(change: PreferenceChange): void {
  const known = store.get('userPreferences') ?? {};
  // A copy, as the loop below assigns to it; the object from the store is not altered.
  const raiseBtn: RaiseBtn = { ...store.get('raiseBtn') };
  for (const [field, value] of Object.entries(change)) {
    // "rBtn6_B2" with the value 9 gives game "6" and button "2", so 9 is put at `raiseBtn[6][2]`
    // and the game's other buttons stay. For other fields `game` is undefined.
    const [, game, button] = /^rBtn(\d+)_B([1-4])$/.exec(field) ?? [];
    if (game) raiseBtn[game] = { ...raiseBtn[game], [button as string]: value };
  }
  const { isAutoRebuy, addChips = 0, chipsLeft = 0, background, cardStyle } = change;
  // Quick bets are kept twice, in this record and within `userPreferences`; both have to be
  // written together.
  store.set('raiseBtn', raiseBtn);
  store.set('userPreferences', {
    ...known,
    ...Object.fromEntries(Object.entries(change).filter(([field]) => STORED_AS_SENT.includes(field))),
    ...(background && { background: { ...known.background, ...background } }),
    ...(cardStyle && { cardStyle: { ...known.cardStyle, ...cardStyle } }),
    raiseBtn,
  });
  // Amounts that are missing from the change are stored as 0, not taken from the earlier record.
  if (isAutoRebuy !== undefined) store.set('autoReBuyParam', { isAutoRebuy, addChips, chipsLeft });
}

/** Chooses a style that the player has from the web store: `pid` is the product's number, `identify` its code. */
async function setStoreStyle(
  kind: 'cardStyle' | 'background',
  { gameId, pid, identify }: { gameId: number; pid: Id; identify: string },
): Promise<boolean> {
  const game = `g${gameId}` as const;
  // The service gets the bare product number, while the device also keeps the code. The cast is
  // needed because the computed key loses its exact type.
  const change = { [kind]: { [game]: pid } } as { cardStyle: Record<typeof game, Id> };
  if (!(await ajaxJsonp('store/setPreferences.php', change))) return false;
  // Read after the request, so that settings stored during the wait are not overwritten.
  const known = store.get('userPreferences') ?? {};
  store.set('userPreferences', { ...known, [kind]: { ...known[kind], [game]: { pid, identify } } });
  showSaved();
  return true;
}

async function setThemeAPI(mode: 'light' | 'dark'): Promise<boolean> {
  const theme = mode === 'light' ? 1 : 0;
  if (!(await setUserPreferencesSettings({ theme }))) return false;
  // The call above has put the theme into `userPreferences`; this one updates the separate `theme`
  // record, `$app` and the page.
  setTheme(theme);
  return true;
}

function setTheme(theme: number): void {
  $app.themeColor = theme;
  store.set('theme', theme);
  showTheme(theme);
}

function showTheme(theme: number): void {
  // Any number but 0 counts as light, and exactly one of the two classes is set afterwards.
  document.body.classList.toggle('lightTheme', theme !== 0);
  document.body.classList.toggle('darkTheme', theme === 0);
}

/**
 * Stores the name that the player gives somebody else. Open tables show a new name at once; a deleted one stays until
 * its seat is drawn again.
 */
async function setNickNameList({ uid, newNick }: { uid: Id; newNick: string }): Promise<boolean> {
  if (!(await ajaxJsonp('setRemarkName.php', { uid, newNick }))) return false;
  // Another window may have named somebody meanwhile.
  const { [String(uid)]: _old, ...others } = store.get('nickNameList') ?? {};
  // An empty `newNick` leaves the entry out, which deletes the name.
  $app.nickNameList = newNick ? { ...others, [String(uid)]: newNick } : others;
  store.set('nickNameList', $app.nickNameList);
  showNotice({
    msg: newNick ? 'Nickname has been changed.' : 'Nickname has been deleted.',
    class: 'success',
    duration: 'fast',
  });
  // Comes after the list is stored, so that handlers who look a name up find the new one.
  if (newNick) $app.preferencesEvent.emit('updateNickName', { uid, newNick });
  return true;
}

const showSaved = () => showNotice({ msg: 'Settings updated!', class: 'success', duration: 'fast' });

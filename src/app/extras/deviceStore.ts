import { showNotice } from '../dialogs/notices';
import { withProgress } from '../dialogs/progress';
import { getOS } from '../helpers';
import { con } from '../log';
import { lobbyRoute } from '../pages/screens';
import { NOT_AVAILABLE } from '../texts/numberedKeys';
import { bookPurchase } from './gemStore';

/** The store of the device, which only the app can use: in a browser the player reads that it is not available. */
function deviceStore() {
  const store = globalThis.nativeShell?.store;
  if (!store) showNotice({ msg: NOT_AVAILABLE, class: 'warn' });
  return store;
}

/**
 * The gem packs of the settings, as the store of the device describes them; undefined when it can't, and the player has
 * read that.
 */
export async function getAllProducts(): Promise<unknown[] | undefined> {
  try {
    return await deviceStore()?.products(BUILD_SETTINGS.availableProducts ?? []);
  } catch {
    alert('Gem store will be up and running soon!');
    location.hash = '#/profile';
    return undefined;
  }
}

let purchasing = false;

/**
 * Buys a pack of gems; true when the service has booked it, and the store has been told so. A purchase that the service
 * has not booked stays with the store.
 */
export async function buyProduct(pID: string): Promise<boolean> {
  const store = deviceStore();
  if (!store || purchasing) return false;
  purchasing = true;
  try {
    const purchase = await withProgress(store.buy(pID));
    const { transactionId: tID, receipt } = purchase;
    if (!(await bookPurchase({ pID, tID, receipt, device: getOS() ?? '' }))) return false;
    await store.consume(purchase);
    // Earlier purchases may still wait in the store. This also opens the lobby.
    await restorePurchase();
    return true;
  } catch (error) {
    con('Purchase Failure: ', error);
    return false;
  } finally {
    purchasing = false;
  }
}

/** Leaves it to the app to restore purchases that were paid and not delivered, and then opens the lobby. */
export async function restorePurchase(): Promise<void> {
  await deviceStore()
    ?.restore()
    .then(() => location.assign(lobbyRoute()), con);
}

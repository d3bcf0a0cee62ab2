import { iniDialogs } from './dialogs';
import { setDomain } from './lines';
import { showProgress } from './progress';

/** From the first request to the first page. */
export async function launch(): Promise<void> {
  await setDomain();
  await iniDialogs();
  showProgress(false);
}

import { loadLanguage } from './languageFile';
import { setServerLanguage } from './serverLanguage';
import { changeLanguage, getDefaultLanguage, setDefaultLanguage } from './texts';

/** The player's choice reaches the device, the server and the page. False: he has chosen yet another meanwhile. */
export async function switchLanguage(code: string): Promise<boolean> {
  setDefaultLanguage(code);
  void setServerLanguage(code);
  await loadLanguage(code);
  if (code !== getDefaultLanguage()) return false;
  changeLanguage(code);
  return true;
}

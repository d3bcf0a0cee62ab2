import { loadLanguage } from './languageFile';
import { setServerLanguage } from './serverLanguage';
import { changeLanguage, getDefaultLanguage, setDefaultLanguage } from './texts';

/** Tells device, server and page the player's choice; false when he has chosen yet another meanwhile. */
export async function switchLanguage(code: string): Promise<boolean> {
  setDefaultLanguage(code);
  void setServerLanguage(code);
  await loadLanguage(code);
  if (code !== getDefaultLanguage()) return false;
  changeLanguage(code);
  return true;
}

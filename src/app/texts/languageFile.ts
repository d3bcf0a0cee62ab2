import { knownLanguage } from '../../lang/languages';
import type { ErrorLang, LangJson } from '../../wire/settings';
import { $app } from '../app';
import { initTexts, setErrorTexts } from './texts';

/** The texts that came with the client, for when the API host has none. */
const ownTexts = import.meta.glob<Record<string, string>>('../../lang/*.json', {
  import: 'default',
});

let wantedLanguage = '';

/** Fetches the texts of a language. `changeLanguage` then shows them. */
export async function loadLanguage(code: string): Promise<void> {
  const lng = knownLanguage(code);
  wantedLanguage = lng;
  const texts = (await fromHost(lng)) ?? { lng, resources: { [lng]: { translation: await fromHere(lng) } } };
  // The player may have chosen another language meanwhile.
  if (wantedLanguage === lng) initTexts(texts);
}

/** Fetches the texts of the game server's error numbers, which an operator may change. */
export async function loadErrorTexts(): Promise<void> {
  try {
    const { mberror } = (await (await fetch(`app.errorLang.json${BUILD_SETTINGS.cacheVersion}`)).json()) as ErrorLang;
    if (mberror) setErrorTexts({ mberror });
  } catch (error) {
    console.warn('"app.errorLang.json" could not be read', error);
  }
}

async function fromHost(lng: string): Promise<LangJson | undefined> {
  const path = `language${BUILD_SETTINGS.langRelativePath}/lang_${lng}.json.js${BUILD_SETTINGS.cacheVersion}`;
  try {
    const reply = await fetch($app.gameApiServer + path, { signal: AbortSignal.timeout(10_000) });
    if (!reply.ok) return undefined;
    // A script by its name, but read as data: "langJson = { … }".
    const text = await reply.text();
    const record = JSON.parse(text.slice(text.indexOf('{')).replace(/;\s*$/, '')) as LangJson;
    return record.resources ? { ...record, lng } : undefined;
  } catch {
    return undefined;
  }
}

async function fromHere(lng: string): Promise<Record<string, string>> {
  try {
    return (await ownTexts[`../../lang/${lng}.json`]?.()) ?? {};
  } catch {
    // Without a file, the keys are shown: most are English.
    return {};
  }
}

import { $app } from '../../app/app';
import { isLoggedIn } from '../../app/session/sessionIds';
import { openFormPage } from '../parts/formPage';
import { openSettingsPage } from './settingsPage';

export const terms_service = () => openLegal('terms_service', 'dist/html/lobby_termspolicy.html', 'terms of policy');
export const privacy_policy = () => openLegal('privacy_policy', 'dist/html/lobby_privacypolicy.html', 'privacy policy');

/**
 * Opens a page of rules. Guests who are about to register read it too: they get a plain title above it, since they have
 * no balances for the header.
 */
async function openLegal(key: string, path: string, title: string): Promise<void> {
  const isGuest = !isLoggedIn();
  const page = await (isGuest ? openFormPage({ key, path, title, build }) : openSettingsPage({ key, path, build }));
  page?.root.querySelector('h1')?.toggleAttribute('hidden', isGuest);
}

/** Writes the operator's facts into the elements that are named after them. */
function build(root: HTMLElement): void {
  const facts = {
    'company-name': $app.entityName,
    'short-company-name': BUILD_SETTINGS.productDisplayName,
    'domain-url': $app.domainURL,
    'app-name': $app.appModelName,
    'company-location': $app.entityLoc,
    'support-email': `support@${$app.domainURL}`,
    'company-reg-no': $app.entityRegNo,
    'policy-date': $app.policyDate,
  };
  for (const [name, fact] of Object.entries(facts)) {
    for (const element of root.querySelectorAll(name)) element.textContent = fact;
  }
  root.querySelector('.operator')?.toggleAttribute('hidden', !$app.entityName);
}

import { $app } from '../../app/app';
import { infoBox } from '../../app/dialogs/dialogs';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { formOf } from '../parts/form';
import { openFormPage } from '../parts/formPage';

/** The text that the player reads before he is logged out, and again on the login page. */
const RELOGIN = 'You must relogin';

/** The page for a new password. Only the server checks it, and the player logs in again with it. */
export async function updatepwd(): Promise<void> {
  const path = 'dist/html/lobby_changepw.html';
  const page = await openFormPage({ key: 'updatepwd', path, title: 'change password', back: '#/profile', build });
  if (!page) return;
  // A password manager wants to know whose password it is.
  page.view.find('[name="username"]').value = store.get('gameUser')?.userName ?? '';
  page.scope.add(page.view.clear);
}

function build(root: HTMLElement) {
  const form = formOf(root);
  const typed = (field: 'Old' | 'New' | 'CfmNew') => form.find(`#changePw${field}Password`).value;

  form.onSubmit(async () => {
    const passwords = { oPwd: typed('Old'), nPwd: typed('New'), cPwd: typed('CfmNew') };
    if (!(await ajaxJsonp('updatePWD.php', passwords, form.requestOptions('warn')))) return;
    // Without `isLogin` the login page waits for the new password, and does not log the player in again by itself.
    const user = store.get('gameUser');
    if (user) store.set('gameUser', { ...user, isLogin: false });
    // With `false` the player is not asked whether he wants to log out.
    const leave = () => $app.logout(false, 'updatePwd', undefined, RELOGIN);
    infoBox(RELOGIN, 'note', { onClose: leave, onClosedByApp: leave });
  });
  return form;
}

import { showNotice } from '../../app/dialogs/notices';
import { isEmail } from '../../app/helpers';
import { ajaxJsonp } from '../../app/requests';
import { filled, formOf } from '../parts/form';
import { openFormPage } from '../parts/formPage';
import { addressFields } from './addressFields';
import { codeChecks, codeRequestOptions, showNumber, succeed, textedTo } from './codes';

/**
 * The page for a forgotten password. By e-mail the player gets a new one, by text message a code with which he sets
 * one.
 */
export async function reset_pswd(): Promise<void> {
  const path = 'dist/html/lobby_resetpw.html';
  const page = await openFormPage({ key: 'reset_pswd', path, title: 'reset password', build });
  page?.view.reset();
}

function build(root: HTMLElement) {
  const form = formOf(root);
  const contact = addressFields(form);

  form.onSubmit(async () => {
    const address = contact.address();
    const isMobile = address.authType === 1;
    const isGiven = isMobile ? address.phone : isEmail(address.email);
    // This page shows its complaints as errors, as it shows refusals.
    if (!form.passes([[isGiven, contact.field()], ...filled(contact.captcha)], 'error')) return;
    const request = { ...address, captcha: contact.captcha.value };
    const reply = await ajaxJsonp('sendPWD.php', request, codeRequestOptions('reset failed', contact.requestOptions));
    if (!reply) return;
    if (isMobile) {
      textedTo.reset = address;
      contact.captcha.value = '';
      location.hash = '#/lb_resetpw_setnew';
      return;
    }
    // The page stays, and the service takes no answer to a captcha twice.
    void contact.newCaptcha();
    showNotice({ msg: reply.msg || 'Your account password has been successfully changed!', class: 'success' });
  });
  return contact;
}

/** The page on which the player enters the code that was texted to him, and a new password. */
export async function lb_resetpw_setnew(): Promise<void> {
  const address = textedTo.reset;
  if (!address) return location.replace('#/home');
  const path = 'dist/html/lobby_resetpw-setnew.html';
  const page = await openFormPage({ key: 'lb_resetpw_setnew', path, title: 'set password', build: buildSetNew });
  if (page) showNumber(page.root, address);
}

function buildSetNew(root: HTMLElement): void {
  const form = formOf(root);
  const password = form.find('#resetSetNewPassword');
  const repeated = form.find('#resetSetCfmPassword');
  const code = form.find('#resetVerifyAuthCode');

  form.onSubmit(async () => {
    if (!form.passes([...filled(password, repeated), ...codeChecks(code)])) return;
    const request = { nPwd: password.value, cPwd: repeated.value, co: code.value };
    if (!(await ajaxJsonp('resetPWD.php', request, form.requestOptions()))) return;
    textedTo.reset = undefined;
    form.clear();
    succeed(
      'reset successful',
      'Your account password has been successfully changed!',
      'You may now login using your new password!',
    );
  });
}

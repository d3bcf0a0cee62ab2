import { countDown } from '../../app/countDown';
import { write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { createScope } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import { formOf } from '../parts/form';
import { openFormPage } from '../parts/formPage';
import { codeChecks, codeRequestOptions, showNumber, succeed, textedTo } from './codes';

const RESEND_AFTER_SECONDS = 60;

/** The page on which a registration by mobile ends: the player enters the code that was texted to him. */
export async function lb_verifycode(): Promise<void> {
  const mobile = textedTo.registration;
  if (!mobile) return location.replace('#/home');
  const path = 'dist/html/lobby_verifycode.html';
  const page = await openFormPage({ key: 'lb_verifycode', path, title: 'verify code', build });
  if (!page) return;
  showNumber(page.root, mobile);
  await page.view.sendCode();
}

function build(root: HTMLElement) {
  const form = formOf(root);
  const code = form.find('#verifyAuthCode');
  const resend = form.find<HTMLButtonElement>('#verifyCodeResendBtn');

  function showWait(seconds: number): void {
    resend.disabled = seconds > 0;
    write(resend, translate('resend code', 'upper') + (seconds > 0 ? ` (${seconds}s)` : ''));
  }

  async function sendCode(): Promise<void> {
    if (resend.disabled) return;
    showWait(0);
    // The button rests while the request is on its way, too.
    resend.disabled = true;
    if (!(await ajaxJsonp('phoneAuthCode.php', {}, codeRequestOptions('verification failed', form.requestOptions()))))
      return showWait(0);
    // The wait for another code has a scope of its own, so that it runs on when the page is left.
    const wait = createScope();
    countDown(wait, RESEND_AFTER_SECONDS, (seconds) => {
      showWait(seconds);
      if (seconds <= 0) wait.close();
    });
  }
  resend.onclick = sendCode;

  form.onSubmit(async () => {
    if (!form.passes(codeChecks(code))) return;
    if (
      !(await ajaxJsonp(
        'phoneActive.php',
        { co: code.value },
        codeRequestOptions('verification failed!', form.requestOptions()),
      ))
    )
      return;
    textedTo.registration = undefined;
    form.clear();
    succeed(
      'verification successful',
      'Your account has been successfully verified!',
      'You may now login using your account!',
    );
  });
  return { sendCode };
}

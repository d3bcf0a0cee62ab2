import { $app } from '../../app/app';
import { MAIN_CLUB } from '../../app/ids';
import { screenName } from '../../app/pages/screens';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { filled, formOf } from '../parts/form';
import { openFormPage } from '../parts/formPage';
import { addressFields } from './addressFields';
import { succeed, textedTo } from './codes';
import { nameCheck } from './nameCheck';

/** True when the player has last left the form to read the terms: he finds it again as he left it. */
let isReadingTerms = false;

/** The page for a new account, by mobile number or e-mail address. */
export async function regist(): Promise<void> {
  const page = await openFormPage({
    key: 'regist',
    path: 'dist/html/lobby_register.html',
    title: 'registration',
    build,
  });
  if (!page) return;
  if (!isReadingTerms) page.view.reset();
  page.scope.add(() => {
    isReadingTerms = ['terms_service', 'privacy_policy'].includes(screenName());
  });
}

function build(root: HTMLElement) {
  const form = formOf(root);
  const name = form.find('#registerUsername');
  const password = form.find('#registerPassword');
  const repeated = form.find('#registerCfmPassword');
  const acceptBox = form.find('#registerCheckbox');
  const nameMark = nameCheck(name);
  const contact = addressFields(form);
  form.find('#registerFacebookBtn').onclick = () => void $app.socialLogin();

  form.onSubmit(async () => {
    const [acc, address] = [name.value, contact.address()];
    // A name that `nameCheck` marks with a cross may go out as well: the service says why it refuses it.
    const isFine = form.passes([
      [acc, name],
      [address.phone || address.email, contact.field()],
      ...filled(password, repeated, contact.captcha),
      [acceptBox.checked, acceptBox],
    ]);
    if (!isFine) return;
    const account = { ...address, acc, pwd: password.value, cPwd: repeated.value, captcha: contact.captcha.value };
    if (!(await ajaxJsonp('register.php', account, contact.requestOptions))) return;

    store.set('loginUser', { acc });
    const isMobile = address.authType === 1;
    if (isMobile) {
      textedTo.registration = address;
      location.hash = '#/lb_verifycode';
    } else {
      succeed(
        'registration successful',
        'Your account has been registered successfully! A verification email has been sent to your registered email address. Please activate your account in 24 hours.',
      );
    }
    password.value = '';
    repeated.value = '';
  });

  return {
    reset() {
      contact.reset();
      nameMark.clear();
    },
  };
}

/** The page on which somebody who has come in by his Facebook account chooses a name. */
export async function fbregist(): Promise<void> {
  const path = 'dist/html/lobby_register-fb.html';
  await openFormPage({ key: 'fbregist', path, title: 'create username', build: buildNaming });
}

function buildNaming(root: HTMLElement): void {
  const form = formOf(root);
  const field = form.find('#registContUsername');
  const acceptBox = form.find('[type="checkbox"]');
  const nameMark = nameCheck(field);

  form.onSubmit(async () => {
    const name = field.value;
    const isFine = form.passes([
      [name && !nameMark.isCrossed(), field],
      [acceptBox.checked, acceptBox],
    ]);
    if (!isFine || !(await ajaxJsonp('setName.php', { name }, form.requestOptions()))) return;
    $app.updateProfile('name', name);
    if (screenName() === 'fbregist') location.hash = `#/gamelist/${MAIN_CLUB}`;
  });
}

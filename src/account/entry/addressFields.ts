import { $app } from '../../app/app';
import type { RequestOptions } from '../../app/contracts/libraries';
import { getSessid } from '../../app/session/sessionIds';
import { setServerLanguage } from '../../app/texts/serverLanguage';
import { getDefaultLanguage } from '../../app/texts/texts';
import type { AuthAddress } from '../../wire/http/account';
import type { Form } from '../parts/form';
import { tabs } from '../parts/tabs';
import { intlInputPhone } from './intlInputPhone';

/**
 * The fields for the mobile number or e-mail address of the player, and for the captcha that shows him to be a person.
 */
export function addressFields(form: Form) {
  const phone = intlInputPhone(form.find('.phone-field'));
  const email = form.find('input[type="email"]');
  const captcha = form.find('.captcha input');
  let isMobile = true;

  const showTab = tabs<'mobile' | 'email'>(form.find('.nav-pills'), form.element, (tab) => {
    isMobile = tab === 'mobile';
    phone.clear();
    email.value = '';
    form.clearComplaints();
  });

  async function newCaptcha(): Promise<void> {
    captcha.value = '';
    // A captcha belongs to a session, and the start may have got none. With `true` this request needs none, and
    // gets one.
    if (!getSessid()) await setServerLanguage(getDefaultLanguage(), true);
    const query = new URLSearchParams({ _sessid: getSessid() ?? '', t: String(Date.now()) });
    form.find<HTMLImageElement>('.captcha img').src = `${$app.gameApiServer}captcha/captcha.php?${query}`;
  }
  form.find('.captcha button').onclick = newCaptcha;

  return {
    captcha,
    newCaptcha,
    field: () => (isMobile ? phone.field : email),

    address: (): AuthAddress => ({
      authType: isMobile ? 1 : 0,
      email: email.value.trim(),
      phone: phone.phoneNumber(),
      // The country's dialling code, "86".
      countryCode: phone.carrierCode(),
    }),

    /** The options for the form's request. After a refusal there is a new captcha, since the old one is used up. */
    requestOptions: {
      refused(code, reply) {
        void newCaptcha();
        return form.requestOptions().refused(code, reply);
      },
    } satisfies RequestOptions,

    reset(): void {
      form.clear();
      phone.reset();
      isMobile = true;
      showTab('mobile');
      void newCaptcha();
    },
  };
}

import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { expect, test, vi } from 'vitest';
import { enter, LOBBY_NOTICES, PHONE_SIZE } from './browser';
import { address, browser, service } from './client';

/** What the service prints in its console, such as the codes that it would text. */
const printed = vi.spyOn(console, 'log').mockImplementation(() => {});
/** The code that was texted last, as soon as there is one. */
const lastCode = () => vi.waitUntil(() => /code is (\d+)/.exec(printed.mock.calls.pop()?.[0])?.[1], 10_000);

/** Does something that brings a new captcha, and returns its text. */
async function captchaAfter(page: Page, act: () => Promise<unknown>): Promise<string> {
  const [picture] = await Promise.all([page.waitForResponse('**/captcha.php*'), act()]);
  return (await picture.text()).replace(/<[^>]*>|\s/g, '');
}

/** Logs in with the name that the login page already shows. */
async function logIn(page: Page, password: string): Promise<void> {
  await page.fill('#loginPassword', password);
  await page.click('#homeLoginBtn');
}

const pressOk = (page: Page, text: string) =>
  page.getByRole('dialog').filter({ hasText: text }).getByRole('button', { name: 'ok' }).click();

test('a player registers by phone, forgets his password, gets in again and changes it', async () => {
  const page = await browser.newPage({ viewport: PHONE_SIZE });
  await page.goto(address);
  await captchaAfter(page, () => page.click('#registerA'));
  await page.fill('#registerUsername', 'nadia88');
  await page.locator('.result-mark.icon-tick').waitFor();
  await page.fill('#registerMobileField [type="tel"]', '+1 555 0100');
  await page.fill('#registerPassword', 'first pass 1');
  await page.fill('#registerCfmPassword', 'first pass 1');
  await page.fill('#registerCaptcha', 'none');
  await page.check('#registerCheckbox');
  // The form refuses a number whose calling code it doesn't offer.
  await page.click('#registerBtn');
  await page.fill('#registerMobileField [aria-invalid="true"]', '+86 8123 4567');
  // The service refuses the captcha "none"; all else that was typed is still there.
  await page.fill('#registerCaptcha', await captchaAfter(page, () => page.click('#registerBtn')));
  await page.click('#registerBtn');
  await page.getByText('+86 81234567').waitFor();
  await page.fill('#verifyAuthCode', await lastCode());
  await page.click('#verifyCodeConfirmBtn');
  await pressOk(page, 'successfully verified');

  const captcha = await captchaAfter(page, () => page.click('#forgotPwA'));
  // The calling code +86 is already chosen beside the field, which takes the rest of the number.
  await page.fill('#resetPwMobileField [type="tel"]', '81234567');
  await page.fill('#resetPwCaptcha', captcha);
  await page.click('#resetPwBtn');
  await page.fill('#resetSetNewPassword', 'second pass 2');
  await page.fill('#resetSetCfmPassword', 'second pass 2');
  await page.fill('#resetVerifyAuthCode', await lastCode());
  await page.click('#resetPwSetNewConfirmBtn');
  await pressOk(page, 'successfully changed');

  await logIn(page, 'first pass 1');
  await page.getByText('Invalid account name or password').waitFor();
  await logIn(page, 'second pass 2');
  for (const note of LOBBY_NOTICES) await pressOk(page, note);

  await page.goto(`${address}#/updatepwd`);
  await page.fill('#changePwOldPassword', 'second pass 2');
  await page.fill('#changePwNewPassword', 'third pass 3');
  await page.fill('#changePwCfmNewPassword', 'third pass 3');
  await page.click('#changePwBtn');
  await page.getByRole('dialog').getByText('You must relogin').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('status').getByText('You must relogin').waitFor();
  expect(await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]))).not.toMatch(/pass \d/);
  await page.close();
});

test('a deposit pressed twice is filed once, and withdrawals go to banks even after a deposit of e-money', async () => {
  const page = await enter(browser, address, 'dewi', LOBBY_NOTICES);
  const sentForms: (string | null)[] = [];
  page.on('request', (request) => request.url().endsWith('Form.php') && sentForms.push(request.postData()));
  await page.getByRole('link', { name: 'cashier' }).click();
  await page.selectOption('#depFromPaymentMethod', 'EMONEY');
  await page.selectOption('#depFormToAcc', 'DompetKu | 081200990011');
  await page.selectOption('#depFormFromAcc', { index: 1 });
  await page.fill('#depFormDepositAmt', '160.9');
  await page.locator('#depositBtn').evaluate((button: HTMLElement) => {
    button.click();
    button.click();
  });
  await page.getByText('Your deposit request has been submitted').waitFor();

  await page.getByRole('button', { name: 'withdraw', exact: true }).click();
  await page.selectOption('#wdFormBankAcc', { index: 1 });
  await page.fill('#wdFormWithdrawAmt', '50');
  await page.click('#withdrawBtn');
  // The service takes no second request while the deposit is pending.
  await page.locator('.error-line').getByText('You have a pending request').waitFor();
  // Only whole amounts are sent, so 160.9 has become 160. `depositMethod` has a list of its own in the form, and is
  // BANK while nothing is chosen there.
  expect(sentForms).toEqual([
    expect.stringContaining('amt=160&depositMethod=BANK&paymentType=EMONEY'),
    expect.stringContaining('amt=50&paymentType=BANK'),
  ]);
  await page.close();
});

test('a photo is cut and uploaded, and a file that is no picture is refused', async () => {
  const page = await enter(browser, address, 'petra', LOBBY_NOTICES);
  await page.goto(`${address}#/update_head`);
  const choose = (buffer: Buffer) =>
    page.setInputFiles('#inputUpload', { name: 'me.jpg', mimeType: 'image/jpeg', buffer });
  await choose(Buffer.from('no picture'));
  await page.locator('.error-line').getByText('not a picture').waitFor();
  await choose(
    await sharp({ create: { width: 900, height: 1600, channels: 3, background: 'red' } })
      .jpeg()
      .toBuffer(),
  );
  await page.click('#uploadRotateImg');
  await page.click('#uploadSavePhoto');
  await page.locator('#royalHeader .photo[src*="/photos/"]').waitFor();
  const { width, height } = await sharp(service.world.accountNamed('petra')?.photo).metadata();
  // Photos are cut to this size before they are sent.
  expect([width, height]).toEqual([183, 182]);
  await page.close();
});

test('another language changes the open page, and the store that was open before', async () => {
  const page = await enter(browser, address, 'budi', LOBBY_NOTICES);
  await page.getByRole('link', { name: 'store' }).click();
  await page.locator('#storeSec iframe[src*="lang=en"]').waitFor();
  await page.getByRole('link', { name: 'settings' }).click();
  await page.getByRole('link', { name: 'preferences' }).click();
  await page.getByText('language', { exact: true }).click();
  const languageRequest = page.waitForRequest('**/setLang.php');
  await page.getByRole('button', { name: 'Bahasa Indonesia' }).click();
  expect((await languageRequest).postData()).toContain('lang=id');
  await page.locator('#storeSec iframe[src*="lang=id"]').waitFor({ state: 'attached' });
  expect(await page.textContent('#preferencesSec h1')).not.toBe('preferences');
  await page.close();
});

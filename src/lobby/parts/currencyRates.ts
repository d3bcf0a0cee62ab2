import { make, write } from '../../app/pages/elements';
import { initialPage } from '../../app/pages/fragments';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { checkNumCommas, getPreciseDecimalNum } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import { flagOf } from './currencyBar';
import { pageDialog } from './pageDialog';

/** The number of units whose worth is told, for currencies where it is not one: 1000 rupiah. */
const UNITS: Record<string, number> = { IDR: 1000 };

/** Tells what the given currencies are worth in the player's own. */
export async function showCurrencyRates(codes: Iterable<string | undefined>): Promise<void> {
  await pageDialog('xeRatesPopup', async () => {
    const [reply, body] = await Promise.all([
      ajaxJsonp('getCurrencyRate.php', {}),
      initialPage('XERatesPopup', 'dist/html/popup-xe-rates.html'),
    ]);
    if (!reply || !body) return undefined;
    const rows = rateRows(codes, reply.exRate ?? {});
    body
      .querySelector('.xe-table')
      ?.replaceChildren(...(rows.length ? rows : [make('li', 'soft', translate('No Data'))]));
    const time = new Date(reply.updateTime);
    write(body.querySelector('#xeUpdateDate'), Number.isNaN(time.getTime()) ? '' : time.toLocaleString());
    return { title: 'XE Rates', body };
  });
}

/** The rows of these currencies; `rates` has the worth of each in a common one. */
function rateRows(codes: Iterable<string | undefined>, rates: Record<string, number>): HTMLElement[] {
  const ownCode = store.get('userExCode') ?? '';
  return [...new Set(codes)].flatMap((code = '') => {
    const rate = Number(rates[code]) / Number(rates[ownCode]);
    return code === ownCode || !Number.isFinite(rate) ? [] : rateRow(code, ownCode, rate);
  });
}

/** The row that tells what units of a currency are worth in the player's own: "1,000 IDR ≈ 0.06 USD". */
function rateRow(code: string, ownCode: string, rate: number): HTMLElement {
  const units = UNITS[code] ?? 1;
  const amount = (value: number, currency: string) => make('span', '', `${checkNumCommas(value)} ${currency}`);
  return make(
    'li',
    '',
    amount(units, code),
    make('i', flagOf(code)),
    '≈',
    make('i', flagOf(ownCode)),
    amount(getPreciseDecimalNum(rate, units), ownCode),
  );
}

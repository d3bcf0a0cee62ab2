import { initialPage } from '../../app/fragments';
import { checkNumCommas, getPreciseDecimalNum } from '../../app/numbers';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { translate } from '../../app/texts';
import { flagOf } from './currencyBar';
import { make, write } from './elements';
import { pageDialog } from './pageDialog';

/** So many of a currency that is worth little. */
const UNITS: Record<string, number> = { IDR: 1000 };

/** Tells what the given currencies are worth in the player's own. */
export async function showCurrencyRates(codes: Iterable<string>): Promise<void> {
  const [reply, text] = await Promise.all([
    ajaxJsonp('getCurrencyRate.php', {}),
    initialPage('XERatesPopup', 'dist/html/popup-xe-rates.html'),
  ]);
  if (!reply || !text) return;
  const own = store.get<string>('userExCode') ?? '';
  const rows = [...new Set(codes)].flatMap((code) => {
    const rate = Number(reply.exRate[code]) / Number(reply.exRate[own]);
    return code === own || !Number.isFinite(rate) ? [] : rateRow(code, own, rate);
  });
  text
    .querySelector('.xe-table')
    ?.replaceChildren(...(rows.length ? rows : [make('li', 'soft', translate('No Data'))]));
  const time = new Date(reply.updateTime);
  write(text.querySelector('#xeUpdateDate'), Number.isNaN(time.getTime()) ? '' : time.toLocaleString());
  await pageDialog('xeRatesPopup', { title: 'XE Rates' }, text);
}

function rateRow(code: string, own: string, rate: number): HTMLElement {
  const units = UNITS[code] ?? 1;
  const amount = (value: number, currency: string) => make('span', '', `${checkNumCommas(value)} ${currency}`);
  return make(
    'li',
    '',
    amount(units, code),
    make('i', flagOf(code)),
    '≈',
    make('i', flagOf(own)),
    amount(getPreciseDecimalNum(units, rate), own),
  );
}

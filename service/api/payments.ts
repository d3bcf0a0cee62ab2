import type { Account } from '../model';
import { Refusal } from '../refusal';
import type { Backend, Endpoints } from './call';

/** The rupiah in one unit of the forms. */
const UNIT = 1000;
/** The least that can be paid in or out at once, in units. */
const LEAST = 10;
/** The most that can be paid in or out at once, in units. */
const MOST = 100_000;
/** The time that the operator needs to confirm a deposit. */
const CONFIRMING_MS = 10_000;

const OPERATOR_ACCOUNTS = [
  { paymentType: 'BANK', title: 'Bank Samudra', accountNumber: '8800112233', adminFee: 0 },
  { paymentType: 'BANK', title: 'Bank Pelita (full for today)', accountNumber: '8800445566', adminFee: 1 },
  { paymentType: 'EMONEY', title: 'DompetKu', accountNumber: '081200990011', adminFee: 2.5 },
] as const;
/** The account that takes no more money today. */
const FULL = OPERATOR_ACCOUNTS[1];

const accountsOf = ({ uid, name }: Account) => [
  { paymentType: 0, paymentName: 'Bank Samudra', accountHolder: name, accountNumber: `1020${uid}` },
  { paymentType: 0, paymentName: 'Bank Pelita', accountHolder: name, accountNumber: `3040${uid}` },
  { paymentType: 1, paymentName: 'DompetKu', accountHolder: name, accountNumber: `081277${uid}` },
];

const GEM_PACKS = [
  { pid: 1, gems: 100, price: 0.99 },
  { pid: 2, gems: 1200, price: 9.99 },
  { pid: 3, gems: 60_000, price: 399 },
];

/** The cashier: money comes into the player's first club and leaves from there. And gems for a club's credit. */
export function payments({ world }: Backend): Endpoints {
  const pending = new Set<Account>();
  const transfer = (account: Account, amount: number) =>
    world.books.pay(account, account.clubs[0] ?? 1, amount, { kind: 'transfer' }, 'IDR');

  /** The code with which a deposit or withdrawal is refused; 0 when it is fine. */
  function faultOf(account: Account, amount: number): number {
    if (pending.has(account)) return 31;
    if (!Number.isInteger(amount) || amount < LEAST) return 28;
    return amount > MOST ? 29 : 0;
  }

  return {
    'apis/ZQK/GetPlayerPaymentAccount.php': ({ account }) => ({ result: accountsOf(account) }),
    'apis/ZQK/GetCompanyPaymentAccount.php': () => ({ result: [...OPERATOR_ACCOUNTS] }),

    'getIAPProductions.php': () => ({ items: GEM_PACKS }),
    'setIAPTransaction.php': ({ account, fields }) => {
      const pack = GEM_PACKS.find(({ pid }) => String(pid) === fields.pid);
      if (!pack) throw new Refusal(1070, 'There is no such pack.');
      const isPaid = world.books.pay(account, fields.cid ?? '', -pack.price, { kind: 'gems', gems: pack.gems });
      if (!isPaid) throw new Refusal(1071, 'Your credit is too low.');
      account.gems += pack.gems;
      return { errCode: 0, totalGems: account.gems };
    },

    'apis/ZQK/DepositForm.php': ({ account, fields }) => {
      const receiver = OPERATOR_ACCOUNTS.find(({ accountNumber }) => accountNumber === fields.companyAccNum);
      if (!receiver || receiver.paymentType !== fields.paymentType || !fields.playerAccNum) return { errorcode: 17 };
      const amount = Number(fields.amt);
      const errorcode = receiver === FULL ? 30 : faultOf(account, amount);
      if (errorcode) return { errorcode };
      pending.add(account);
      setTimeout(() => {
        pending.delete(account);
        transfer(account, (amount * UNIT * (100 - receiver.adminFee)) / 100);
      }, CONFIRMING_MS / world.speed).unref();
      return { errorcode: 0 };
    },

    'apis/ZQK/WithdrawalForm.php': ({ account, fields }) => {
      const receiver = accountsOf(account).find(({ accountNumber }) => accountNumber === fields.playerAccNum);
      if (receiver?.paymentType !== 0) return { errorcode: 17 };
      const amount = Number(fields.amt);
      return { errorcode: faultOf(account, amount) || (transfer(account, -amount * UNIT) ? 0 : 29) };
    },
  };
}

import { type Account, ClubId } from '../model';
import { Refusal } from '../refusal';
import type { Backend, Endpoints } from './call';

/** The rupiah in one unit of the amounts that the cashier's forms send. */
const UNIT = 1000;
/** The least that can be paid in or out at once, in units. */
const LEAST = 10;
/** The most that can be paid in or out at once, in units. */
const MOST = 100_000;
/** The time that the operator needs to confirm a deposit. */
const CONFIRMING_MS = 10_000;

/** The operator's accounts for deposits; `adminFee` is what a deposit costs, in per cent. */
const OPERATOR_ACCOUNTS = [
  { paymentType: 'BANK', title: 'Bank Samudra', accountNumber: '8800112233', adminFee: 0 },
  { paymentType: 'BANK', title: 'Bank Pelita (full for today)', accountNumber: '8800445566', adminFee: 1 },
  { paymentType: 'EMONEY', title: 'DompetKu', accountNumber: '081200990011', adminFee: 2.5 },
] as const;
/** The operator's account that takes no more money today. */
const FULL_ACCOUNT = OPERATOR_ACCOUNTS[1];

/** The numbers with which the cashier refuses a deposit or a withdrawal. */
const refusals = { unknownAccount: 17, tooLittle: 28, tooMuch: 29, fullAccount: 30, pending: 31 };

/** The accounts of a player with banks (`paymentType` 0), and his electronic purse (1). */
const accountsOf = ({ uid, name }: Account) => [
  { paymentType: 0, paymentName: 'Bank Samudra', accountHolder: name, accountNumber: `1020${uid}` },
  { paymentType: 0, paymentName: 'Bank Pelita', accountHolder: name, accountNumber: `3040${uid}` },
  { paymentType: 1, paymentName: 'DompetKu', accountHolder: name, accountNumber: `081277${uid}` },
];

/** The gems on sale, with their prices in the player's currency. */
const GEM_PACKS = [
  { pid: 1, gems: 100, price: 0.99 },
  { pid: 2, gems: 1200, price: 9.99 },
  { pid: 3, gems: 60_000, price: 399 },
];

/** The endpoints for buying gems, and of the cashier, who pays into the player's first club and out of it. */
export function payments({ world }: Backend): Endpoints {
  /** The players whose deposit the operator has not confirmed yet. */
  const pending = new Set<Account>();
  /** Pays the player in rupiah, or takes from him below 0; false when he has too little. */
  const transfer = (account: Account, amount: number) =>
    world.books.pay(account, account.clubs[0] ?? ClubId.globalLobby, amount, { kind: 'transfer' }, 'IDR');

  /** The number that refuses a deposit or withdrawal of so many units; 0 when only too little credit can stop it. */
  function refusalOf(account: Account, amount: number): number {
    if (pending.has(account)) return refusals.pending;
    if (!Number.isInteger(amount) || amount < LEAST) return refusals.tooLittle;
    return amount > MOST ? refusals.tooMuch : 0;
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
      if (!receiver || receiver.paymentType !== fields.paymentType || !fields.playerAccNum)
        return { errorcode: refusals.unknownAccount };
      const amount = Number(fields.amt);
      const errorcode = receiver === FULL_ACCOUNT ? refusals.fullAccount : refusalOf(account, amount);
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
      // Withdrawals go to banks only.
      if (receiver?.paymentType !== 0) return { errorcode: refusals.unknownAccount };
      const amount = Number(fields.amt);
      return { errorcode: refusalOf(account, amount) || (transfer(account, -amount * UNIT) ? 0 : refusals.tooMuch) };
    },
  };
}

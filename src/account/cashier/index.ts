import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { listOf } from '../../app/lists';
import { finder, make, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { format_date } from '../../app/texts/dates';
import { translate } from '../../app/texts/texts';
import { FooterTab, openPage } from '../../lobby/page';
import type { ReplyOf } from '../../wire/http';
import type { CashierResult } from '../../wire/http/account';
import { type Form, formOf } from '../parts/form';
import { tabs } from '../parts/tabs';
import './cashier.css';
import { outcome, wholeAmount } from './orders';

type PlayerAccount = ReplyOf<'apis/ZQK/GetPlayerPaymentAccount.php'>['result'][number];
type OperatorAccount = ReplyOf<'apis/ZQK/GetCompanyPaymentAccount.php'>['result'][number];
/** The kind of account from which the player deposits. */
type PaymentType = 'BANK' | 'EMONEY';

/** The time to read that a withdrawal is filed. The player is then logged out; after a deposit he stays logged in. */
const READING_MS = 1500;

/** The cashier, where the player files a deposit or a withdrawal. The money itself moves outside of the client. */
export async function lb_cashier(): Promise<void> {
  const page = await openPage({ key: 'cashier', path: 'dist/html/lobby_cashier.html', tab: FooterTab.cashier, build });
  page?.view.reset();
}

function build(root: HTMLElement) {
  const find = finder(root);
  tabs(find('#cashierTabsUL'), root)('deposit');
  const payment = find<HTMLSelectElement>('#depFromPaymentMethod');
  const deposit = depositForm(formOf(find('#cashierDeposit')), () => payment.value as PaymentType);
  const withdrawal = withdrawalForm(formOf(find('#cashierWithdraw')));

  let lastRequest = 0;
  async function loadAccounts(): Promise<void> {
    const request = ++lastRequest;
    const paymentType = payment.value;
    deposit.offer([], []);
    withdrawal.offer([]);
    const [playerReply, operatorReply] = await Promise.all([
      ajaxJsonp('apis/ZQK/GetPlayerPaymentAccount.php', {}),
      ajaxJsonp('apis/ZQK/GetCompanyPaymentAccount.php', {}),
    ]);
    if (request !== lastRequest) return;
    const accounts = listOf(playerReply?.result).filter(Boolean);
    deposit.offer(
      accounts.filter((account) => isBank(account) === (paymentType === 'BANK')),
      listOf(operatorReply?.result).filter((account) => account?.paymentType === paymentType),
    );
    // Money is paid out to banks only, whatever the player has chosen for his deposit.
    withdrawal.offer(accounts.filter(isBank));
  }
  payment.onchange = loadAccounts;

  return {
    reset() {
      payment.value = 'BANK';
      // The form proposes the present time for the transfer. `min` limits only the browser's calendar: the player may
      // type an earlier time.
      const now = format_date(Date.now(), 'YYYY-MM-DDTHH:mm');
      Object.assign(find('#depFormDateTime'), { min: now, value: now });
      void loadAccounts();
    },
  };
}

/** The number by which the service marks a player's account at a bank; the others hold e-money. */
const BANK_ACCOUNT = 0;
const isBank = ({ paymentType }: PlayerAccount) => Number(paymentType) === BANK_ACCOUNT;
const playerRow = (account: PlayerAccount) => [account.paymentName, account.accountHolder, account.accountNumber];

function depositForm(form: Form, payment: () => PaymentType) {
  const method = form.find<HTMLSelectElement>('#depMethods');
  const typedAccount = form.find('#otherText');
  const amount = form.find('#depFormDepositAmt');
  const time = form.find('#depFormDateTime');
  const fromAccount = accountChoice<PlayerAccount>(form.find('#depFormFromAcc'), playerRow);
  const toAccount = accountChoice<OperatorAccount>(
    form.find('#depFormToAcc'),
    ({ title, accountNumber }) => [title, accountNumber],
    (account) => write(form.find('#adminFee'), account?.adminFee ?? 0),
  );

  /** Whether the player types the number of his account instead of choosing it. */
  const isTyped = () => method.value === 'OTHER';
  function showFields(): void {
    if (payment() === 'BANK') method.value = 'BANK';
    form.find('#depMethodDiv').hidden = payment() === 'BANK';
    form.find('#depFromAccDiv').hidden = isTyped();
    form.find('#otherDiv').hidden = !isTyped();
  }
  method.onchange = showFields;

  form.onSubmit(async () => {
    const playerAccNum = (isTyped() ? typedAccount.value.trim() : fromAccount.chosen()?.accountNumber) ?? '';
    const companyAccNum = toAccount.chosen()?.accountNumber ?? '';
    const amt = wholeAmount(amount.value);
    const isFine = form.passes(
      [
        isTyped()
          ? [playerAccNum, typedAccount, 'Please key in from account']
          : [playerAccNum, fromAccount.field, 'Please select from account'],
        [companyAccNum, toAccount.field, 'Please select to account'],
        [time.value, time, 'Please key in date'],
        [amt, amount, 'Please key in amount'],
      ],
      'error',
    );
    if (!isFine) return;
    const order = {
      amt,
      depositMethod: method.value as 'BANK' | 'PHONE' | 'OTHER',
      paymentType: payment(),
      playerAccNum,
      companyAccNum,
      transactionDate: `${time.value}:00`,
    };
    if (tellOutcome(form, 'deposit', await ajaxJsonp('apis/ZQK/DepositForm.php', order, form.requestOptions())))
      amount.value = '';
  });

  return {
    offer(playerAccounts: PlayerAccount[], operatorAccounts: OperatorAccount[]) {
      form.clearComplaints();
      showFields();
      fromAccount.offer(playerAccounts);
      toAccount.offer(operatorAccounts);
    },
  };
}

function withdrawalForm(form: Form) {
  const amount = form.find('#wdFormWithdrawAmt');
  const bankAccount = accountChoice<PlayerAccount>(form.find('#wdFormBankAcc'), playerRow, (account) => {
    write(form.find('#wdBankName'), account?.paymentName ?? '');
    write(form.find('#wdAccountHolder'), account?.accountHolder ?? '');
    write(form.find('#wdAccountNumber'), account?.accountNumber ?? '');
  });

  form.onSubmit(async () => {
    const account = bankAccount.chosen();
    const amt = wholeAmount(amount.value);
    const isFine = form.passes(
      [
        [account, bankAccount.field, 'Please select your bank'],
        [amt, amount, 'Please key in amount'],
      ],
      'error',
    );
    if (!isFine || !account) return;
    const order = { amt, paymentType: 'BANK', playerAccNum: account.accountNumber } as const;
    if (!tellOutcome(form, 'withdrawal', await ajaxJsonp('apis/ZQK/WithdrawalForm.php', order, form.requestOptions())))
      return;
    amount.value = '';
    setTimeout(() => $app.logout(false, 'cashier'), READING_MS);
  });
  return bankAccount;
}

/** Tells the player what became of his request; true when it is filed. */
function tellOutcome(form: Form, kind: 'deposit' | 'withdrawal', reply: CashierResult | undefined): boolean {
  if (!reply) return false;
  const notice = outcome(kind, reply.errorcode);
  if (notice.class === 'success') showNotice(notice);
  else form.complain(notice.msg, notice.class);
  return notice.class === 'success';
}

/**
 * Makes a list from which the player chooses an account. At first it only asks him to; `rowOf` gives an account's
 * texts.
 */
function accountChoice<Account>(
  field: HTMLSelectElement,
  rowOf: (account: Account) => string[],
  onChoose?: (account: Account | undefined) => void,
) {
  let accounts: Account[] = [];
  // The first entry of the list is the invitation to choose.
  const chosen = () => accounts[field.selectedIndex - 1];
  field.onchange = () => onChoose?.(chosen());
  return {
    field,
    chosen,
    offer(next: Account[]) {
      accounts = next;
      const invitation = Object.assign(make('option', '', translate('select account', 'capitalize')), { hidden: true });
      field.replaceChildren(invitation, ...next.map((account) => make('option', '', rowOf(account).join(' | '))));
      field.selectedIndex = 0;
      onChoose?.(undefined);
    },
  };
}

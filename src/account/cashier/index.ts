import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { listOf } from '../../app/lists';
import { finder, make, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { format_date } from '../../app/texts/dates';
import { translate } from '../../app/texts/texts';
import { openPage } from '../../lobby/page';
import type { ReplyOf } from '../../wire/http';
import type { CashierResult } from '../../wire/http/account';
import { type Form, formOf } from '../parts/form';
import { tabs } from '../parts/tabs';
import './cashier.css';
import { outcome, wholeAmount } from './orders';

type PlayerAccount = ReplyOf<'apis/ZQK/GetPlayerPaymentAccount.php'>['result'][number];
type OperatorAccount = ReplyOf<'apis/ZQK/GetCompanyPaymentAccount.php'>['result'][number];
type Payment = 'BANK' | 'EMONEY';

/** The time to read that the withdrawal is filed, before the logout. */
const READING_MS = 1500;

/** The cashier, where the player files a deposit or a withdrawal. The money moves elsewhere. */
export async function lb_cashier(): Promise<void> {
  const page = await openPage({ key: 'cashier', path: 'dist/html/lobby_cashier.html', tab: 2, build });
  page?.view.reset();
}

function build(root: HTMLElement) {
  const find = finder(root);
  tabs(find('#cashierTabsUL'), root)('deposit');
  const payment = find<HTMLSelectElement>('#depFromPaymentMethod');
  const deposit = depositForm(formOf(find('#cashierDeposit')), () => payment.value as Payment);
  const withdrawal = withdrawalForm(formOf(find('#cashierWithdraw')));

  let lastRequest = 0;
  async function loadAccounts(): Promise<void> {
    const request = ++lastRequest;
    const kind = payment.value;
    deposit.offer([], []);
    withdrawal.offer([]);
    const [own, operators] = await Promise.all([
      ajaxJsonp('apis/ZQK/GetPlayerPaymentAccount.php', {}),
      ajaxJsonp('apis/ZQK/GetCompanyPaymentAccount.php', {}),
    ]);
    if (request !== lastRequest) return;
    const accounts = listOf(own?.result).filter((account) => account && isBank(account) === (kind === 'BANK'));
    deposit.offer(
      accounts,
      listOf(operators?.result).filter((account) => account?.paymentType === kind),
    );
    withdrawal.offer(accounts);
  }
  payment.onchange = loadAccounts;

  return {
    reset() {
      payment.value = 'BANK';
      const now = format_date(Date.now(), 'YYYY-MM-DDTHH:mm');
      Object.assign(find('#depFormDateTime'), { min: now, value: now });
      void loadAccounts();
    },
  };
}

const isBank = ({ paymentType }: PlayerAccount) => Number(paymentType) === 0;
const playerRow = (account: PlayerAccount) => [account.paymentName, account.accountHolder, account.accountNumber];

function depositForm(form: Form, payment: () => Payment) {
  const method = form.find<HTMLSelectElement>('#depMethods');
  const typedAccount = form.find('#otherText');
  const amount = form.find('#depFormDepositAmt');
  const time = form.find('#depFormDateTime');
  const from = accountChoice<PlayerAccount>(form.find('#depFormFromAcc'), playerRow);
  const to = accountChoice<OperatorAccount>(
    form.find('#depFormToAcc'),
    ({ title, accountNumber }) => [title, accountNumber],
    (account) => write(form.find('#adminFee'), account?.adminFee ?? 0),
  );

  const isTyped = () => method.value === 'OTHER';
  function showFields(): void {
    if (payment() === 'BANK') method.value = 'BANK';
    form.find('#depMethodDiv').hidden = payment() === 'BANK';
    form.find('#depFromAccDiv').hidden = isTyped();
    form.find('#otherDiv').hidden = !isTyped();
  }
  method.onchange = showFields;

  form.onSubmit(async () => {
    const playerAccNum = (isTyped() ? typedAccount.value.trim() : from.chosen()?.accountNumber) ?? '';
    const companyAccNum = to.chosen()?.accountNumber ?? '';
    const amt = wholeAmount(amount.value);
    const isFine = form.passes(
      [
        isTyped()
          ? [playerAccNum, typedAccount, 'Please key in from account']
          : [playerAccNum, from.field, 'Please select from account'],
        [companyAccNum, to.field, 'Please select to account'],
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
    offer(own: PlayerAccount[], operators: OperatorAccount[]) {
      form.clearComplaints();
      showFields();
      from.offer(own);
      to.offer(operators);
    },
  };
}

function withdrawalForm(form: Form) {
  const amount = form.find('#wdFormWithdrawAmt');
  const bank = accountChoice<PlayerAccount>(form.find('#wdFormBankAcc'), playerRow, (account) => {
    write(form.find('#wdBankName'), account?.paymentName ?? '');
    write(form.find('#wdAccountHolder'), account?.accountHolder ?? '');
    write(form.find('#wdAccountNumber'), account?.accountNumber ?? '');
  });

  form.onSubmit(async () => {
    const account = bank.chosen();
    const amt = wholeAmount(amount.value);
    const isFine = form.passes(
      [
        // While the player deposits e-money, the list holds accounts that nothing can be withdrawn to.
        [account && isBank(account), bank.field, 'Please select your bank'],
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
  return bank;
}

/** Tells the player what became of his request; true when it is filed. */
function tellOutcome(form: Form, kind: 'deposit' | 'withdrawal', reply: CashierResult | undefined): boolean {
  if (!reply) return false;
  const notice = outcome(kind, reply.errorcode);
  if (notice.class === 'success') showNotice(notice);
  else form.complain(notice.msg, notice.class);
  return notice.class === 'success';
}

/** A list of accounts of which none is chosen at first. */
function accountChoice<Account>(
  field: HTMLSelectElement,
  rowOf: (account: Account) => string[],
  onChoose?: (account: Account | undefined) => void,
) {
  let accounts: Account[] = [];
  const chosen = () => accounts[field.selectedIndex - 1];
  field.onchange = () => onChoose?.(chosen());
  return {
    field,
    chosen,
    offer(next: Account[]) {
      accounts = next;
      const none = Object.assign(make('option', '', translate('select account', 'capitalize')), { hidden: true });
      field.replaceChildren(none, ...next.map((account) => make('option', '', rowOf(account).join(' | '))));
      field.selectedIndex = 0;
      onChoose?.(undefined);
    },
  };
}

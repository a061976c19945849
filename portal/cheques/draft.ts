// Drafts in any currency, and manager's cheques, for a registered beneficiary or for one who is typed in.
import { answerTo, ifAnswered } from '../shell/answers';
import { refuse, text } from '../shell/ask';
import { offer } from '../shell/choices';
import { get, isOn, isViewMode } from '../shell/fields';
import {
  change,
  defineButtons,
  defineForm,
  join,
  lookup,
  pick,
  readFrom,
  type Fill,
  type Patch,
  type Row,
  type Rule,
  type Rules,
  type Sent,
  type Step,
} from '../shell/form';
import { bringCurrency } from '../payments/core/amounts/currency';
import { askLibrary, verdictIn } from '../payments/core/payee/library';
import { openedPayee } from '../payments/core/payee/opened';
import { templateDelete } from '../payments/core/templates/stored';
import { instrument, payOutIn, amountsGone } from './instrument';
import { draft, managersCheque } from '.';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';
import type { TransactionForm } from '../shell/transactions';

const [TYPED, REGISTERED] = ['ADHOC', 'REGIS'];

/** Lists and the bank's records have different names for the lines of an address. */
const address =
  (line: number) =>
  (row: Row): unknown =>
    row[`ADD_LINE${line}`] ?? row[`ADDRESS_${line}`];
/** Form field <- field of a registered beneficiary. */
const registered: Fill = {
  REG_BENE_NAME: 'ACCO_NAME',
  BENE_ACC_NAME: 'ACCO_NAME',
  REG_ALIAS_NAME: 'ALIAS_NAME',
  alias_name: 'ALIAS_NAME',
  REG_ADDRESS1: address(1),
  REG_ADDRESS2: address(2),
  REG_ADDRESS3: address(3),
  Address1: address(1),
  Address2: address(2),
  Address3: address(3),
  beneId: 'BENEID',
  TAX_ID: 'TAX_ID',
  FX_NO: 'FX_NO',
  PNE_NO: 'PNE_NO',
  MAIL_ADD: 'MAIL_ADD',
  BENE_BANK_COUNTRY_D: 'INPUT_BENE_COUNTRY',
  INPUT_BENE_COUNTRY_COD: 'COUNTRY_CODE',
};
/** What the form shows of a registered beneficiary. */
const known = ['REG_ALIAS_NAME', 'REG_ADDRESS1', 'REG_ADDRESS2', 'REG_ADDRESS3'];
/** The fields for registering a typed beneficiary. */
const registration = ['beneId', 'BENE_ALIAS_NAME', 'Address1', 'Address2', 'Address3', 'FX_NO', 'PNE_NO', 'TAX_ID', 'MAIL_ADD'];
const isTyped = (fm: FormManager): boolean => get(fm, 'payee_type') === TYPED;
const isToBeRegistered = (fm: FormManager): boolean => isTyped(fm) && isOn(fm, 'pay_reg_flag');

/** Removes all values of the payee before. */
const noPayee: Patch = { reset: [...new Set([...Object.keys(registered), ...registration, 'BENE_BANK_COUNTRY'])] };

/** Where papers can be collected, if the bank says so with the form's values. Otherwise the form describes the branches itself. */
const offerBranches: Rule = (fm, reply: Row = {}) => {
  const { COLLECTION_BRANCH_DTLS: branches = reply.COLLECTION_BRANCH_DTLS } = fm.model.md;
  if (!branches) return;
  offer(fm, 'COLL_BRANCH', branches, 'BRANCH_CODE', 'DESCRIPTION');
  // Else it would be sent with the payment.
  delete fm.model.md.COLLECTION_BRANCH_DTLS;
};

const checkAlias: Rule = async (fm, alias = '') => {
  if (!isToBeRegistered(fm)) return;
  if (!alias.trim()) return change(fm, { mark: { BENE_ALIAS_NAME: text('ERR_BENE_ALIAS_NAME') }, focus: 'BENE_ALIAS_NAME' });
  const answer = await answerTo(
    fm,
    ['BENE_ALIAS_NAME'],
    async () => (await ifAnswered(askLibrary('VALIDATE_ALIAS_NAME', { ALIAS_NAME: alias }))) ?? {},
  );
  if (!answer) return;
  // The answer "available" means that there is a beneficiary with this name.
  change(
    fm,
    verdictIn(answer) === 'AVAILABLE' ? { mark: { BENE_ALIAS_NAME: text('ERR_MSG_ALIASNAME_INVALID') } } : { unmark: ['BENE_ALIAS_NAME'] },
  );
};

interface Payment {
  form: TransactionForm;
  /** The bank needs an account number, though no account is credited. These numbers say what kind of payee it is. */
  account: string;
  accountIfTyped: string;
  /** The fields that are emptied when the paying account is removed. */
  ofAccount: string[];
  /** The list of beneficiaries needs no product. */
  isOneProduct?: boolean;
  on?: Rules;
}

function payTo({ form, account, accountIfTyped, ofAccount, isOneProduct, on = {} }: Payment): void {
  const { product, subProduct, function: functionCode } = form.codes;
  const kind = { INPUT_SUB_PRODUCT: subProduct, INPUT_FUNCTION_CODE: functionCode };
  const country = (fm: FormManager, name: string, field: string): Row => (get(fm, field) ? { [name]: get(fm, field) } : {});

  const beneficiary = lookup('REG_BENE_NAME', {
    params: (fm) => ({
      ...(isOneProduct ? {} : { INPUT_PRODUCT: product, PRODUCT_NAME: product }),
      ...kind,
      ...country(fm, 'INPUT_DEBIT_COUNTRY', 'INPUT_DEBIT_COUNTRY_COD'),
    }),
    fill: registered,
    clear: noPayee,
  });
  const takeOpened = (fm: FormManager): void => {
    const payee = openedPayee(fm);
    if (payee) change(fm, { set: { payee_type: REGISTERED, ...pick(payee, registered) } });
  };
  /** What was made in a window at a desk has the payee and the currency only under the names that all payments have. */
  const takeKnown = (fm: FormManager): void => {
    if (isTyped(fm) || get(fm, 'REG_BENE_NAME')) return;
    change(fm, { set: { REG_BENE_NAME: get(fm, 'BENE_ACC_NAME'), CREDIT_CURR: get(fm, 'CREDIT_CURR') || get(fm, 'BENE_CURRENCY') } });
  };
  const beforeAmount = (fm: FormManager): boolean => {
    change(fm, { set: { BENE_ACC_NO: account } });
    if (!isTyped(fm) || get(fm, 'CREDIT_CURR')) return true;
    change(fm, { set: { INPUT_DEBIT_AMOUNT: '0' } });
    return refuse('CREDIT_CCY_BENE_MAND_ERROR', 'LBL_MESSAGE');
  };
  const accountOf = ({ payee_type }: Row): string => (payee_type === TYPED ? accountIfTyped : account);
  const nameOf = ({ payee_type, BENE_ACC_NAME, REG_BENE_NAME }: Row): string => (payee_type === TYPED ? BENE_ACC_NAME : REG_BENE_NAME);
  const countryOf = ({ BENE_BANK_COUNTRY, BENE_BANK_COUNTRY_D = '' }: Row): string => BENE_BANK_COUNTRY || BENE_BANK_COUNTRY_D;
  const alias = (_: unknown, { payee_type, BENE_ALIAS_NAME = '', REG_ALIAS_NAME = '' }: Row): string =>
    payee_type === TYPED ? BENE_ALIAS_NAME : REG_ALIAS_NAME;
  const sent: Sent = {
    ...readFrom({ Address1: 'REG_ADDRESS1', Address2: 'REG_ADDRESS2', Address3: 'REG_ADDRESS3' }, ({ payee_type }) => payee_type !== TYPED),
    ...readFrom({
      BENE_CURRENCY: 'CREDIT_CURR',
      SEND_CONTACT_NO: 'TelephoneNo',
      phoneNo: 'PNE_NO',
      faxNo: 'FX_NO',
      taxId: 'TAX_ID',
      emailId: 'MAIL_ADD',
    }),
    REG_ALIAS_NAME: alias,
    alias_name: alias,
    BENE_BANK_COUNTRY: (_, data) => countryOf(data),
    COUNTRY_NAME: (_, data) => countryOf(data),
    BENE_ACC_NO: (_, data) => accountOf(data),
    BENE_AC_NO: (_, data) => accountOf(data),
    BENE_ACC_NAME: (_, data) => nameOf(data),
    BENE_AC_NAME: (_, data) => nameOf(data),
  };
  /** A draft with a typed payee has the account's currency: no other is known for certain. */
  const asDraft: Step = (fm, button) =>
    void (isTyped(fm) && (button.values = { BENE_CURRENCY: get(fm, 'DEBIT_CURR') || get(fm, 'INPUT_DEBIT_CURRENCY') }));

  const rules = instrument({
    form,
    payees: [TYPED, REGISTERED],
    ofAccount,
    sent,
    asDraft,
    beforeAmount,
    delivery: 'DELIVERY_METHOD',
    accountParams: (fm) => country(fm, 'INPUT_BENE_COUNTRY', 'INPUT_BENE_COUNTRY_COD'),
    shown: {
      REG_BENE_NAME: (fm) => !isTyped(fm),
      ...Object.fromEntries(known.map((field) => [field, (fm) => !isTyped(fm) && get(fm, field)])),
      BENE_ACC_NAME: isTyped,
      NOTE_EMAIL_PHNO: (fm) => !isViewMode(fm) && isToBeRegistered(fm),
      pay_reg_flag: (fm) => !isViewMode(fm) || isToBeRegistered(fm),
      ...whileSo(isToBeRegistered, ...registration),
    },
    on: join(
      beneficiary,
      {
        vyrpostmodelload: { form: [offerBranches, takeKnown, takeOpened] },
        vyrafterselect: { REG_BENE_NAME: [amountsGone, { set: { payee_type: REGISTERED } }] },
        vyrchange: {
          payee_type: [noPayee, { set: { pay_reg_flag: 'No' } }],
          pay_reg_flag: { reset: registration },
          BENE_ALIAS_NAME: checkAlias,
        },
      },
      on,
    ),
  });
  defineForm(rules);
}

payTo({ form: draft, account: '132', accountIfTyped: '432', ofAccount: ['CUST_REF'] });

/** A manager's cheque has the account's currency, unless the user chooses another. */
const inAccountCurrency = (fm: FormManager): void => {
  const currency = get(fm, 'INPUT_DEBIT_CURRENCY');
  if (currency && bringCurrency(fm, 'CREDIT_CURR', currency)) payOutIn(fm, currency);
};
payTo({
  form: managersCheque,
  account: '24',
  accountIfTyped: '24',
  ofAccount: ['CREDIT_CURR', 'BENE_CURRENCY', 'INPUT_CREDIT_AMOUNT_CURR'],
  isOneProduct: true,
  on: {
    // A form that comes back from its summary loads nothing, so this is needed here, too.
    vyrafterinitialized: { form: inAccountCurrency },
    vyrpostmodelload: { form: inAccountCurrency },
    vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: inAccountCurrency },
  },
});

defineButtons({ CONTAIN_TMPMG_DEL: { DELETE: [(_fm, button) => templateDelete(button)] } });

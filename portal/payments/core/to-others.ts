// A transfer to somebody else: to a registered beneficiary, or to a typed one, whose bank is searched. Its forms differ in few values.
import { refuse, text } from '../../shell/ask';
import { change, decides, join, merge, type Fill, type Form, type Ids, type Rule, type Rules, type Step } from '../../shell/form';
import { drop, needs, send } from '../../shell/steps';
import { findBank, type Kind } from '../banks';
import { payeeSent } from './payee/sent';
import { bookedRate, dropDeal } from './deal/booked-rate';
import { otherAccount } from './checks';
import { getCcyCutOffTime } from './amounts/currency';
import { firstOf, get, isEntered, isViewMode } from '../../shell/fields';
import { asSchedule, schedule } from './schedule/rules';
import { transfer, type Transfer } from './transfer';
import { asDraft, beneficiary, beneficiaryFields, keptPayee, registeredPayee, registrationFields, typedPayee } from './payee/beneficiary';
import { amountChosen, amountTyped, eitherAmount, sideSent } from './amounts/two-amounts';
import { noRate } from './amounts/rate';
import { whileSo } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

/** How a typed payee's bank is searched. `code` is the field for its code. */
interface BankOfPayee {
  kind: Kind;
  code: string;
  /** The search begins when a code is typed, without a press of the button. */
  atOnce?: boolean;
  /** The fields that the bank's row fills. */
  fields: Ids;
}

/** The usual field is that of the bank in between here. */
const payeeBic = 'SWIFT_CODE';

interface ToOthers extends Omit<Transfer, 'payeeBic'> {
  payees: readonly [typed: string, registered: string];
  bank?: BankOfPayee;
  /** Values of CHARGES_TO for which the user's own account pays charges. */
  charged?: Ids;
  /** Form field <- field of a beneficiary's row, besides the usual ones. */
  fill?: Fill;
  /** The fields for registering a typed payee, if they aren't the usual ones. */
  toRegister?: Ids;
  /** Further fields of this form that only say who a typed payee is. */
  typedOnly?: Ids;
  /** The draft of a standing instruction may still lack its days. */
  draftsLackDays?: true;
}

/** Marks the code if no bank was found for it: the user may have closed the search. */
export function bankFound(fm: FormManager, code: string): false | void {
  if (get(fm, 'BENE_BANK_NAME')) return;
  change(fm, { mark: { [code]: text('ERR_BANK_NOT_FOUND') }, focus: code });
  return false;
}

function bankRules({ kind, code, atOnce, fields }: BankOfPayee): Rules {
  // A bank's country decides how the account number is checked, so another bank checks it again.
  const chosen = (fm: FormManager) => fm.handlerEvent('vyrchange', 'BENE_AC_NO', get(fm, 'BENE_AC_NO'));
  const search = (fm: FormManager) =>
    findBank(kind, fm, { code: get(fm, code), fill: { BENE_BANK_NAME: 'BENE_BANK_NAME', [payeeBic]: 'SWIFT_CODE' }, chosen });
  // When the code is changed, what the bank before has filled goes.
  return join(decides(code), decides('payee_type', fields, 'COUNTRY_CODE'), {
    fills: { [code]: [...fields, 'COUNTRY_CODE', payeeBic] },
    vyrclick: { SEARCH_BTN: search },
    vyrchange: { [code]: (fm, value) => (atOnce && value ? search(fm) : undefined) },
  });
}

/** Sets the payment's currency. Amounts and rates were for the one before, and go. */
const currencyChosen: Rule = [(fm, currency: string) => change(fm, { choose: { INPUT_CREDIT_AMOUNT_CURR: currency } }), dropDeal];

export function toOthers(options: ToOthers): Required<Pick<Form, 'shown' | 'enabled' | 'sent' | 'on' | 'buttons'>> {
  const {
    form: { codes, container },
    payees,
    bank,
    charged = [],
    fill = {},
    toRegister = registrationFields,
    typedOnly = [],
  } = options;
  const [typed, registered] = payees;
  const shared = transfer({ payeeBic, question: ['ERR_CLEAR_WARN_MSG', 'LBL_CONFIRMATION'], ...options });
  const isTypedPayee = (fm: FormManager): boolean => get(fm, 'payee_type') === typed;

  /** Each account limits the choice of the other one by its country. */
  const asked =
    (field: string, country: string, more = {}) =>
    (fm: FormManager) => ({ ...shared.lookupParams, ...more, ...(get(fm, country) && { [field]: get(fm, country) }) });

  const systemChosen: Rule = (fm, system: string) => {
    if (!system) return change(fm, { empty: ['tstOptionValue'] });
    if (!get(fm, 'INPUT_DEBIT_ORG_ACC_NO') || !firstOf(fm, 'BENE_ACC_NO', 'BENE_AC_NO')) {
      change(fm, { empty: ['TST_OPTION', 'tstOptionValue'] });
      return void refuse('DEBIT_BENE_MAND_ERROR', 'LBL_MESSAGE');
    }
    change(fm, { set: { tstOptionValue: system } });
    return getCcyCutOffTime(fm, codes.subProduct, codes.function);
  };

  /** In some forms, registered payees also need their bank, in the same fields. */
  const needsBank = (fm: FormManager): boolean => isTypedPayee(fm) || (bank !== undefined && bank.code in fill);
  const bankKnown: Step = (fm) => (bank && needsBank(fm) ? bankFound(fm, bank.code) : undefined);

  const payee = beneficiary({
    lookupParams: shared.lookupParams,
    typed,
    wrongAccount: text('ERR_VALID_ACC_NUM'),
    registration: toRegister,
    fill: { INPUT_BENE_COUNTRY_COD: 'COUNTRY_CODE', PAYMENT_CURRENCY: fill.BENE_CURRENCY ?? beneficiaryFields.BENE_CURRENCY, ...fill },
  });
  return {
    sent: { ...sideSent, ...bookedRate.sent, ...payeeSent(typed, payeeBic, Object.keys(fill)) },
    shown: {
      ...shared.shown,
      ...whileSo((fm) => get(fm, 'payee_type') === registered, ...registeredPayee),
      ...whileSo(isTypedPayee, ...typedPayee, ...typedOnly),
      ...(bank && whileSo(needsBank, ...bank.fields)),
      SEARCH_BTN: (fm) => isEntered(fm) && needsBank(fm),
      CUT_OFF_STAT: (fm) => get(fm, 'CUT_OFF_STAT') && !isViewMode(fm),
      CHARGE_ACC_NUMBER: (fm) => charged.includes(get(fm, 'CHARGES_TO')),
      ...bookedRate.shown,
      ...keptPayee(typed, toRegister),
    },
    enabled: { ...shared.enabled, ...eitherAmount },
    on: join(shared.on, payee, bank ? bankRules(bank) : {}, bookedRate.on, {
      vyrbeforeload: {
        INPUT_DEBIT_ORG_ACC_NO: asked('INPUT_BENE_COUNTRY', 'INPUT_BENE_COUNTRY_COD', { BALANCE_REQUIRED: true }),
        BENE_ACC_NO: asked('INPUT_DEBIT_COUNTRY', 'INPUT_DEBIT_COUNTRY_COD'),
      },
      vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: dropDeal, BENE_ACC_NO: dropDeal },
      vyrchange: {
        PAYMENT_CURRENCY: currencyChosen,
        TST_OPTION: systemChosen,
        INPUT_DEBIT_AMOUNT: amountTyped('INPUT_DEBIT_AMOUNT'),
        INPUT_CREDIT_AMOUNT: [(fm, amount) => fm.model.setValue('payAmt', amount), amountTyped('INPUT_CREDIT_AMOUNT')],
        DEB_AMT_RADIO: [amountChosen('INPUT_DEBIT_AMOUNT'), noRate],
        PYMNT_AMT_RADIO: [amountChosen('INPUT_CREDIT_AMOUNT'), noRate],
      },
    }),
    buttons: merge(shared.buttons, {
      [container]: {
        SUBMIT: [bankKnown, ...shared.buttons[container].SUBMIT],
        READY_BATCH: [bankKnown, ...shared.buttons[container].READY_BATCH],
        SAVE_AS_DRAFT: [
          drop('INPUT_AVAILABLE_BAL', 'INPUT_AVAL_CREDIT'),
          asDraft,
          options.draftsLackDays ? asSchedule : schedule,
          needs('DEBIT_ACC_DRAFT_ERROR', 'INPUT_DEBIT_ORG_ACC_NO'),
          otherAccount,
          send,
        ],
      },
    }),
  };
}

// Several payments of up to six kinds, typed into one form and sent together.
import { stands } from '../../../framework/forms/standing';
import { codeParams, refuse, request, showFailure, text } from '../../shell/ask';
import { AMOUNTS, codesOf, get, isZero } from '../../shell/fields';
import { change, defineForm, isComplete, join, type Row, type Rule } from '../../shell/form';
import { amountWithCurrency } from '../../shell/payment-data';
import { launchTermsAndConditions } from '../../shell/terms';
import { lateness, tellLateness } from '../core/checks';
import { getFuncForSubProd } from '../core/codes';
import { added, addedOf, finish, isFinished, isFull, keepPayment, openKind, rowsOf } from './added';
import { chosenKind, inputs, kindOf, kinds, TYPE, type Kind } from './kinds';
import { emptyAll, emptyForNext, paymentIn, whatIsMeant } from './payment';
import { isAcrossCurrencies } from './questions';
import { rulesOf } from './rules';
import { closeKind, codes, isTyping, review } from './sending';
import { whileSo, type States } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

export { codes };

const chooseType: Rule = (fm, type = '') => {
  const kind = kindOf(type);
  change(fm, { unmark: [TYPE] });
  if (!kind) return;
  if (isFinished(fm, kind)) return change(fm, { mark: { [TYPE]: text('ERR_BLK_TXN_TYPE_VLD') } });
  emptyAll(fm);
  // A list without an empty entry shows its first one again, so that one has to be sent, too.
  for (const field of inputs(kind).map((name) => fm.findField(name))) if (field?.xtype === 'vyr-combobox') field.setValue?.(undefined);
  const { subProduct } = kind;
  const ofKind = codeParams({ product: 'PAYMNT', subProduct, function: getFuncForSubProd(subProduct) });
  Object.assign(fm.model.md, ofKind, { PAYMENT_MODE: subProduct, SI_OPTION: 'N' });
};

const add: Rule = async (fm) => {
  const kind = chosenKind(fm);
  if (!kind) return;
  // While the form waits for the bank, the user may change the payment, or a booked rate may go. What was meant then has to be added anew.
  const isStill = stands(() => [get(fm, TYPE), whatIsMeant(fm, kind)]);
  if (!(await isComplete(fm)) || !isStill()) return;
  if (isFull(fm, kind)) return void refuse('ERR_BLK_TXN_LIMIT');
  if (isZero(get(fm, AMOUNTS[0]))) return change(fm, { mark: { [`${kind.prefix}PAYMENT_AMOUNT`]: text('ERR_INVALID_PYMNT_AMT') } });
  const payment = paymentIn(fm, kind);
  if ([payment.INPUT_DEBIT_ACC_NO, payment.INPUT_DEBIT_ORG_ACC_NO].includes(payment.BENE_ACC_NO))
    return void refuse('DEBIT_BENE_SAME_ERROR');
  // The summary shows the chosen day, but after the cut-off time the payment leaves later.
  const isUnchanged = stands(() => [get(fm, TYPE), paymentIn(fm, kind)]);
  const late = await lateness(fm, payment.PAYMENT_CURRENCY).then((message = '') => message, showFailure);
  if (late === undefined || (late && !(await tellLateness(late))) || !isUnchanged()) return;
  const index = addedOf(fm, kind).length;
  fm.addNext(rowsOf(kind));
  keepPayment(
    fm,
    { kind, index, payment },
    {
      ADDED_TO: payment.BENE_ACC_NAME,
      ADDED_AMOUNT: amountWithCurrency(payment.PAYMENT_AMOUNT, payment.PAYMENT_CURRENCY),
      ADDED_FROM: payment.INPUT_DEBIT_ORG_ACC_NO,
    },
  );
  emptyForNext(fm, kind);
  change(fm, { hide: ['FORM_EXCHNG_RATE'] });
};

const finishKind: Rule = (fm) => {
  // It would be lost, and a finished kind takes no more.
  if (isTyping(fm)) return void refuse('ERR_BLK_TXN_NOT_ADDED');
  const kind = chosenKind(fm);
  if (kind) finish(fm, kind);
  closeKind(fm);
};

const takeLimits: Rule = (fm, { RESPONSE = {} }: Row = {}) => {
  for (const type of [...kinds.map((kind) => kind.type), 'TOTAL'])
    fm.model.md[`${type}_FORM_LIMIT`] = RESPONSE[`${type === 'CBFT' ? 'UKCBFT' : type}_FORM_LIMIT`];
  fm.model.md.CURRENT_BUSINESS_DATE = RESPONSE.CURRENT_BUSINESS_DATE;
};

const each = (state: (kind: Kind) => States): States => Object.assign({}, ...kinds.map(state));
/** A value of the payment that is being typed. */
const typed = (fm: FormManager, field: string): string => {
  const kind = openKind(fm);
  return kind ? get(fm, kind.prefix + field) : '';
};
const hasSome = (fm: FormManager): boolean => {
  const kind = openKind(fm);
  return kind !== undefined && addedOf(fm, kind).length > 0;
};

defineForm({
  formId: 'ONLINE_BULK_PAYMENT_FORM',
  shown: {
    ...each((kind) => whileSo((fm) => openKind(fm) === kind, ...inputs(kind))),
    ...each((kind) => ({ [rowsOf(kind)]: (fm) => addedOf(fm, kind).length })),
    ...whileSo((fm) => added(fm).length, 'TERMS_COND_CHK', 'TERMS_COND_LBL', 'TERMS_COND_HYP'),
    DEBIT_BENE_INFO: (fm) => typed(fm, 'INPUT_DEBIT_ORG_ACC_NO') || typed(fm, 'BENE_ACC_NAME'),
    AVAILABLE_BAL: (fm) => typed(fm, 'INPUT_DEBIT_ORG_ACC_NO'),
    BENE_ACC_NO: (fm) => typed(fm, 'BENE_ACC_NAME') && !openKind(fm)?.isCard,
    ADD_BLK_TXN: openKind,
    FINISH: hasSome,
  },
  enabled: {
    [TYPE]: (fm) => !hasSome(fm),
    ...each((kind) => ({
      [`${kind.prefix}CONTRACTS`]: (fm) => isAcrossCurrencies(fm, kind),
      [`${kind.prefix}INPUT_VALUE_DATE`]: (fm) => get(fm, `${kind.prefix}INPUT_DEBIT_ORG_ACC_NO`),
    })),
    NRI_PURPOSE_CODE: (fm) => get(fm, 'NRI_PAYMENT_TYPE') !== 'IMPS',
  },
  on: join(
    {
      vyrpreinitialize: {
        form: [
          {
            set: { IS_ONLINE_BULK_PAYMNT: 'Y' },
            hide: [...kinds.map(({ prefix }) => `${prefix}PAYMENT_AMT_COMP`), 'CUT_OFF_TIME', 'FORM_EXCHNG_RATE', 'DAILY_PAYMNT_LIMIT'],
          },
          // Payments that were added can only be read or removed. There is no row before the first one.
          () => Object.fromEntries(kinds.map((kind) => [rowsOf(kind), { readOnly: true, initialMultiplicity: '0' }])),
        ],
      },
      vyrpremodelload: { form: () => request(codes, 'INIT_ACTION', { INPUT_LANGUAGE_ID: 'en_US' }) },
      vyrpostmodelload: { form: takeLimits },
      vyrchange: { [TYPE]: chooseType },
      vyrclick: {
        ADD_BLK_TXN: add,
        FINISH: finishKind,
        TERMS_COND_HYP: (fm) => launchTermsAndConditions(...(Object.values(codesOf(fm)) as [string, string, string])),
      },
    },
    ...kinds.map(rulesOf),
  ),
  buttons: { CONTAINER_BLKPYMT: { SUBMIT: [review] } },
});

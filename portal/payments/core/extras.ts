// Fields that only some banks have in their transfers. Where the form lacks them, nothing is asked or checked.
import { isOnPhone } from '../../../framework/core/binding';
import { numutil } from '../../../framework/core/decimal';
import { answerTo, ifAnswered } from '../../shell/answers';
import { ask, text, type Codes } from '../../shell/ask';
import { change, type Ids, type Row, type Rule, type Rules } from '../../shell/form';
import { paymentUtility } from '../../shell/payment-data';
import { launchTermsAndConditions } from '../../shell/terms';
import { showCharges } from './amounts/charges';
import { showDialog } from './checks';
import { getTtypeDescription } from './choices';
import { firstOf, get, isOn, isViewMode, isZero, withoutCommas } from '../../shell/fields';
import { whileSo, type States } from '../../shell/shown';

/** The sides share the charges: what one of them bears, in percent, leaves the rest for the other. */
const shareOf =
  (side: string, other: string): Rule =>
  (fm, typed) => {
    const share = withoutCommas(String(typed ?? ''));
    if (!share || !get(fm, side)) return;
    const rest = numutil.sub('100', share).replace(/\.?0+$/, '');
    // The other share already fits: it has just been worked out from this one.
    if (get(fm, other) === rest) return;
    const limit = rest.startsWith('-') ? 'MAX' : isZero(share) ? 'MIN' : undefined;
    change(fm, limit ? { empty: [side] } : { unmark: [other], set: { [other]: rest } });
    if (limit) fm.markInvalid(side, text(`ERR_${side}_${limit}`));
  };

/** The shares only show when both sides bear charges. */
export const shares: States = whileSo((fm) => get(fm, 'CHARGES_TO') === 'SHA', 'FORM_CHARGES_SHARE', 'SENDER_SHARE', 'BENE_SHARE');

/** Asks whether this account may have standing instructions, as soon as the user wants one: they learn it before they fill in the rest. */
const mayRepeat: Rule = async (fm) => {
  if (!fm.findField('SI_ENTL_CHECK') || isViewMode(fm)) return;
  change(fm, { unmark: ['SI_OPTION'] });
  const account = get(fm, 'INPUT_DEBIT_ACC_NO');
  if (!account || !isOn(fm, 'SI_OPTION')) return;
  const codes: Codes = { product: 'PAYMNT', subProduct: 'RECPAY', function: 'RECUR', page: 'CONT_VALID' };
  const reply = await answerTo(fm, ['INPUT_DEBIT_ACC_NO', 'SI_OPTION'], () =>
    ifAnswered(ask<{ STATUS?: string }>(codes, 'SI_VAL', { ACC_NO: account })),
  );
  if (!reply) return;
  const isValid = reply.STATUS === 'VALID';
  change(fm, {
    set: { SI_ENTL_CHECK: isValid ? 'VALID' : 'NOT_VALID' },
    ...(!isValid && { mark: { SI_OPTION: text('ERR_SI_ENTL_CHECK') } }),
  });
};

const describeCompany =
  (codes: Codes): Rule =>
  async (fm) => {
    if (!fm.findField('CORPORATE_DETAILS') || isViewMode(fm)) return;
    const about = { REQ_FUNCTION_CODE: codes.function, REQ_PRODUCT_CODE: codes.product, REQ_SUB_PRODUCT_CODE: codes.subProduct };
    const question = { REQ_DATA: JSON.stringify(about), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'REQ_DATA' };
    const reply = await ifAnswered(ask<Row>(paymentUtility, 'GET_CORPORATE_DETAIL', question));
    if (!reply?.CORPORATE_DETAILS || fm.destroyed) return;
    const { CORPORATE_DETAILS } = reply;
    change(fm, { set: { CORPORATE_DETAILS } });
    // "Clear" must not empty this: it says who the user's company is.
    fm.firstData = { ...fm.firstData, CORPORATE_DETAILS };
  };

type Same = (known: string, contact: string) => boolean;
/** A number may stand there with the code of its country, or without. */
const isSameNumber: Same = (known, contact) => known.includes(contact);
const isSameAddress: Same = (known, contact) => known.trim().toLowerCase() === contact.trim().toLowerCase();

/** Who else hears of the payment. The payee does so anyway; their contacts may stand in one field, with commas. */
const somebodyElse =
  (field: string, isSame: Same, ...payee: Ids): Rule =>
  (fm, contact: string) => {
    const known = firstOf(fm, ...payee).split(',');
    if (!contact || !known.some((each) => isSame(each, contact))) return;
    change(fm, { reset: [field] });
    showDialog(text(`ERR_SAME_AS_BENE_${field}`));
  };

/** Whether somebody is to get the payment's advice. The bank reads that in a field of its own. */
export const adviceChosen: Rule = (fm, value) => change(fm, { set: { SEND_ADVICE: [value].flat()[0] === 'SEND_ADV' ? 'Y' : 'N' } });

const acceptTerms: Rule = (fm, accepted) => (accepted ? change(fm, { unmark: [isOnPhone() ? 'TI_DISC' : 'TERMS_N_COND'] }) : undefined);
const showTerms =
  ({ product, subProduct, function: functionCode }: Codes): Rule =>
  (fm) =>
    launchTermsAndConditions(product, subProduct, functionCode, get(fm, 'INPUT_DEBIT_COUNTRY_COD'));

export const extras = (codes: Codes): Rules => ({
  vyrafterinitialized: { form: [getTtypeDescription, showCharges, describeCompany(codes), mayRepeat] },
  vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: mayRepeat },
  vyrchange: {
    SI_OPTION: [{ empty: ['SI_ENTL_CHECK'] }, mayRepeat],
    SENDER_SHARE: shareOf('SENDER_SHARE', 'BENE_SHARE'),
    BENE_SHARE: shareOf('BENE_SHARE', 'SENDER_SHARE'),
    TI_DISC: acceptTerms,
    ADDL_MOBILENO: somebodyElse('ADDL_MOBILENO', isSameNumber, 'MOBILE_NO_VIEW', 'MOBILE_NO'),
    ADDL_EMAIL: somebodyElse('ADDL_EMAIL', isSameAddress, 'EMAIL_ADDR_VIEW', 'EMAIL_ADDR'),
  },
  vyrclick: { TI_DISC_ONE: showTerms(codes) },
});

// The other kind of the form for a transfer to another bank in the country: here the user chooses the clearing service.
import { answers, answerTo, isAnswered } from '../../shell/answers';
import { ask, orVerdict, refuse, text, told } from '../../shell/ask';
import { change, defineForm, join, merge, type Patch, type Rule } from '../../shell/form';
import { required } from '../../shell/steps';
import { BIC_OF_PAYEE } from '../core/payee/sent';
import { getCcyCutOffTime } from '../core/amounts/currency';
import { firstOf, get, isZero } from '../../shell/fields';
import { transfer } from '../core/transfer';
import { beneficiary, keptPayee, registeredPayee, typedPayee } from '../core/payee/beneficiary';
import { noRate } from '../core/amounts/rate';
import { oneOfTwoAmounts, onlyChosenAmount } from '../core/amounts/two-amounts';
import { domestic } from '../forms';
import { whileSo } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

const { codes } = domestic;

/**
 * The payee's account is in BENE_ACC_NO if it was chosen and in BENE_AC_NO if it was typed; either
 * will do.
 */
const hasAccounts = (fm: FormManager): boolean => Boolean(get(fm, 'INPUT_DEBIT_ORG_ACC_NO') && firstOf(fm, 'BENE_ACC_NO', 'BENE_AC_NO'));
/** The clearing services only take rupiahs. */
const inRupiahs = (service: string): Patch => ({ set: { TST_OPTION: service, tstOptionValue: service, BENE_CCY: 'IDR' } });
const cutOff = (fm: FormManager): Promise<void> => getCcyCutOffTime(fm, codes.subProduct, codes.function);

/** Loads the services that take this amount. If there is only one, it is chosen. */
export async function getLldDetails(fm: FormManager): Promise<void> {
  // An amount that the model doesn't hold at all ends here, before the bank is asked.
  const amount = fm.model.getValue<string>('INPUT_CREDIT_AMOUNT');
  if (amount === undefined) return;
  const answer = await answerTo(fm, ['INPUT_CREDIT_AMOUNT'], () =>
    orVerdict(
      ask<Record<string, string | undefined>>(codes, 'TST_INIT_ACTION', {
        INPUT_CREDIT_AMOUNT: amount,
        INPUT_CREDIT_AMOUNT_CURR: get(fm, 'INPUT_CREDIT_AMOUNT_CURR'),
      }),
      'errTxt',
    ),
  );
  // Without an answer, the service, its currency and LLD_VALIDATION stay as they were.
  if (!answer) return;
  const { errTxt, LLG_FLAG } = answer;
  // Set before the error is handled, so that a failed request leaves false behind and not the
  // result of an earlier amount.
  change(fm, { set: { LLD_VALIDATION: !errTxt } });
  if (errTxt)
    return void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message: text('Technical Error while Fetching LLG Flag') });
  // Only 'Y' leaves the choice to the user. Any other flag, also a missing one, fixes the service
  // to RTGS below.
  if (LLG_FLAG === 'Y') {
    // Another payee may have been chosen since, which has emptied the currency.
    const chosen = get(fm, 'TST_OPTION');
    // A service that is still chosen is written again together with IDR. If none is chosen,
    // tstOptionValue is emptied too, because the form fills TST_OPTION from it when it is shown.
    return change(fm, { enable: ['TST_OPTION'], ...(chosen ? inRupiahs(chosen) : { set: { tstOptionValue: '' } }) });
  }
  // For an amount of 5000 in the specs, this gives RTGS in IDR, and the field is locked. A later
  // amount with the flag 'Y' unlocks it and keeps RTGS.
  change(fm, { ...inRupiahs('RTGS'), disable: ['TST_OPTION'] });
  // The cut-off time is asked for after the service has been set. In the branch above nothing is
  // asked, since serviceChosen does so when the user picks a service.
  return cutOff(fm);
}
/** The amount that arrives decides, and the bank may still be working it out. */
const askForServices: Rule = async (fm) => {
  await answers(fm);
  // Both conditions are read after the wait, so they see the amount that a conversion has just
  // filled in. A zero amount or a missing account leaves the service alone.
  if (!isZero(get(fm, 'INPUT_CREDIT_AMOUNT')) && hasAccounts(fm)) await getLldDetails(fm);
};

/**
 * The choice is written first and taken back if either account is missing: TST_OPTION is emptied
 * and the user gets a message. With both accounts known, the cut-off time for the service is
 * loaded.
 */
const serviceChosen: Rule = (fm, service: string) => {
  change(fm, inRupiahs(service));
  if (hasAccounts(fm)) return cutOff(fm);
  change(fm, { empty: ['TST_OPTION'] });
  refuse('DEBIT_BENE_MAND_ERROR', 'LBL_MESSAGE');
};

const city: Patch = { unmark: ['CITY_NAME', 'BENE_BANK_NAME'] };

/**
 * Passed both to beneficiary and to keptPayee, so the two work on the same fields.
 */
const registration = ['beneId', 'BENE_ALIAS_NAME', 'Address1', 'Address2', 'Address3'];

/**
 * Importing this module defines nothing; the domestic form gets this kind only when the function
 * is called. The parts common to transfers come from transfer, and its lookupParams feed
 * beneficiary, so the order of the two calls matters. Their handlers are joined with the ones for
 * clearing, which ask for the services again whenever an account or amount changes.
 */
export function chooseClearing(): void {
  // The first entry marks a typed payee. The form compares payee_type with it alone, so an empty
  // type shows the fields of a registered payee.
  const payees = ['Adhoc', 'Registered'] as const;
  const shared = transfer({
    form: domestic,
    off: 'No',
    limitBox: 'DAILY_PAYMNT_LIMIT',
    references: { plain: true },
    payees,
    allowsSameDay: true,
    // tstOptionValue is the copy that the visible field is restored from, which is why a service
    // is written to both fields.
    show: (fm) => change(fm, { show: ['TST_OPTION', 'CHARGES_TO'], set: { TST_OPTION: get(fm, 'tstOptionValue') } }),
  });
  const registered = beneficiary({
    lookupParams: shared.lookupParams,
    typed: payees[0],
    wrongAccount: text('ERR_VALID_ACC_NUM'),
    registration,
  });
  // Under SUBMIT, outstanding answers come first, because they may still choose the service. Then
  // a service is required, and only after that do the shared steps run.
  defineForm({
    formId: domestic.form,
    sent: shared.sent,
    enabled: { ...shared.enabled, ...onlyChosenAmount, CITY_NAME: (fm) => get(fm, 'BENE_BANK_NAME') },
    shown: {
      ...shared.shown,
      ...whileSo((fm) => get(fm, 'payee_type') !== payees[0], ...registeredPayee),
      ...whileSo((fm) => get(fm, 'payee_type') === payees[0], ...typedPayee, 'BENE_BANK_NAME', 'CITY_NAME', 'BRANCH_NAME'),
      // With any other value, also an empty one, the account for charges is hidden.
      CHARGE_ACC_NUMBER: (fm) => ['OUR', 'SHA'].includes(get(fm, 'CHARGES_TO')),
      ...keptPayee(payees[0], registration),
    },
    on: merge(
      join(shared.on, registered, oneOfTwoAmounts(), {
        vyrbeforeload: { INPUT_DEBIT_ORG_ACC_NO: { unmark: ['CHARGE_ACC_NUMBER'] } },
        vyrafterselect: {
          INPUT_DEBIT_ORG_ACC_NO: askForServices,
          BENE_ACC_NO: [noRate, askForServices],
          BENE_BANK_NAME: [
            (fm, { BANK_NAME, SWIFT_CODE = '' }) => change(fm, { set: { BENE_BANK_NAME: BANK_NAME, [BIC_OF_PAYEE]: SWIFT_CODE } }),
            { empty: ['CITY_NAME', 'BRANCH_NAME'], unmark: ['CITY_NAME'] },
          ],
        },
        vyrchange: {
          BENE_AC_NO: askForServices,
          INPUT_DEBIT_AMOUNT: askForServices,
          INPUT_CREDIT_AMOUNT: [(fm, amount) => fm.model.setValue('payAmt', amount), askForServices],
          TST_OPTION: serviceChosen,
        },
      }),
      {
        vyrclearlookup: {
          BENE_BANK_NAME: { ...city, empty: ['BENE_BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', BIC_OF_PAYEE] },
          BENE_ACC_NO: [registered.vyrclearlookup!.BENE_ACC_NO, { ...city, unmark: ['CITY_NAME', 'BENE_ACC_NO'] }],
        },
      },
    ),
    buttons: merge(shared.buttons, {
      [domestic.container]: {
        SUBMIT: [isAnswered, required({ TST_OPTION: 'ERR_CLEARING_SERVICE' }), ...shared.buttons[domestic.container].SUBMIT],
      },
    }),
  });
}

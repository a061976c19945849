// What an amount is worth in another currency, at the bank's rate.
import { formatNumberIn } from '../../framework/forms/formats';
import { answerTo } from '../shell/answers';
import { askRates, showFailure, text } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm, isComplete, type Row } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

/**
 * The names don't tell what is shown: the first field gets the converted amount, the second the
 * rate from source to target, and the third the reverse rate.
 */
const results = ['FX_RATE_SELL_RATE', 'FX_RATE_BUY_RATE', 'FX_RATE_CONV_AMT'];

/**
 * A function rather than a fixed object, so that `answerTo` can be given a way to read the form
 * anew, besides the values read at the start.
 */
const asked = (fm: FormManager): Row => ({
  debitCurrency: get(fm, 'FROM_CCY'),
  pymntCurrency: get(fm, 'TO_CCY'),
  amount: get(fm, 'AMOUNT_TO_CALC'),
  type: 'FX_RATE_CALC',
});

async function calculate(fm: FormManager): Promise<void> {
  if (!(await isComplete(fm))) return;
  // Read once before the request, so the currencies in the result's texts are those the bank was
  // asked about.
  const question = asked(fm);
  const { debitCurrency: from, pymntCurrency: to } = question;
  try {
    const reply = await answerTo(
      fm,
      () => asked(fm),
      () => askRates<Row>(question),
    );
    if (!reply) return;
    const { CONVERTED_AMOUNT, SRC_TRG_RATE, REVERSE_RATE } = reply;
    // From EUR to USD with the rates 1.25 and 0.8, the lines say that 1 EUR is 1.25 USD and 1 USD
    // is 0.8 EUR, with the numbers as `formatNumberIn` writes them.
    change(fm, {
      set: {
        FX_RATE_SELL_RATE: `${text('MSG_CONVERTED_AMOUNT')} ${formatNumberIn(String(CONVERTED_AMOUNT))}`,
        FX_RATE_BUY_RATE: `1 ${from} = ${formatNumberIn(String(SRC_TRG_RATE))} ${to}`,
        FX_RATE_CONV_AMT: `1 ${to} = ${formatNumberIn(String(REVERSE_RATE))} ${from}`,
      },
      show: ['FX_RATE_APP', ...results],
    });
  } catch (error) {
    showFailure(error);
  }
}

/** Hides the result when a value changes: it was for other values. */
const outdated = { hide: ['FX_RATE_APP'] };

// Hiding FX_RATE_APP is enough at the start and after a change; a new result shows it again
// together with its three lines.
defineForm({
  formId: 'FORM_FX_RATE_CALC',
  on: {
    vyrpreinitialize: { form: () => ({ FX_RATE_APP: { hidden: true } }) },
    vyrchange: { FROM_CCY: outdated, TO_CCY: outdated, AMOUNT_TO_CALC: outdated },
    vyrclick: { CALC_BTN: (fm) => void calculate(fm) },
  },
});

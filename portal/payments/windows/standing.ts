// Gives a standing instruction other days, or ends it.
import { amending, ending } from '../../bills/standing';
import { request, text } from '../../shell/ask';
import { join, type Rules, type Steps } from '../../shell/form';
import { inCurrency, item, needed, readOnly, section } from '../../shell/items';
import { opened, takeReply } from '../../shell/saved';
import { noMore, otherDays } from '.';
import { describeWindow } from './describe';
import { BUNDLE, frequency } from './items';
import { begins, sends } from './road';
import { asKnown, storedIn, type OwnWindow } from './stand-in';
import type { ItemMetadata } from '../../../framework/forms/items';

const facts = ['SI_REF_NO', 'INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NAME', 'BENE_ACC_NO'];

/**
 * Builds both windows for standing instructions: the same facts and amount on top, then the days
 * as the caller wants them. `sends` runs before the caller's steps, so the button already has its
 * codes and the status RA when they start. Without `clear` there is neither a CLEAR button nor a
 * step for it.
 */
function instructionWindow(window: OwnWindow, days: ItemMetadata[], on: Rules, submit: Steps, clear?: Steps): void {
  const amount = item('STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', inCurrency('INPUT_DEBIT_CURRENCY'));
  describeWindow(window, {
    bundleKey: BUNDLE,
    items: [section('SI_WHO', ...readOnly(...facts), amount), section('PAY_WHEN', item('STATIC_DATE', 'SI_FIRST_PAY_DATE'), ...days)],
    on: join(
      begins({
        // There is no `first`: an instruction exists already, so only a window opened with
        // Mode_Obj "edit" asks the bank for values.
        stored: (fm) => request(...storedIn(window, opened(fm), 'EDIT')),
        // Only DETAIL is translated; the rest of the reply stays as it came. `void` matters,
        // because begins would take a returned text for a refusal and close the window.
        takes: (fm, reply) => void takeReply(fm, reply.DETAIL ? { ...reply, DETAIL: asKnown(window, reply.DETAIL) } : reply),
      }),
      on,
    ),
    bar: { SUBMIT: text(`LBL_${window.id}_SUBMIT`, BUNDLE), ...(clear && { CLEAR: {} }) },
    steps: { SUBMIT: [sends(window, 'RA'), ...submit], ...(clear && { CLEAR: clear }) },
  });
}

instructionWindow(
  otherDays,
  [
    { ...frequency, blankText: text('Please Select Execution Frequency') },
    ...readOnly('FREQ_UNIT'),
    item('TEXT', 'SI_NO_PAY', { ...needed, maxLength: 3, vType: 'NUMERIC', blankText: text('Please enter no. of payments') }),
    item('DATE', 'SI_LAST_PAY_DATE', { ...needed, blankText: text('Please Select Date') }),
  ],
  amending.on,
  amending.submit,
  amending.clear,
);
// Whoever ends an instruction only reads its days, so even the frequency is in view mode, and
// there is nothing to clear.
instructionWindow(
  noMore,
  [{ ...frequency, mode: 'view' }, ...readOnly('FREQ_UNIT', 'SI_NO_PAY'), item('STATIC_DATE', 'SI_LAST_PAY_DATE')],
  ending.on,
  ending.submit,
);

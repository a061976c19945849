// Gives a standing instruction other days, or ends it.
import { amending, ending } from '../../bills/standing';
import { text } from '../../shell/ask';
import { get } from '../../shell/fields';
import { join, type Rules, type Steps } from '../../shell/form';
import { askStored, type OwnWindow } from './stand-in';
import { opened, take } from '../../shell/saved';
import { defineWindow } from '../../shell/window';
import { noMore, otherDays } from '.';
import { BUNDLE, frequency, item, needed, say, section } from './items';
import { isFresh, sends } from './road';
import type { ItemMetadata } from '../../../framework/forms/items';

const first = item('STATIC_DATE', 'SI_FIRST_PAY_DATE');

function instructionWindow(window: OwnWindow, days: ItemMetadata[], on: Rules, submit: Steps, clear?: Steps): void {
  const { id } = window;
  defineWindow({
    formId: id,
    title: say(id),
    bundleKey: BUNDLE,
    width: 760,
    bar: { SUBMIT: say(`${id}_SUBMIT`), ...(clear && { CLEAR: say('CLEAR') }) },
    items: [
      section(
        'SI_WHO',
        ...['SI_REF_NO', 'INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NAME', 'BENE_ACC_NO'].map((fact) => item('STATIC_TEXTAREA', fact)),
        item('STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', { linkedCurrComp: 'INPUT_DEBIT_CURRENCY', appendCurrencyMode: 'SUFFIX' }),
      ),
      section('PAY_WHEN', first, ...days),
    ],
    on: join(on, {
      vyrafterinitialized: {
        form: async (fm) => {
          if (isFresh(fm) && get(fm, 'Mode_Obj') === 'edit') take(fm, await askStored(window, opened(fm), 'EDIT'));
        },
      },
    }),
    buttons: { [id]: { SUBMIT: [sends(window, 'RA'), ...submit], CLEAR: clear ?? [] } },
  });
}

instructionWindow(
  otherDays,
  [
    { ...frequency, blankText: text('Please Select Execution Frequency') },
    item('TEXT', 'SI_NO_PAY', { ...needed, maxLength: 3, vType: 'NUMERIC', blankText: text('Please enter no. of payments') }),
    item('DATE', 'SI_LAST_PAY_DATE', { ...needed, blankText: text('Please Select Date') }),
  ],
  amending.on,
  amending.submit,
  amending.clear,
);
instructionWindow(
  noMore,
  [{ ...frequency, mode: 'view' }, item('STATIC_TEXTAREA', 'SI_NO_PAY'), item('STATIC_DATE', 'SI_LAST_PAY_DATE')],
  ending.on,
  ending.submit,
);

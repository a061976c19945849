// Drafts and manager's cheques at a desk where the bank describes no forms for them: payments that somebody collects, or gets by mail.
import { preferences } from '../../framework/core/preferences';
import { ask, refuse, text } from '../shell/ask';
import { offer } from '../shell/choices';
import { change, join, type Fill, type Row, type Rule, type Rules } from '../shell/form';
import { isReopened } from '../shell/open';
import { isKept } from '../shell/saved';
import { ACCOUNT } from '../payments/core/account';
import { amountTyped, onlyChosenAmount, type Amount } from '../payments/core/amounts/two-amounts';
import { crosses } from '../payments/core/deal/booked-rate';
import { get } from '../payments/core/fields';
import { amount, item, PAYEE, paymentWindow } from '../payments/windows/road';
import { isMail } from './book';
import { place } from './draft-for-place';
import { amountsGone, fitAmounts, payOutIn } from './instrument';
import { draftWindow, managersChequeWindow } from '.';
import type { ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';
import type { OwnWindow } from '../shell/own-windows';

/** Field <- field of the chosen beneficiary. */
const payee: Fill = {
  BENE_ACC_NO: 'BENE_ACC_NO',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_ACC_TYPE: 'ACC_TYPE',
  BENE_BANK: 'BANK_NAME',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  CUT_OFF_TIME: ({ CUT_OFF_TIME: time }) => (time ? `${text('LBL_CUT_OFF_STAT')}${time} ${text('LBL_CUT_OFF_STAT1')}` : ''),
};
const payeeAbroad: Fill = { ...payee, BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY', BENE_BANK_BIC: 'SWIFTCODE', CITY: 'INPUT_DEBIT_BANK_CITY' };

/** Both currencies must be known before an amount says anything. */
const typed = (field: Amount): Rule => [
  (fm, value) => {
    if (!value || (get(fm, PAYEE) && get(fm, ACCOUNT))) return;
    change(fm, { empty: [field] });
    return refuse('DEBIT_BENE_MAND_ERROR', 'LBL_MESSAGE');
  },
  amountTyped(field),
];

const offerBranches =
  ({ form }: OwnWindow): Rule =>
  async (fm) => {
    if (isKept(fm) || isReopened(fm)) return;
    const { COLLECTION_BRANCH_LIST } = await ask<Row>(form.codes, 'INIT_ACTION', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang() });
    offer(fm, 'collecBranch', COLLECTION_BRANCH_LIST, 'BRANCH_CODE', 'DESCRIPTION');
  };

const needed = { requiredInd: 'Y' } as const;
const panel = (itemId: string, ...children: ItemMetadata[]) => item('PANEL', itemId, { displayNmKey: '', children });
const line = (itemId: string, maxLength = 35) => item('TEXT', itemId, { ...needed, maxLength });
const choice = (itemId: string) => item('COMBO', itemId, { ...needed, includeSelectInd: 'Y' });
const isMailed = (fm: FormManager): boolean => isMail(get(fm, 'DELIVERY_METHOD'));

interface Instrument {
  fill: Fill;
  /** What else says where it is paid out. */
  places?: ItemMetadata[];
  /** Further lines of the address that it is sent to. */
  address?: ItemMetadata[];
  on: Rules;
}
const instrumentWindow = (window: OwnWindow, { fill, places = [], address = [], on }: Instrument): void =>
  paymentWindow(window, {
    payees: ['WGT_DRAFT_PAYEES', 'ACCO_NAME'],
    fill,
    facts: ['BENE_ACC_NAME', 'BENE_BANK', 'BENE_CURRENCY'],
    amounts: [
      ...places,
      item('RADIO_GROUP', 'AMOUNT_TYPE', { displayNmKey: '', rawKeys: ['DEBIT_AMOUNT', 'CREDIT_AMOUNT'], rawValues: ['D', 'C'] }),
      amount('INPUT_DEBIT_AMOUNT', 'INPUT_DEBIT_CURRENCY'),
      amount('INPUT_CREDIT_AMOUNT', 'INPUT_CREDIT_AMOUNT_CURR'),
      item('STATIC_TEXTAREA', 'RATE_CONV_11'),
    ],
    references: [
      item('RADIO_GROUP', 'DELIVERY_METHOD', { rawKeys: ['AT_BRNCH', 'BY_MAIL'], rawValues: ['AT_BRNCH', 'BY_MAIL'] }),
      panel('DELIVERY_BRANCH', choice('collecBranch'), line('authPerson'), line('icNo', 20)),
      panel(
        'DELIVERY_MAIL',
        line('AddressLine1', 70),
        item('TEXT', 'AddressLine2', { maxLength: 70 }),
        line('MAIL_PINCODE', 10),
        line('MAIL_STATE'),
        ...address,
      ),
    ],
    enabled: onlyChosenAmount,
    shown: {
      AMOUNT_TYPE: crosses,
      INPUT_CREDIT_AMOUNT: crosses,
      RATE_CONV_11: (fm) => crosses(fm) && get(fm, 'RATE_CONV_11'),
      CONVERTED: () => false,
      DELIVERY_BRANCH: (fm) => !isMailed(fm),
      DELIVERY_MAIL: isMailed,
    },
    on: join(
      {
        vyrpreinitialize: {
          form: ({ model: { md } }) =>
            void Object.assign(md, { AMOUNT_TYPE: md.AMOUNT_TYPE || 'D', DELIVERY_METHOD: md.DELIVERY_METHOD || 'AT_BRNCH' }),
        },
        vyrafterinitialized: { form: offerBranches(window) },
        vyrafterselect: { [ACCOUNT]: fitAmounts },
        vyrchange: {
          AMOUNT_TYPE: amountsGone,
          INPUT_DEBIT_AMOUNT: typed('INPUT_DEBIT_AMOUNT'),
          INPUT_CREDIT_AMOUNT: typed('INPUT_CREDIT_AMOUNT'),
        },
      },
      on,
    ),
  });

instrumentWindow(draftWindow, {
  fill: payeeAbroad,
  places: [choice('Address1'), choice('Address2')],
  address: [line('COUNTRY')],
  on: place,
});
instrumentWindow(managersChequeWindow, {
  fill: payee,
  on: { vyrafterselect: { [PAYEE]: (fm, { INPUT_DEBIT_CURRENCY }) => payOutIn(fm, INPUT_DEBIT_CURRENCY) } },
});

// The windows for drafts and manager's cheques at a desk, where the bank describes no forms for them.
import { preferences } from '../../framework/core/preferences';
import { ask } from '../shell/ask';
import { offer } from '../shell/choices';
import { get } from '../shell/fields';
import { join, type Fill, type Row, type Rule, type Rules } from '../shell/form';
import { isReopened } from '../shell/open';
import { isKept } from '../shell/saved';
import { draftWindow, managersChequeWindow, type OwnWindow } from '../payments/windows';
import { accountAtBank, cutOff, payeeAccount } from '../payments/windows/payees';
import { paymentWindow } from '../payments/windows/window';
import { item, needed, panel, section } from '../shell/items';
import { isMail } from './delivery';
import { place } from './draft-for-place';
import type { ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

/** Loads the list of branches with the first values of a new draft. */
const offerBranches =
  ({ codes }: OwnWindow): Rule =>
  async (fm) => {
    if (isKept(fm) || isReopened(fm)) return;
    const reply = await ask<Row>(codes, 'INIT_ACTION', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang() });
    // For manager's cheques the list has a frame around it.
    const { COLLECTION_BRANCH_LIST } = reply.CHEQUE_INIT_DATA ?? reply;
    offer(fm, 'collecBranch', COLLECTION_BRANCH_LIST, 'BRANCH_CODE', 'DESCRIPTION');
  };

const line = (itemId: string, maxLength = 35) => item('TEXT', itemId, { ...needed, maxLength });
const choice = (itemId: string) => item('COMBO', itemId, { ...needed, includeSelectInd: 'Y' });
const isMailed = (fm: FormManager): boolean => isMail(get(fm, 'DELIVERY_METHOD'));

interface Instrument {
  /** What the form for the same drafts calls a registered payee: on a phone, it opens in that one. */
  registered: string;
  fill: Fill;
  /** The fields for the place, for drafts that aren't paid out everywhere. */
  places?: ItemMetadata[];
  /** Further lines of the address to which the draft is sent. */
  address?: ItemMetadata[];
  on?: Rules;
}
const instrumentWindow = (window: OwnWindow, { registered, fill, places = [], address = [], on = {} }: Instrument): void =>
  paymentWindow(window, {
    payees: ['WGT_DRAFT_PAYEES', 'ACCO_NAME'],
    fill: { ...fill, CUT_OFF_TIME: cutOff('LBL_CUT_OFF_STAT1') },
    facts: ['BENE_ACC_NAME', 'BENE_BANK', 'BENE_CURRENCY'],
    eitherAmount: true,
    sections: [
      ...places,
      section(
        'DRAFT_DELIVERY',
        item('RADIO_GROUP', 'DELIVERY_METHOD', { displayNmKey: '', rawKeys: ['AT_BRNCH', 'BY_MAIL'], rawValues: ['AT_BRNCH', 'BY_MAIL'] }),
        panel('DELIVERY_BRANCH', choice('collecBranch'), line('authPerson'), line('icNo', 20)),
        panel(
          'DELIVERY_MAIL',
          line('AddressLine1', 70),
          item('TEXT', 'AddressLine2', { maxLength: 70 }),
          line('MAIL_PINCODE', 10),
          line('MAIL_STATE'),
          ...address,
        ),
      ),
    ],
    sent: { payee_type: (type) => type || registered, REG_BENE_NAME: () => undefined },
    shown: { DELIVERY_BRANCH: (fm) => !isMailed(fm), DELIVERY_MAIL: isMailed },
    on: join(
      {
        vyrpreinitialize: { form: ({ model: { md } }) => void (md.DELIVERY_METHOD ||= 'AT_BRNCH') },
        vyrafterinitialized: { form: offerBranches(window) },
      },
      on,
    ),
  });

instrumentWindow(draftWindow, {
  registered: 'Registered',
  fill: { ...accountAtBank, CITY: 'INPUT_DEBIT_BANK_CITY' },
  places: [section('DRAFT_PLACE', choice('Address1'), choice('Address2'))],
  address: [line('COUNTRY')],
  on: place,
});
instrumentWindow(managersChequeWindow, { registered: 'REGIS', fill: payeeAccount });

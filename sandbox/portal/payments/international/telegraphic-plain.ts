/*
 * Builds a shorter form for transfers abroad and registers it for HARBOUR, together with a script
 * set of its own. It takes its codes and currency field from telegraphic.ts and keeps that form's
 * ids, but has one address line and no section for a bank in between. The banks still come from
 * the WGT_BANKS_ABROAD list in telegraphic.ts, so a change there reaches this form too.
 */
import { formFor, needed } from '../../build';
import { countryNames } from '../../data/banks';
import type { Share } from '../../share';
import { costs, hidden, section } from '../sections';
import { listedDeal, lookup, toOthers, typedPayee } from '../to-others';
import { codes, everyCurrency } from './telegraphic';

/**
 * Only the first share that toOthers returns is taken. The id stays FORM_PAYMNT_CRTTT, which
 * kept.ts lists among the forms whose AMOUNT_TYPE is kept.
 */
const [own] = toOthers({
  id: 'FORM_PAYMNT_CRTTT',
  container: 'CONTAINER_CRTTT',
  title: ['Telegraphic transfer', 'حوالة خارجية'],
  codes,
  payee: ['Adhoc', 'Registered'],
  byBic: true,
  repeats: ['No', 'Yes'],
  bank: [
    ['COMBO', 'COUNTRY_NAME', ['Country of the bank', 'بلد البنك'], needed({ includeSelectInd: 'Y', choices: countryNames })],
    [
      'EDITABLE_LOOKUP',
      'BENE_BANK_NAME',
      ['Bank of the beneficiary', 'بنك المستفيد'],
      needed(lookup('WGT_BANKS_ABROAD', 'BANK_DESCRIPTION', codes)),
    ],
    ['STATIC', 'BRANCH_NAME', ['Branch', 'الفرع']],
    ['STATIC', 'SWIFT_CODE', ['BIC', 'رمز BIC']],
  ],
  typed: [
    ...typedPayee,
    ['CHECKBOX_GROUP', 'pay_reg_flag', undefined, { choices: { Y: ['Keep for the next payment', 'الاحتفاظ به للدفعات القادمة'] } }],
    ['TEXT', 'beneId', ['Short name', 'الاسم المختصر'], needed({ ...hidden, maxLength: 20 })],
    ['TEXT', 'Address1', ['Address', 'العنوان'], { ...hidden, maxLength: 34 }],
  ],
  amount: [everyCurrency],
  deal: listedDeal,
  more: [
    section(
      'PAY_HOW',
      ['Charges', 'الرسوم'],
      [
        'COMBO',
        'CHARGES_TO',
        ['Charges', 'الرسوم'],
        { choices: { Our: ['We pay', 'علينا'], Shared: ['Each pays their own', 'كل طرف يدفع رسومه'] } },
      ],
      [
        'EDITABLE_LOOKUP',
        'CHARGE_ACC_NUMBER',
        ['Account for charges', 'حساب الرسوم'],
        { ...hidden, ...lookup('WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO') },
      ],
    ),
    costs,
  ],
});

/** One company has the older telegraphic transfer, which goes through no other bank. */
export const plainTelegraphic: Share = {
  ...formFor('HARBOUR', own),
  scriptSets: { 'IMPL_PAYMNT_CRTTT HARBOUR': ['telegraphic-plain.js'] },
};

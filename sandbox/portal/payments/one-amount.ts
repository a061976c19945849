import { formFor, needed, type Item } from '../build';
import type { Share } from '../share';
import { limitOfDeclaration } from './international/declaration';
import { sides } from './sections';
import { letter, listedDeal, ofAccount, toOthers } from './to-others';

const activity: Item = [
  'COMBO',
  'ECONOMIC_ACTIVITY',
  ['What your company does', 'نشاط شركتك'],
  needed({
    includeSelectInd: 'Y',
    choices: { TRADE: ['Trade', 'تجارة'], FOOD: ['Food and fishing', 'أغذية وصيد'], OTHER: ['Something else', 'نشاط آخر'] },
  }),
];

const [own] = toOthers({
  id: 'FORM_PAYMNT_CRIBT_T',
  container: 'CONTAINER_CRIBT',
  title: ['Transfer within the bank', 'تحويل داخل البنك'],
  codes: ['PAYMNT', 'BKSIBT', 'CRIBT', 'PMNT_TRNFR', 'INBT'],
  payee: ['Adhoc', 'Registered'],
  repeats: letter.repeats,
  bank: [],
  amount: [['PANEL', 'PAY_CURRENCY', undefined, { items: [ofAccount, ...listedDeal] }], ...sides],
  deal: [],
  more: [activity],
});

/**
 * One company has its own version of the transfer within the bank: only one of its amounts can be typed, and large payments need an
 * economic activity.
 */
export const oneAmount: Share = {
  ...formFor('HARBOUR', own),
  scriptSets: { 'IMPL_PAYMNT_CRIBT HARBOUR': ['in-bank-one-amount.js'] },
  replies: { 'ECO_ACT_ACC CRIBT': limitOfDeclaration },
};

// A transfer within the United Kingdom: the sort code names the beneficiary's branch.
import { defineForm } from '../../shell/form';
import { toOthers } from '../core/to-others';
import { ukDomestic } from '../forms';

const pattern = toOthers({
  form: ukDomestic,
  off: 'N',
  limitBox: 'DAILY_PAYMNT_LIMIT',
  references: {},
  allowsSameDay: true,
  payees: ['ADHOC', 'REGIS'],
  charged: ['OUR', 'SHA'],
  bank: {
    kind: 'SORT',
    code: 'BRNCH_ADC_SORT_CODE',
    atOnce: true,
    fields: ['BRNCH_ADC_SORT_CODE', 'BENE_BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', 'COUNTRY_NAME'],
  },
});
defineForm({ formId: ukDomestic.form, ...pattern });

/*
 * Supplies both halves of the declaration: the fields to fill in and the answer whether an amount
 * calls for them. declarationOf returns one field set that starts hidden, for a form to place
 * among its sections. limitOfDeclaration converts the amount to euros and answers Y from the limit
 * on, the limit itself included: a result of 1000000 gives Y and 999999 gives N. The two share no
 * state; each form registers the answer under its own LLD_LIMIT_VALIDATION key.
 */
import { needed, type Item } from '../../build';
import type { Answer } from '../../share';
import type { Pair } from '../../words';
import { inEuro } from '../rates';
import { hidden } from '../sections';
import { countryNames } from '../../data/banks';

// What must be reported of larger payments abroad.

const choice = (choices: Record<string, Pair>) => ({ choices, includeSelectInd: 'Y' });

/** The forms have different values for "foreigner". */
export function declarationOf(foreign: string): Item {
  // Both nationality fields use these choices. The computed key makes the caller's word the value:
  // declarationOf('FOREIGN') offers Indonesian and FOREIGN, while the label stays "Another".
  // Passing 'Indonesian' would overwrite the first choice. The permit and native country fields
  // below are hidden in their own right, besides the set around them.
  const nationality = choice({ Indonesian: ['Indonesian', 'إندونيسي'], [foreign]: ['Another', 'أخرى'] });
  return [
    'FIELD-SET',
    'FORM_PAYMNT_CBFT_LLD',
    ['Declaration', 'الإقرار'],
    {
      ...hidden,
      items: [
        [
          'RADIO_GROUP',
          'IS_SENDER_BENE',
          ['Do we pay ourselves?', 'هل ندفع لأنفسنا؟'],
          needed({ choices: { Y: ['Yes', 'نعم'], N: ['No', 'لا'] } }),
        ],
        ['COMBO', 'SENDER_NATIONALITY', ['Our nationality', 'جنسيتنا'], needed(nationality)],
        ['TEXT', 'SENDER_KIMS', ['Our residence permit', 'تصريح إقامتنا'], needed({ ...hidden, maxLength: 20 })],
        ['COMBO', 'SENDER_NATIVE_COUNTRY', ['Our native country', 'بلدنا الأصلي'], needed({ ...hidden, ...choice(countryNames) })],
        ['COMBO', 'BENE_NATIONALITY', ['Nationality of the beneficiary', 'جنسية المستفيد'], needed(nationality)],
        ['TEXT', 'BENE_KIMS', ['Their residence permit', 'تصريح إقامة المستفيد'], needed({ ...hidden, maxLength: 20 })],
        ['COMBO', 'BENE_NATIVE_COUNTRY', ['Their native country', 'البلد الأصلي للمستفيد'], needed({ ...hidden, ...choice(countryNames) })],
        [
          'COMBO',
          'FINANCIAL_RELATIONSHIP_ONE',
          ['How are we related?', 'ما العلاقة بيننا؟'],
          needed(
            choice({ NONE: ['Not at all', 'لا علاقة'], GROUP: ['One group of companies', 'مجموعة شركات واحدة'], OWNER: ['Owner', 'مالك'] }),
          ),
        ],
        ['TEXT', 'FINANCIAL_RELATIONSHIP', ['In your own words', 'بكلماتك'], { maxLength: 35 }],
        [
          'COMBO',
          'BENE_CATEGORY',
          ['The beneficiary is', 'المستفيد هو'],
          needed(choice({ COMPANY: ['A company', 'شركة'], PERSON: ['A person', 'شخص'], STATE: ['A public body', 'جهة حكومية'] })),
        ],
      ],
    },
  ];
}

/** From this value on, the bank must report a payment. */
export const limitOfDeclaration: Answer = ({ params: { INPUT_CREDIT_AMOUNT: amount, INPUT_CREDIT_AMOUNT_CURR: currency } }) => ({
  success: 'true',
  ptrFlag: inEuro(amount, currency) >= 10_000_00 ? 'Y' : 'N',
});

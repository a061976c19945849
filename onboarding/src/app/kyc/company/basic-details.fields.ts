import { date, type Fields, multi, select, text, type Values } from '../../core/forms/fields';

const error = (name: string) => `BasicDetails.Validation.ENTER_VALID_${name}`;

/** The kind of business that none of the others describes. */
const allOthers = '27';

export const basicFields = {
  nature_of_business: { ...multi(error('BUSINESS'), 'natureOfBusinessLovList'), wide: true },
  all_others: {
    ...text(error('BUSINESS')),
    when: (values: Values) => (values['nature_of_business'] as readonly string[]).includes(allOthers),
    most: 100,
    wide: true,
  },
  country_of_operations: select(error('COUNTRY_OPERATIONS'), 'countryLovList'),
  country_of_headquarters: select(error('COUNTRY_HEADQUARTERS'), 'countryLovList'),
  residency_status: select(error('RESIDENCY_STATUS'), 'getResidentStatusLovList'),
  incorporate_date: date(error('INCORPORATE_DATE'), 'past'),
} satisfies Fields;

/** The licence may have been corrected since its date was taken over. But it may also be younger than the company, so both may stand. */
export const withDateOf = (licence: () => string) => ({
  ...basicFields,
  incorporate_date: {
    ...basicFields.incorporate_date,
    hint: ({ incorporate_date: date }: Values) => (date && licence() && date !== licence() ? 'BasicDetails.OTHER_DATE' : ''),
  },
});

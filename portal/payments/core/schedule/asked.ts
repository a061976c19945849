// Some banks work out the schedule of a standing instruction themselves.
import { preferences } from '../../../../framework/core/preferences';
import { answerTo } from '../../../shell/answers';
import { ask, type Codes } from '../../../shell/ask';
import { change } from '../../../shell/form';
import { get } from '../../../shell/fields';
import type { FormManager } from '../../../../framework/forms/manager';

interface ScheduleFields {
  first: string;
  frequency: string;
  last: string;
  payments: string;
}

const usual: ScheduleFields = { first: 'SI_FIRST_PAY_DATE', frequency: 'EXEC_FREQ', last: 'SI_LAST_PAY_DATE', payments: 'SI_NO_PAY' };

/** What the bank works out: the number of payments, or the day of the last one. */
type Wanted = 'payments' | 'last';

export const askSchedule =
  (codes: Codes, wanted: Wanted, fields = usual) =>
  async (fm: FormManager): Promise<void> => {
    const asked = () => ({
      FIRST_PAYDATE: get(fm, fields.first),
      FREQUENCY: get(fm, fields.frequency).replace(/^Select$/, ''),
      LAST_PAYDATE: get(fm, fields.last),
      NO_OF_PAY: get(fm, fields.payments),
    });
    const params = asked();
    const given = wanted === 'last' ? params.NO_OF_PAY : params.LAST_PAYDATE;
    if (!params.FIRST_PAYDATE || !params.FREQUENCY || !given) return;
    const answer = await answerTo(fm, asked, () =>
      ask<{ SI?: string }>(codes, 'CALC_NOPLPD', {
        ...params,
        INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
        // That of the days in the request and of the form that takes the answer. Read as the user writes days, 03/04 could become another one.
        DATE_FORMAT: 'd/m/Y',
        MODE: wanted === 'last' ? 'LPD' : 'NOP',
      }),
    );
    const found = answer?.SI?.split(',')[1];
    if (found) change(fm, { set: { [fields[wanted]]: found }, unmark: [fields[wanted]] });
  };

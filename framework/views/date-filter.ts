import { frameworkText, PRB } from '../core/bundles';
import { VFLR } from '../core/registries';
import type { FormManager } from '../forms/manager';
import type { ModelData } from '../forms/model';
import { firstDay, lastDay, type DateRange } from './filters';

// The form above a list that shows only a period of it: one that the bank names, or the user's own.

export const formId = 'VYR_FILTER_FORM';

/** What the view says about its date filter, and the list that the filter serves. */
export interface DateFilterConfig {
  COLUMN_ID: string;
  /** Two days with "|" between. The list begins with this period. */
  DEFAULT_FILTER?: string;
  /** The days that can be chosen. */
  GLOBAL_MIN_DATE?: string;
  MAX_DATE_RANGE?: string;
  /** Key of the text that says which date is filtered. */
  COL_NM_KEY?: string;
}
export interface Filtered {
  setDates(dates?: DateRange): void;
}

const [period, ownRange] = ['FILTER_COMBO', ['FILTER_FROMDATE', 'FILTER_TODATE']] as const;
const [from, to] = ownRange;

/** The days that the form's values mean. The user's own range may be open at one end. */
function readRange({
  FILTER_RADIO1,
  FILTER_COMBO,
  FILTER_RADIO2,
  FILTER_FROMDATE,
  FILTER_TODATE,
  COLUMN_ID,
}: ModelData): DateRange | undefined {
  const named = FILTER_RADIO1 === 'Y' && String(FILTER_COMBO ?? '').trim();
  const [first, last] = named ? named.split('|') : FILTER_RADIO2 === 'Y' ? [FILTER_FROMDATE, FILTER_TODATE] : [];
  return first || last ? { columnId: String(COLUMN_ID), from: String(first || firstDay), to: String(last || lastDay) } : undefined;
}

export const defaultRange = ({ COLUMN_ID, DEFAULT_FILTER }: DateFilterConfig): DateRange | undefined =>
  readRange({ COLUMN_ID, FILTER_RADIO1: 'Y', FILTER_COMBO: DEFAULT_FILTER });

/** The form's first values: the bank's period, or none. */
export const firstChoice = ({ COLUMN_ID, DEFAULT_FILTER = ' ' }: DateFilterConfig): ModelData => ({
  COLUMN_ID,
  FILTER_RADIO1: 'Y',
  [period]: DEFAULT_FILTER,
  FILTER_RADIO2: '',
  [from]: '',
  [to]: '',
});

const set = (fm: FormManager, values: ModelData): void => {
  for (const [id, value] of Object.entries(values)) fm.model.setValue(id, value);
};
const configOf = ({ additionalConfig }: FormManager): DateFilterConfig & { MULTI_VIEW: Filtered } => additionalConfig;

function freeLimits(fm: FormManager): void {
  const { GLOBAL_MIN_DATE, MAX_DATE_RANGE } = configOf(fm);
  for (const id of ownRange) {
    fm.setMinValue(id, GLOBAL_MIN_DATE);
    fm.setMaxValue(id, MAX_DATE_RANGE);
  }
}

/** A period can be chosen or typed. Filling in one of them clears the other, so that old days don't narrow the new choice. */
function choose(fm: FormManager, isOwn: boolean): void {
  fm.setEnabledFields([period], !isOwn);
  fm.setEnabledFields([...ownRange], isOwn);
  fm.clearInvalid(period);
  set(fm, isOwn ? { FILTER_RADIO1: '', [period]: ' ', FILTER_REF_TXN_NO: '' } : { FILTER_RADIO2: '', [from]: '', [to]: '' });
}

function apply(fm: FormManager): void {
  if (fm.isFormValid()) configOf(fm).MULTI_VIEW.setDates(readRange(fm.getModelData()));
}

function reset(fm: FormManager): void {
  const config = configOf(fm);
  freeLimits(fm);
  set(fm, firstChoice(config));
  choose(fm, false);
  config.MULTI_VIEW.setDates(defaultRange(config));
}

VFLR.registerListener(
  formId,
  class {
    constructor(private readonly config: { fm: FormManager }) {}

    registerHandlers(): void {
      const { fm } = this.config;
      fm.registerHandler('vyrpreinitialize', () => {
        const { GLOBAL_MIN_DATE: minValueDate, MAX_DATE_RANGE: maxValueDate, COL_NM_KEY: key = '' } = configOf(fm);
        const limits = { minValueDate, maxValueDate };
        const plainLbl = PRB.getBundleValue(PRB.COMMON, key) ?? frameworkText(key);
        return { [from]: limits, [to]: limits, ...(key && { FILTER_LABEL: { plainLbl } }) };
      });
      fm.registerHandler('vyrafterinitialized', () => fm.setEnabledFields([...ownRange], false));
      fm.registerHandler('vyrchange', 'FILTER_RADIO1', (_, __, ___, value) => void (value === 'Y' && choose(fm, false)));
      fm.registerHandler('vyrchange', 'FILTER_RADIO2', (_, __, ___, value) => void (value === 'Y' && choose(fm, true)));
      fm.registerHandler('vyrchange', period, (_, __, ___, value) => {
        if (String(value ?? '').trim()) set(fm, { [from]: '', [to]: '' });
        set(fm, { FILTER_REF_TXN_NO: String(value ?? '').split('|')[2] ?? '' });
      });
      // Neither day may pass the other.
      fm.registerHandler('vyrchange', from, (_, __, ___, value) => fm.setMinValue(to, value || configOf(fm).GLOBAL_MIN_DATE));
      fm.registerHandler('vyrchange', to, (_, __, ___, value) => fm.setMaxValue(from, value || configOf(fm).MAX_DATE_RANGE));
      fm.registerHandler('vyrdateclear', from, () => fm.setMinValue(to, configOf(fm).GLOBAL_MIN_DATE));
      fm.registerHandler('vyrdateclear', to, () => fm.setMaxValue(from, configOf(fm).MAX_DATE_RANGE));
      fm.registerHandler('vyrclick', 'FILTER_BUTTON', () => apply(fm));
      fm.registerHandler('vyrclick', 'FILTER_BUTTON_RESET', () => reset(fm));
    }
  },
);

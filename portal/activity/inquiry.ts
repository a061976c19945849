// Searches deposits, loan agreements and structures by type and status. The bank says which of these lists the user has.
import { TRB } from '../../framework/core/bundles';
import { entriesOf } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { request, text } from '../shell/ask';
import { fillList } from '../shell/choices';
import { change, type Row, type Rule } from '../shell/form';
import { defineWindow } from '../shell/window';
import { activityCodes } from './records';
import type { ControllerReply } from '../../framework/core/request';
import type { FormManager } from '../../framework/forms/manager';

/**
 * Builds a window with a type and a status to choose, above one panel for each list. When the
 * form's model has loaded, the bank's reply decides which types are offered and which one comes
 * first. Choosing a type fills the statuses, shows its list alone and loads it, while choosing a
 * status only loads the current list again. The lists take both values from the form's model just
 * before they load, so the model must be up to date by then.
 */
const WINDOW = 'INQUIRY_WINDOW';
const say = (key: string): string => text(key, TRB.CUSER);

const deposits = ['ACTIVE', 'MATURED'];
/** Inquiry type -> the list that shows it, and the statuses to choose from. */
const types: Record<string, [view: string, statuses: string[]]> = {
  TIMEDE: ['INVST_INQUIRY_VIEW', deposits],
  INVST_CD: ['INVST_INQUIRY_VIEW', deposits],
  UTD: ['INVST_INQUIRY_VIEW', deposits],
  LOAN_AGRMNTS: ['AGRMNT_INQUIRY_VIEW', ['ACTIVE', 'EXPIRED']],
  STRUCTS: ['CASH_CON_INQUIRY_VIEW', ['ACTIVE', 'SUSPENDED', 'TERMINATED']],
};
/**
 * Three types share INVST_INQUIRY_VIEW, so the five types give three views. Without the set, the
 * window would get that panel three times under one ID.
 */
const views = [...new Set(Object.values(types).map(([view]) => view))];

const offerTexts = (fm: FormManager, field: string, keys: string[]): void => fillList(fm, field, keys, (key) => say(`LBL_${key}`));

/** The type that the window begins with: of several lists that the bank marks, the last one counts. */
function firstType(records: readonly Row[]): string | undefined {
  // With no mark the first record counts. With no records at all the result is undefined, as no
  // type has an undefined view.
  const marked = records.findLast(({ DEFAULT_VIEW_IND }) => DEFAULT_VIEW_IND === 'Y') ?? records[0];
  // Where types share a list, the first in `types` wins: INVST_INQUIRY_VIEW gives TIMEDE.
  return Object.keys(types).find((type) => types[type][0] === marked?.VIEW_ID);
}

const begin: Rule = (fm, { response }: ControllerReply<{ ALL_RECORDS?: Row | Row[] }>) => {
  // Records of lists that this window lacks are dropped first, so that a mark on one of them can't
  // decide the first type.
  const records = entriesOf(response?.value?.ALL_RECORDS).filter(({ VIEW_ID }) => views.includes(VIEW_ID));
  const known = records.map(({ VIEW_ID }) => VIEW_ID);
  offerTexts(
    fm,
    'INQUIRY_TYPE',
    Object.keys(types).filter((type) => known.includes(types[type][0])),
  );
  change(fm, { choose: { INQUIRY_TYPE: firstType(records) } });
};

const chooseType: Rule = (fm, type = '') => {
  // An empty or unknown type stops here, because taking `types[type]` apart would throw.
  if (!Object.hasOwn(types, type)) return;
  const [view, statuses] = types[type];
  offerTexts(fm, 'STATUS_VAL', statuses);
  // The status is set before the reload, since `asked` reads it: after SUSPENDED for STRUCTS, a
  // change to LOAN_AGRMNTS begins with ACTIVE.
  change(fm, { set: { STATUS_VAL: statuses[0] }, hide: views.filter((each) => each !== view), show: [view] });
  fm.reloadData(view);
};

const chooseStatus: Rule = (fm) => fm.reloadData(types[fm.model.getValue('INQUIRY_TYPE')]?.[0]);

const asked = (fm: FormManager): Row => ({
  INQUIRY_TYPE: fm.model.getValue('INQUIRY_TYPE') ?? '',
  STATUS_VAL: fm.model.getValue('STATUS_VAL') ?? '',
});

defineWindow({
  formId: WINDOW,
  title: say('LBL_INQUIRY'),
  bundleKey: 'CUSER',
  width: 1000,
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [
    {
      itemId: 'INQUIRY_CHOICE',
      itemType: 'PANEL',
      displayNmKey: '',
      totalColumns: '2',
      children: [
        { itemId: 'INQUIRY_TYPE', itemType: 'COMBO' },
        { itemId: 'STATUS_VAL', itemType: 'COMBO' },
      ],
    },
    ...views.map((view) => ({
      itemId: view,
      itemType: 'WIDGETPANEL',
      widgetId: view,
      headerInd: 'Y',
      displayNmKey: '',
      visibleInd: 'N' as const,
    })),
  ],
  on: {
    vyrpremodelload: { form: () => request({ ...activityCodes, page: 'INQRY_LIST_VIEW_HEADER' }, 'INIT_ACTION') },
    vyrpostmodelload: { form: begin },
    vyrchange: { INQUIRY_TYPE: chooseType, STATUS_VAL: chooseStatus },
    vyrbeforeload: Object.fromEntries(views.map((view) => [view, asked])),
  },
  buttons: { [WINDOW]: { CLOSE: [(fm) => VYRFORMCONTAINER.closeForm(fm)] } },
});

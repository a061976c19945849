// Shows who did what, in this session or in a longer period.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { toUsersDate } from '../../framework/forms/formats';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import { text } from '../shell/ask';
import { fillList } from '../shell/choices';
import { defineList } from '../shell/list';
import { openForm } from '../shell/open';
import { defineWindow } from '../shell/window';
import { drawSteps } from './steps';
import type { ViewMetadata, ViewRecord } from '../../framework/views/model';
import { change, type Row, type Rule } from '../shell/form';
import { embedded } from '../shell/items';

/**
 * Defines a window that lists audit entries for a chosen period, and a second one that shows a
 * single entry. When the list's view changes, its widget and metadata are kept in `list`. The
 * period's change rule uses them to retitle the list and clear its filters, while the list's load
 * reads the period from the form's model. A click on an entry hands its row to the second window,
 * which draws it as one step.
 */
const WINDOW = 'AUDIT_LIST_VIEW_WINDOW';
const DETAILS = 'AUDIT_DETAILS_WINDOW';
const LIST = 'AUDIT_LIST_VIEW';
const session = 'AUDIT_USER_SESSION';
/**
 * Each code is also part of a label key: AUDIT_DATA_7D gets its text from LBL_AUDIT_DATA_7D, so a
 * new period needs such a label.
 */
const periods = ['AUDIT_DATA_7D', 'AUDIT_DATA_30D', 'AUDIT_DATA_13M', session];

const say = (key: string): string => text(key, TRB.CUSER);
const titleFor = (period: string): string => `${say('LBL_AUDIT_LIST')} : ${say(`LBL_${period}`)}`;

const begin: Rule = (fm) => {
  fillList(fm, 'COMBO_SELECT_VALUE', periods, (period) => say(`LBL_${period}`));
  change(fm, { choose: { COMBO_SELECT_VALUE: session } });
};

/** The list that currently shows. */
let list: { widget: MultiView; md: ViewMetadata } | undefined;

function showList(this: MultiView, _viewId: string, { VIEW_MD }: ViewRecord): void {
  // Assigns into VIEW_MD itself where there is one, so a title that `choosePeriod` sets later
  // reaches the view's own metadata.
  list = { widget: this, md: Object.assign(VIEW_MD ?? {}, { VIEW_DISPLAY_NM: say('LBL_AUDIT_LIST') }) };
  // Forgets the list only if it is still this one: a newer list may have taken its place before
  // this one is destroyed.
  this.registerListener(VWEC.VQAPPONDESTROY, () => void (list = list?.widget === this ? undefined : list));
}

/**
 * The default covers only undefined; an empty choice also counts as the session, through `||`.
 */
const choosePeriod: Rule = (fm, period = session) => {
  const title = titleFor(period || session);
  VYRFORMCONTAINER.getActiveFormContainer()?.setTitle?.(title);
  // Without a view there are no filters to clear, so the list is loaded, and `vyrbeforeload` adds
  // the period.
  if (!list?.widget.viewObj) return fm.reloadData(LIST);
  // A printed list only has its name, so that includes the period.
  list.md.VIEW_DISPLAY_NM = title;
  // Filters that were set for the period before would hide rows of this one.
  list.widget.clearFilters();
};

defineWindow({
  formId: WINDOW,
  title: titleFor(session),
  bundleKey: 'CUSER',
  width: 1100,
  bar: { CLOSE: say('LBL_CLOSE') },
  help: 'View_Audit_Help.htm',
  items: [{ itemId: 'COMBO_SELECT_VALUE', itemType: 'COMBO', displayNmKey: 'AUDIT_PERIOD' }, embedded(LIST, { headerInd: 'Y' })],
  on: {
    vyrafterinitialized: { form: begin },
    vyrchange: { COMBO_SELECT_VALUE: choosePeriod },
    vyrbeforeload: { [LIST]: (fm) => ({ COMBO_SELECT_VALUE: fm.model.getValue('COMBO_SELECT_VALUE') || session }) },
  },
  buttons: { [WINDOW]: { CLOSE: [(fm) => VYRFORMCONTAINER.closeForm(fm)] } },
});

const joined = (separator: string, ...parts: unknown[]): string => parts.filter(Boolean).join(separator);
/** The bank need not say more of an entry than its reference and its details. */
function drawEntry({ TXN_REF_NUM, ACTION_DESC, ACTION_DISPVAL, USER_NM, AUDIT_DATE = '', AUDIT_TIME, AUDIT_DETAILS }: Row): HTMLElement {
  const when = joined(' ', toUsersDate(AUDIT_DATE), AUDIT_TIME);
  // Empty parts drop out before the title is taken. Without ACTION_DESC, the user and time move up
  // to be the title, and the details follow as lines.
  const [title = '', ...lines] = [ACTION_DESC, joined(' · ', USER_NM, when), ...asList(AUDIT_DETAILS)].filter(Boolean);
  return drawSteps([{ mark: 'done', title, lines }], joined(' · ', TXN_REF_NUM, ACTION_DISPVAL));
}

defineWindow({
  formId: DETAILS,
  title: say('LBL_AUDIT_LIST'),
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [{ itemId: 'ENTRY', itemType: 'EXTERNAL_PLUGIN' }],
  on: { vyrexternalplugin: { ENTRY: ({ additionalConfig }) => drawEntry(additionalConfig) } },
  buttons: { [DETAILS]: { CLOSE: [(fm) => VYRFORMCONTAINER.closeForm(fm)] } },
});

defineList(LIST, {
  on: {
    [VWEC.VIEW_CHANGE]: showList,
    // The clicked value comes after the row's data, so it replaces any TXN_REF_NUM in there.
    [VWEC.DRILL_DOWN]: (TXN_REF_NUM: string, _column: string, { data }: { data: Row }) =>
      void openForm({ form: DETAILS, container: DETAILS, extra: { ...data, TXN_REF_NUM } }),
  },
});

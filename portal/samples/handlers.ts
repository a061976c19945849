/*
 * Gives the sample widgets their behaviour: a bar that filters a list, a list of cash that works
 * out amounts, a small form with a message, and a structure whose parts can be moved. Loading the
 * module registers the handlers, and drawStatus is exported for a template that draws charts.
 * Handlers that act on a widget other than their own look it up when they run, so they do nothing
 * while it isn't shown. The part last taken out of the structure is remembered between two
 * openings of its menu.
 */
import { render } from 'lit';
import type { Row } from '../../framework/binding';
import { binding } from '../../framework/core/binding';
import { getTextFromBundle } from '../../framework/core/bundles';
import { VACTH, VFLR, VWEH } from '../../framework/core/registries';
import type { OrgChart } from '../../framework/elements/org-chart/chart';
import { readAmount } from '../../framework/forms/formats';
import type { FormManager } from '../../framework/forms/manager';
import { findWidget } from '../../framework/views/shown-widgets';
import { VWEC, type MultiView } from '../../framework/views/multi-view';
import type { OrgNode } from '../../framework/views/org-tree';
import type { TemplateData } from '../../framework/views/templates';
import { statusCharts } from '../charts/status';

/** The bar above a list filters its accounts by the typed part of a name. */
VFLR.registerListener(
  'GALLERY_BAR',
  class {
    constructor(private readonly config: { fm: FormManager }) {}
    registerHandlers(): void {
      this.config.fm.registerHandler('vyrclick', 'BAR_FIND', (fm: FormManager) => {
        const list = findWidget('WGT_GALLERY_BAR');
        // A name of blanks counts as empty and brings the whole list back.
        const name = String(fm.model.getModelData().BAR_NAME ?? '').trim();
        if (name) list?.applyFilterFromTree(name, 'OD_ACC_NAME');
        else list?.clearFilters();
      });
    }
  },
);

/**
 * Draws into an element that the caller has already put on the page, because the template has to
 * return before this module is loaded.
 */
export function drawStatus(place: HTMLElement, { md, rows }: TemplateData): void {
  render(statusCharts(getTextFromBundle(md.FLD_BUNDLE_KEY ?? '', md.VIEW_DISPLAY_NM ?? ''), rows), place);
}

const cash = 'WGT_GALLERY_CASH';
/**
 * Reads a typed amount as a whole number; anything else counts as 0. If readAmount gives '12', the
 * result is 12n, while '12.5' or nothing gives 0n. With bigint a long product keeps all its
 * digits.
 */
const whole = (typed: unknown): bigint => BigInt(/^\d+$/.exec(readAmount(String(typed ?? '')) ?? '')?.[0] ?? 0);

interface Typed {
  record: Row;
  setData(changes: { columnId: string; val: string }): void;
}

/** The worth of all notes of one kind. */
VWEH.registerHandler(cash, VWEC.CELL_DATA_CHANGE, ({ record, setData }: Typed) =>
  setData({ columnId: 'WORTH', val: String(whole(record.NOTE) * whole(record.PIECES)) }),
);

/**
 * Just the methods of the widget's view that are used here.
 */
interface OwnForm {
  getModel(): Record<string, string>;
  updateComboRawStore(itemId: string, labels: readonly string[], values: readonly string[]): void;
  setValue(itemId: string, value: string): void;
}
const visit = 'WGT_GALLERY_VISIT';

/**
 * Labels and values belong together by position. The widget comes as `this`, so it must stay a
 * plain function and be called on a widget.
 */
function offerBranches(this: MultiView): void {
  const form = this.viewObj as unknown as OwnForm;
  form.updateComboRawStore('CITY', [this.rb.LBL_CAIRO!, this.rb.LBL_ABU_DHABI!], ['CAIRO', 'ABU_DHABI']);
  form.setValue('CITY', 'CAIRO');
}
VWEH.registerHandler(visit, 'FORM_LOADED', offerBranches);
// The form may have loaded before this file.
const open = findWidget(visit);
// Without a viewObj the form is still to come, and FORM_LOADED will do this instead.
if (open?.viewObj) offerBranches.call(open);

VWEH.registerHandler(visit, VWEC.CELL_CLICK, async function (this: MultiView, pressed: string) {
  // Clicks on the other cells arrive here too.
  if (pressed !== 'SEND') return;
  const { tell } = await import('../../framework/forms/dialogs');
  const { WHOM, CITY } = (this.viewObj as unknown as OwnForm).getModel();
  // The typed name is given through a function, since in a plain replacement text signs such as
  // "$&" have a special meaning. For the city 'CAIRO' the label LBL_CAIRO is used, and a dash if
  // there is none.
  const message = this.rb.LBL_NOTED!.replace('{0}', () => WHOM || '–').replace('{1}', this.rb[`LBL_${CITY}`] ?? '–');
  tell({ dialogType: 'MESSAGE', title: this.rb[visit]!, message });
});

interface OwnRows {
  appendRow(values: Row): void;
  deleteAppendedRow(): void;
}
const cashRows = (): OwnRows | undefined => findWidget(cash)?.viewObj as unknown as OwnRows | undefined;
// '0' is also what the change handler works out for an empty note and an empty number of pieces.
VACTH.registerHandler('GALLERY_ADD_NOTE', () => cashRows()?.appendRow({ NOTE: '', PIECES: '', WORTH: '0', CCY: 'EUR' }));
VWEH.registerHandler(cash, VWEC.BBUT_CLICK, () => cashRows()?.deleteAppendedRow());

/**
 * Outlives the menu, so a part can be taken out with one click and put below another account with
 * the next.
 */
let taken: OrgNode | undefined;

/** The menu of the sample structure: its parts can be removed, or moved below another account. */
VWEH.registerHandler('WGT_VIEW_ORG', 'nodeClick', function (this: MultiView, { currentTarget }: MouseEvent) {
  const { chart } = this.viewObj as unknown as { chart: OrgChart };
  const { tree } = chart;
  const node = tree.find((currentTarget as Element).id)!;
  // `change` alters the tree and returns a text if that was refused.
  const entry = (key: string, change: () => string | void) => ({
    label: this.rb[key]!,
    // The chart is drawn again in either case, and the reason for a refusal is told afterwards.
    run: () => {
      const refusal = change();
      chart.draw();
      if (refusal)
        void import('../../framework/forms/dialogs').then(({ tell }) =>
          tell({ dialogType: 'ERROR', title: this.rb.LBL_NOT_POSSIBLE!, message: refusal }),
        );
    },
  });
  // The top has no parent and can't be taken out. Putting below is offered while the tree still
  // finds the part that was taken.
  binding().openMenu?.(
    String(node.node && node.node.name),
    [
      ...(node.parent ? [entry('LBL_TAKE_OUT', () => tree.detach((taken = node)))] : []),
      ...(taken && tree.find(taken.id) ? [entry('LBL_PUT_BELOW', () => tree.attach(taken!, node))] : []),
      entry('LBL_DELETE_NODE', () => tree.delete(node)),
    ],
    currentTarget as HTMLElement,
  );
});

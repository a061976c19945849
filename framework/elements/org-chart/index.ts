/*
 * Shows the structures that come with a list's rows as a chart of boxes, with a legend after it.
 * The inherited loading hands each page to `draw`, which builds an `OrgChart` from the page's
 * additional data and renders it into the widget's element. Clicks on boxes and flows leave as
 * events of the view, while a right click may also open the row's menu. Printing, the availability
 * check and the flow lookup all read the chart that was built last.
 */
import { html, render } from 'lit';
import type { Row } from '../../binding';
import { binding } from '../../core/binding';
import { PRB } from '../../core/bundles';
import { PLCR } from '../../core/component-registry';
import { asList } from '../../core/lists';
import { offeredTree } from '../../views/context-menu';
import type { ListPage } from '../../views/list-data';
import { VWEC } from '../../views/multi-view';
import type { OrgInput, OrgNode } from '../../views/org-tree';
import { DataView } from '../widgets/data-view';
import { OrgChart } from './chart';

/** What the looks of boxes mean, by the bank's codes. */
const legends: Record<string, readonly [look: string, label: string]> = {
  ORANGE: ['orgLegendOrange', 'LBL_LEG_ME'],
  GREEN: ['orgLegendGreen', 'LBL_LEG_MB'],
  BLACK: ['orgLegendBlack', 'LBL_LEG_INVESTSWEEP'],
  BLUE: ['orgLegendBlue', 'LBL_LEG_SE'],
  LEG_REPEATED: ['orgLegendClone', 'LBL_LEG_REPEATED'],
  LEG_SUSPEND: ['orgLegendSuspend', 'LBL_LEG_SUSPENDED'],
};
const looksOf = (codes: readonly string[]): string => codes.map((code) => legends[code]?.[0] ?? '').join(' ');

interface OrgData {
  ORGVIEW_CHART_LIST?: OrgInput[];
  /** The codes of the chart's looks; a node's own stand in its record, as `LEGEND`. */
  LEGEND_LIST?: string[];
}

const text = (value: unknown): string => String(value ?? '');

/** The two accounts of a flow, and what they owe each other for it: a loan says what is lent, any other flow where both stand. */
function tipOf(flow: Row, say: (key: string) => string): string {
  const [master, sub] = [text(flow.MASTER_ACCTNAME), text(flow.SUB_ACCTNAME)];
  // A zero amount is shown as "0", since `text` makes it a string that isn't empty. Only a missing
  // or empty field gets the no-data label.
  const line = (name: string, field: string) => `${name}: ${text(flow[field]) || say('LBL_NODATA')}`;
  const lines: Record<string, () => string[]> = {
    Y: () => [master, sub, ...['LENDING_AMT', 'BORROWING_AMT'].map((field) => line(say(`LBL_${field}`), field))],
    N: () => [line(master, 'INCO_POSITION_AMT'), line(sub, 'SUB_INCO_POSITION_AMT')],
  };
  // Without a master account there is no tip, and the chart then leaves the title out. A loan type
  // other than Y or N gives just the two account names.
  return master ? (lines[text(flow.LOAN_TYPE)]?.() ?? [master, sub]).join('\n') : '';
}

/** A widget with structures: what the bank sends as `ORGVIEW_CHART_LIST` beside the rows. */
class OrgView extends DataView {
  chart?: OrgChart;

  protected draw({ additionalData }: ListPage): void {
    const { ORGVIEW_CHART_LIST: inputs = [], LEGEND_LIST: shown } = additionalData as OrgData;
    if (!inputs.length) return this.showEmpty();
    // Listeners get the mouse event but not the node, so they have to find the node through the
    // event's target.
    const tell = (name: string) => (_: OrgNode, event: MouseEvent) => void this.appEvents.getMVObj().raiseEvent(name, event);
    const say = (label: string) => PRB.getBundleValue(this.md.FLD_BUNDLE_KEY ?? '', label) ?? label;
    this.chart = new OrgChart({
      inputs,
      // An investment's description takes the place of name, account number and city. Otherwise a
      // missing account number or city leaves no empty line in the box.
      card: ({ name, accountno, city, UTD_PRODECT_DESC: investment }) =>
        investment ? [text(investment)] : [text(name), ...[accountno, city].filter(Boolean).map(text)],
      flow: ({ SWP_TYPE_DESC }) => text(SWP_TYPE_DESC),
      tip: (instruction) => tipOf(instruction, say),
      look: ({ node }) => (node ? looksOf(asList(node.LEGEND as string[] | undefined)) : ''),
      onNode: tell(VWEC.NODE_CLICK),
      onFlow: tell(VWEC.FLOW_CLICK),
      onMenu: ({ node }, event) => node && this.openMenu(node, event),
    });
    this.chart.element.classList.add('org-view');
    // Codes without a legend are dropped, and the rest keep the order in which they were sent.
    const entries = asList(shown).flatMap((code) => (legends[code] ? [legends[code]] : []));
    render(
      html`${this.chart.element}${
        entries.length
          ? html`<ul class="org-legend">
              ${entries.map(([look, label]) => html`<li class=${look}>${say(label)}</li>`)}
            </ul>`
          : ''
      }`,
      this.element,
    );
  }

  private openMenu(row: Row, event: MouseEvent): void {
    // The event is raised before the check, so a listener can prevent the default and thereby keep
    // the framework's menu closed.
    this.appEvents.getMVObj().raiseEvent(VWEC.CONTEXT_CLICK, '', '', '', row, event);
    // When nothing is offered for the row, the default isn't prevented here, and the browser's own
    // menu can appear.
    if (event.defaultPrevented || !offeredTree(this.appEvents.viewId, row).length) return;
    event.preventDefault();
    binding().openRowMenu?.(this.appEvents, row, event);
  }

  /**
   * What counts is the structures, not the rows that the base class looks at. Before the first
   * chart is built, this is false.
   */
  override isDataAvailable(): boolean {
    return Boolean(this.chart?.tree.roots.length);
  }

  /** Folded parts stay folded. */
  getPrintContent = (): Node => this.chart!.element.cloneNode(true);

  /** For the widgets that show where money flows. */
  getFlowDetail = (id: string): Row | '' => this.chart?.tree.getFlowDetail(id) ?? '';
}

PLCR.registerCmp({ COMP_TYPE: 'ORG' }, OrgView);
PLCR.registerCmp({ COMP_TYPE: 'ORG_CHART' }, OrgChart);

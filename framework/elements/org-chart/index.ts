import { render } from 'lit';
import type { Row } from '../../binding';
import { binding } from '../../core/binding';
import { PLCR } from '../../core/component-registry';
import { offeredTree } from '../../views/context-menu';
import type { ListPage } from '../../views/list-data';
import { VWEC } from '../../views/multi-view';
import type { OrgInput, OrgNode } from '../../views/org-tree';
import { DataView } from '../widgets/data-view';
import { OrgChart } from './chart';

const text = (value: unknown): string => String(value ?? '');

/** A widget with structures: what the bank sends as `ORGVIEW_CHART_LIST` beside the rows. */
class OrgView extends DataView {
  chart?: OrgChart;

  protected draw({ additionalData }: ListPage): void {
    const { ORGVIEW_CHART_LIST: inputs = [] } = additionalData as { ORGVIEW_CHART_LIST?: OrgInput[] };
    if (!inputs.length) return this.showEmpty();
    const tell = (name: string) => (_: OrgNode, event: MouseEvent) => void this.appEvents.getMVObj().raiseEvent(name, event);
    this.chart = new OrgChart({
      inputs,
      card: ({ name, accountno, city }) => [text(name), ...[accountno, city].filter(Boolean).map(text)],
      flow: ({ SWP_TYPE_DESC }) => text(SWP_TYPE_DESC),
      onNode: tell(VWEC.NODE_CLICK),
      onFlow: tell(VWEC.FLOW_CLICK),
      onMenu: ({ node }, event) => node && this.openMenu(node, event),
    });
    this.chart.element.classList.add('org-view');
    render(this.chart.element, this.element);
  }

  private openMenu(row: Row, event: MouseEvent): void {
    this.appEvents.getMVObj().raiseEvent(VWEC.CONTEXT_CLICK, '', '', '', row, event);
    if (event.defaultPrevented || !offeredTree(this.appEvents.viewId, row).length) return;
    event.preventDefault();
    binding().openRowMenu?.(this.appEvents, row, event);
  }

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

// Accounts, and the money that flows from one to the next.
import { PLCR } from '../../framework/core/component-registry';
import { VYRDOWNLOADMGR } from '../../framework/core/script-sets';
import type { OrgChart, OrgChartConfig } from '../../framework/elements/org-chart/chart';

/** The chart, to put into a form. Its `tree` can be changed; `draw` shows that. */
export const orgChart = (config: OrgChartConfig): Promise<OrgChart> =>
  new Promise((resolve) => {
    VYRDOWNLOADMGR.requestScripts('ORG_VIEW', () => resolve(new (PLCR.getCmp({ COMP_TYPE: 'ORG_CHART' })!)(config)));
  });

import type { Ledger } from '../ledger';
import type { Servlet } from '../portal-env';
import { reportServlet } from '../servlets/report';

/** The report that an alert tells of. */
export const alertReport =
  (ledger: Ledger): Servlet =>
  (c, next) => {
    const { INPUT_ACTION, REPORT_SEQUENCE = '' } = c.var.params;
    if (INPUT_ACTION !== 'REPORT_DETAIL_ACTION') return next() as never;
    c.var.params.TRANS_REF_NO_DOWNLOAD = REPORT_SEQUENCE.split('_')[0];
    return reportServlet(ledger)(c, next);
  };

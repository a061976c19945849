/*
 * Answers requests for report details by setting the parameter that the paper or report servlet
 * needs and handing over to it; other actions go on to the next handler.
 */
import type { Ledger } from '../ledger';
import type { Servlet } from '../portal-env';
import { downloadServlet } from '../servlets/papers';
import { reportServlet } from '../servlets/report';

/** The report that an alert tells of, or an advice. */
export const alertReport =
  (ledger: Ledger): Servlet =>
  (c, next) => {
    const { INPUT_ACTION, REPORT_SEQUENCE = '' } = c.var.params;
    if (INPUT_ACTION !== 'REPORT_DETAIL_ACTION') return next() as never;
    // A slash marks a file path.
    if (REPORT_SEQUENCE.includes('/')) {
      c.var.params.FILE_URL = REPORT_SEQUENCE;
      return downloadServlet(ledger)(c, next);
    }
    // “AB12_3” becomes “AB12”; without an underscore, the text stays whole.
    c.var.params.TRANS_REF_NO_DOWNLOAD = REPORT_SEQUENCE.split('_')[0];
    return reportServlet(ledger)(c, next);
  };

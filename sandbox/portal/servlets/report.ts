/*
 * Sends a written report as a download in the format it was ordered in. The file is made anew at
 * each request, with the user's present settings.
 */
import type { Ledger } from '../ledger';
import type { Servlet } from '../portal-env';
import { makers } from './export';

/** A finished report, for the user who has ordered it. */
export const reportServlet =
  (ledger: Ledger): Servlet =>
  async (c) => {
    const { params, session } = c.var;
    // The owner must match as well: another user's report gives the same 404 as an unknown one.
    const report = ledger.reports.written.find(({ id, owner }) => id === params.TRANS_REF_NO_DOWNLOAD && owner === session.user!.id);
    if (!report) return c.notFound();
    const maker = makers[report.format];
    return c.body(new Uint8Array(await maker.make({ ...report.table, settings: session.user!.settings })), 200, {
      'content-type': maker.type,
      'content-disposition': `attachment; filename="${report.name}${report.id}.${maker.ending}"`,
    });
  };

import type { ExportRequest } from '../../../binding';
import { getDomainUrl } from '../../../core/hybrid-config';
import { exportFields, type Exportable } from '../../../views/export';
import { openNewWindow } from '../new-window';

/** The bank writes the view into a file, as the user sees it. The file comes in a window of its own. */
export function requestFile({ format, widgetId, md, view }: ExportRequest): void {
  const fields = Object.entries(exportFields(format, widgetId, md, view as Exportable)).map(([name, value]) => [name, String(value ?? '')]);
  openNewWindow(`${getDomainUrl()}ExportServiceServlet?${new URLSearchParams(fields)}`);
}

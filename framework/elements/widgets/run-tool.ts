import { html, render, type TemplateResult } from 'lit';
import type { View } from '../../binding';
import { binding } from '../../core/binding';
import { frameworkText } from '../../core/bundles';
import { Dialog } from '../../core/dialog';
import { preferences, systemPreferences } from '../../core/preferences';
import { safeHtml } from '../../core/safe-html';
import { emptyFn } from '../../core/vyr';
import { askUser, tellText } from '../../forms/dialogs';
import { formatNumber, keepTogether } from '../../forms/formats';
import type { FormManager } from '../../forms/manager';
import { cellText, formatCell, isNumeric } from '../../views/columns';
import type { ExportFormat } from '../../views/export';
import type { ListSource } from '../../views/list-data';
import { toCsv, type ExportData } from '../../views/tools';
import { nameOf } from './frame-tools';
import type { ToolCall } from './widget-listener';
import type { Tool } from './widget-tools';

function save(name: string, address: string): void {
  const link = Object.assign(document.createElement('a'), { href: address, download: name });
  link.click();
}

const fileName = ({ title }: { title: string }, ending: string) => `${title.replace(/[\\/:*?"<>|]+/g, ' ').trim()}.${ending}`;

/** Excel reads Arabic letters rightly only behind this mark. */
const utf8 = '\uFEFF';

function saveTable(data: ExportData, mark = ''): void {
  const address = URL.createObjectURL(new Blob([mark + toCsv(data)], { type: 'text/csv;charset=utf-8' }));
  save(fileName(data, 'csv'), address);
  setTimeout(() => URL.revokeObjectURL(address), 10_000);
}

/** Built by hand: thousands of rows as templates would keep the phone busy for seconds. */
function body({ columns, rows }: ExportData): HTMLElement {
  const element = document.createElement('tbody');
  for (const row of rows) {
    // Not "insertRow": that counts the rows before it each time.
    const line = document.createElement('tr');
    for (const column of columns) {
      const text = Object.assign(document.createElement('bdi'), { textContent: keepTogether(cellText(formatCell(column, row))) });
      if (isNumeric(column)) text.dir = 'ltr';
      const field = line.insertCell();
      field.className = isNumeric(column) ? 'numeric' : '';
      field.append(text);
    }
    element.append(line);
  }
  return element;
}

const table = (data: ExportData): TemplateResult =>
  html` <table>
    <thead>
      <tr>
        ${data.columns.map(({ LIST_DATA }) => html`<th>${safeHtml(LIST_DATA)}</th>`)}
      </tr>
    </thead>
    ${body(data)}
  </table>`;

const paper = `
  body { font: 11px system-ui, sans-serif; }
  table { width: 100%; border-collapse: collapse; font: inherit; }
  th, td { padding: 4px 6px; border-bottom: 1px solid #bbb; text-align: start; }
  .numeric { text-align: right; white-space: nowrap; }
  thead { display: table-header-group; }
  img { max-width: 100%; }
  button { display: block; padding: 0; border: 0; background: none; font: inherit; text-align: start; }
  .fold { display: none; }`;

/** A page of its own: the rest of the screen doesn't belong on paper. */
export async function print(title: string, content: TemplateResult): Promise<void> {
  const frame = Object.assign(document.createElement('iframe'), { className: 'for-readers', title });
  document.body.append(frame);
  const page = frame.contentDocument!;
  page.title = title;
  page.documentElement.dir = preferences.isLangDirectionRTL() ? 'rtl' : 'ltr';
  render(
    html`<style>
        ${paper}
      </style>
      <h1>${title}</h1>
      ${content}`,
    page.body,
  );
  await Promise.all([...page.images].map((image) => image.decode()));
  frame.contentWindow!.addEventListener('afterprint', () => frame.remove());
  frame.contentWindow!.print();
}

interface Source extends View {
  readonly title: string;
  readonly source?: ListSource;
  getExportData(): Promise<ExportData>;
  /** What only charts can do. */
  getPicture?(): string;
  /** For views that are neither rows nor a picture. */
  getPrintContent?(): Node;
  switchChart?(): void;
}

const pictureOf = (view: Source): string | undefined => view.getPicture?.();

async function printView(view: Source): Promise<void> {
  if (view.getPrintContent) return print(view.title, html`${view.getPrintContent()}`);
  const picture = pictureOf(view);
  return print(view.title, picture ? html`<img src=${picture} alt="" />` : table(await view.getExportData()));
}

const actions: Record<Tool, (view: Source) => unknown> = {
  csv: async (view) => saveTable(await view.getExportData()),
  excel: async (view) => saveTable(await view.getExportData(), utf8),
  jpgexport: (view) => save(fileName(view, 'jpg'), pictureOf(view) ?? ''),
  print: printView,
  // The phone's print dialog saves as PDF.
  pdf: printView,
  rtf: printView,
  switchchart: (view) => view.switchChart?.(),
};

const fileFormats: Partial<Record<Tool, ExportFormat>> = { excel: 'XLS', pdf: 'PDF', csv: 'CSV', rtf: 'RTF' };

/** The bank writes lists and charts, where it can. */
function writeFile(format: ExportFormat, view: Source, { widgetID: widgetId, md }: ToolCall): boolean {
  binding().requestFile?.({ format, widgetId, md, view });
  return Boolean(binding().requestFile);
}

/** How many rows a browser lays out in a second, and from how many on the user is told how long that takes. */
const [perSecond, noticed] = [2000, 10_000];

/**
 * A list may be thousands of rows long, and the page stands still until all of them are on paper. So the user is asked first, and offered
 * a file where the bank can write one.
 */
function askBeforePrint(view: Source, call: ToolCall, print: () => void): void {
  const rows = view.source?.total ?? 0;
  const { requestFile } = binding();
  const isLong = rows >= noticed;
  if (view.getPicture || view.getPrintContent || !(isLong || requestFile)) return print();
  const question = { dialogType: 'WARNING', title: frameworkText('LBL_WARN') } as const;
  if (!isLong) return askUser({ ...question, message: frameworkText('PRINT_SUGGEST_WARN_MSG') }, print);
  const seconds = Math.ceil(rows / perSecond / 10) * 10;
  const message = frameworkText('LBL_LONG_PRINT').replace('{0}', formatNumber(rows)).replace('{1}', String(seconds));
  if (!requestFile) return askUser({ ...question, message }, print);
  const then = (run: () => void) => () => {
    dialog.close();
    run();
  };
  const dialog = new Dialog({
    ...question,
    message,
    buttonText1: nameOf('print'),
    okHandler: then(print),
    buttonText2: nameOf('excel'),
    cancelHandler: then(() => writeFile('XLS', view, call)),
    closeHandler: emptyFn,
  });
  dialog.show();
}

export async function runTool(tool: Tool, call: ToolCall): Promise<void> {
  const view = call.appEvents?.viewObj as Source | undefined;
  const format = fileFormats[tool];
  if (tool !== 'switchchart' && systemPreferences.isSimulationModeOperation()) return tellText('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT');
  if (!view?.isDataAvailable()) return tellText('NO_DATA_MSG');
  if (view.renderFormView && (format || tool === 'print')) return (view.renderFormView() as FormManager).exportForForms('PDF');
  if (format && writeFile(format, view, call)) return;
  const act = async (): Promise<void> => {
    try {
      await actions[tool](view);
    } catch {
      tellText('SYSERROR');
    }
  };
  if (tool === 'print') askBeforePrint(view, call, () => void act());
  else await act();
}

/*
 * Turns the list behind a widget into a file for download. The servlet finds the widget's view and
 * its row source in the registry, lets `pageOf` filter and sort the rows, picks the columns with
 * `columnsFor`, and builds one neutral table that any of the makers can write. Headings and
 * translated values come from the text bundles in the user's language.
 */
import { toCsv } from '../files/csv';
import { toPdf } from '../files/pdf';
import { toRtf } from '../files/rtf';
import type { Table } from '../files/table';
import { toXlsx } from '../files/xlsx';
import type { Ledger } from '../ledger';
import { pageOf } from '../lists';
import type { Servlet } from '../portal-env';
import { rows, widgets } from '../registry';
import type { Call } from '../share';
import { bundleText } from '../texts';
import type { Fields } from '../transactions';

export const makers: Record<string, { ending: string; type: string; make(table: Table): Buffer | Promise<Buffer>; most?: number }> = {
  XLS: { ending: 'xlsx', type: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', make: toXlsx },
  CSV: { ending: 'csv', type: 'text/csv; charset=utf-8', make: toCsv },
  // Nobody reads more lines on paper.
  PDF: { ending: 'pdf', type: 'application/pdf', make: toPdf, most: 10_000 },
  RTF: { ending: 'rtf', type: 'application/rtf', make: toRtf, most: 10_000 },
};

interface Column extends Fields {
  FLD_COLUMN_ID: string;
  FLD_DATA_TYPE: string;
  LINKED_SOURCE_CCY?: string;
}

/** The visible columns in the user's order, and beside each amount its currency. */
function columnsFor(all: Column[], chosen = '[]'): Column[] {
  const order = JSON.parse(chosen) as { _id: string; _hidden: string }[];
  // A saved arrangement decides order and visibility, and IDs that the view doesn't know drop out.
  // Without one, the view's own flags decide.
  const shown = order.length
    ? order.filter(({ _hidden }) => _hidden === 'N').flatMap(({ _id }) => all.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === _id) ?? [])
    : all.filter(({ FLD_VISIBLE_IND, FLD_HIDDEN_IND }) => FLD_VISIBLE_IND === 'Y' && FLD_HIDDEN_IND === 'N');
  // Holds the columns already in the file, so that no currency is added twice. If two amounts both
  // link to "CC", the first brings it along and the second stands alone; if the user already shows
  // "CC", it stays where it is.
  const known = new Set(shown.map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID));
  return shown.flatMap((column) => {
    const { LINKED_SOURCE_CCY: currency } = column;
    if (!currency || known.has(currency)) return [column];
    known.add(currency);
    return [column, { FLD_COLUMN_ID: currency, FLD_DATA_TYPE: 'string', isCurrency: true }];
  });
}

/** The list that a widget shows, as a file: filtered, sorted and arranged as the user sees it. */
export const exportServlet =
  (ledger: Ledger): Servlet =>
  async (c) => {
    const { params, session } = c.var;
    const user = session.user!;
    const maker = makers[params.EXPORT_FORMAT];
    const view = widgets.get(params.WIDGET_ID)?.VIEW_MD;
    const find = rows.get(params.WIDGET_ID);
    if (!maker || !view || !find) return c.notFound();

    const call: Call = { params, data: {}, user, ledger };
    // Start and limit come after the spread, so they replace the page that the user is on: the
    // file gets the matches of all pages.
    const { ALL_RECORDS: found } = pageOf(find(call), { ...params, start: '0', limit: '1000000' }, user.language);
    // Texts are pairs, English at 0 and Arabic at 1.
    const language = user.language === 'ar_SA' ? 1 : 0;
    const text = (key: string) => bundleText(params.WID_BUNDLE_KEY || params.WIDGET_ID, key)[language];
    const valueOf = (row: Fields, { FLD_COLUMN_ID, FLD_DATA_TYPE }: Column) => {
      // A status shows its description if the row has one. Missing values become empty strings.
      const value = String((FLD_COLUMN_ID === 'STATUS' && row.STATUS_DESC) || (row[FLD_COLUMN_ID] ?? ''));
      // The value is part of a text key here: "OPEN" is looked up as LBL_OPEN. An empty value
      // stays empty.
      return FLD_DATA_TYPE === 'translated' && value ? text(`LBL_${value}`) : value;
    };
    // Checked before anything is drawn. Exactly 10,000 rows still pass for PDF and RTF; makers
    // without `most` have no limit here.
    if (found.length > (maker.most ?? Infinity)) return c.text(bundleText('PELMOR', 'LBL_TOO_LONG')[language], 413);
    const columns = columnsFor(view.FLD_COLUMN_LIST as Column[], params.COLUMN_PROPERTIES);
    const isNumber = columns.map(({ FLD_DATA_TYPE }) =>
      ['amount', 'eqamt', 'float', 'number', 'rate', 'percentage'].includes(FLD_DATA_TYPE),
    );
    const table: Table = {
      title: text(String(view.VIEW_DISPLAY_NM)),
      headings: columns.map(({ FLD_COLUMN_DISPLAY_NAME_KEY: key, isCurrency }) =>
        isCurrency ? bundleText('PELMOR', 'LBL_CURRENCY')[language] : text(`LBL_${key}`),
      ),
      isNumber,
      rows: found.map((row) => columns.map((column) => valueOf(row, column))),
      language: user.language,
      settings: user.settings,
    };
    // The title may be Arabic, which a plain header can't carry, so the encoded name goes beside a
    // simple one for clients that don't read filename*.
    const name = encodeURIComponent(`${table.title}.${maker.ending}`);
    return c.body(new Uint8Array(await maker.make(table)), 200, {
      'content-type': maker.type,
      'content-disposition': `attachment; filename="list.${maker.ending}"; filename*=UTF-8''${name}`,
    });
  };

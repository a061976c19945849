// Files that go to the other company with an order or an invoice.
import { openDocument } from '../shell/download';
import { isViewMode } from '../shell/fields';
import { drawRows } from '../shell/rows';
import { isPreconfirm } from '../shell/saved';
import { rowsIn } from './items';
import { say } from './say';
import type { Row, Rules } from '../shell/form';
import type { States } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

export const drawPapers = (rows: Row[]): HTMLElement =>
  drawRows({
    rows,
    none: '',
    columns: [
      {
        id: 'FILE_NAME',
        label: say('LBL_DOCUMENT'),
        open: ({ FILE_NAME, ENCRYPT_FILENM }) => openDocument(ENCRYPT_FILENM, FILE_NAME, undefined, 'attachment'),
      },
    ],
  }).element;

/** Shows an approver the files for the other company as links, where the bank's form has a place for them. */
export function papersToRead(field: string): { shown: States; on: Rules } {
  const places = new WeakMap<FormManager, HTMLElement>();
  const rows = (fm: FormManager): Row[] =>
    rowsIn(fm, field).map(({ filename, enryptedFileName }) => ({ FILE_NAME: filename, ENCRYPT_FILENM: enryptedFileName }));
  // Not in the summary: the field is still needed there, to send the files.
  const isOffered = (fm: FormManager): boolean => isViewMode(fm) && !isPreconfirm(fm) && rows(fm).length > 0;
  const draw = (fm: FormManager): void => places.get(fm)?.replaceChildren(...(isOffered(fm) ? [drawPapers(rows(fm))] : []));
  return {
    shown: { DOCUMENTS: isOffered, [field]: (fm) => !(isOffered(fm) && places.has(fm)) },
    on: {
      vyrexternalplugin: {
        DOCUMENTS(fm) {
          places.set(fm, document.createElement('div'));
          draw(fm);
          return places.get(fm);
        },
      },
      // Of a transaction that was sent before, the files are known only when the form is ready.
      vyrafterinitialized: { form: draw },
    },
  };
}

// Documents of a transaction: those at the bank can be opened, and new ones need a description.
import { TRB } from '../../framework/core/bundles';
import { entriesOf } from '../../framework/core/lists';
import { openDocument } from '../shell/download';
import { get } from '../shell/fields';
import { change, type Row, type Rules } from '../shell/form';
import { opened } from '../shell/saved';
import { takeFile, type FileKind } from './core';
import type { FormManager } from '../../framework/forms/manager';

const ROWS = 'FRM_MULTI_FILE_UPLOAD';
const documents: FileKind = {
  types: ['pdf', 'doc', 'xls', 'xlsx', 'csv', 'rtf', 'tiff', 'jpg', 'png', 'zip'],
  refusal: 'LBL_ATTACHMENT_LABEL',
  bundle: TRB.CASH,
};

interface Attachment {
  FILE_NAME: string;
  FILE_DESC: string;
  /** The bank's name for the file. */
  ENCRYPT_FILENM: string;
}

/** The documents in the bank's answer or, without one, those of the row. */
function attachmentsOf(fm: FormManager): Attachment[] {
  const { fileDetail, RECORDCONFIG: row } = opened(fm);
  return entriesOf<Attachment>(fileDetail ?? row?.fileDetail ?? (Array.isArray(row) ? row : []));
}

interface Panel {
  /** The form's upload panel. */
  field?: string;
  /** The field for the description of the files. */
  description?: string;
  kind?: FileKind;
  /** The largest file that the bank takes, in bytes. */
  most?: number;
}

/** `join` these before the form's own rules, which may then change them. */
export const attachments = ({
  field = 'FILE_ATTACHMENTS',
  description = 'FILE_ATTACHMENTS_DETAILS',
  kind = documents,
  most,
}: Panel = {}): Rules => ({
  // The list is only for opening documents. New ones are added in the panel.
  vyrpreinitialize: { form: () => ({ [ROWS]: { readOnly: true }, ...(most && { [field]: { maxFileSize: most } }) }) },
  vyrpostmodelload: {
    form: (fm, reply: Row = {}) => {
      const { FILE_DETAIL } = reply.TXN_HEADER_DATA ?? {};
      if (FILE_DETAIL) fm.additionalConfig = { ...opened(fm), fileDetail: FILE_DETAIL };
    },
  },
  vyrafterinitialized: {
    form: (fm) => {
      const known = attachmentsOf(fm);
      if (!known.length) return change(fm, { hide: ['FILE_HYPERLINK', 'FILE_NM', ROWS] });
      known.forEach(({ FILE_NAME }, index) => {
        if (index) fm.addNext(ROWS);
        change(fm, { set: { FILE_NM: FILE_NAME, FILE_HYPERLINK: FILE_NAME } }, index, ROWS);
        fm.findField(ROWS)?.findField?.(index, 'FILE_HYPERLINK')?.setFieldLabel?.(FILE_NAME);
      });
      // Coming back from the summary, the form has what was typed about a further file.
      if (!get(fm, description)) change(fm, { set: { [description]: known.at(-1)!.FILE_DESC } });
    },
  },
  vyrclick: {
    FILE_HYPERLINK: (fm, _value, [index = 0]) => {
      const file = attachmentsOf(fm)[index];
      if (file) openDocument(file.ENCRYPT_FILENM, undefined, undefined, 'attachment');
    },
  },
  beforefileadd: { [field]: [takeFile(() => kind), { enable: [description] }, () => true] },
  // The description stays as long as there is a file.
  fileremove: {
    [field]: (fm, _name, _at, [, , , left]) => (left ? undefined : change(fm, { empty: [description], disable: [description] })),
  },
});

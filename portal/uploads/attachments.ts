// Documents that come with a transaction: what the bank has is listed to be opened, and what is added needs a description.
import { openDocument } from '../shell/download';
import { change, type Row, type Rules } from '../shell/form';
import { opened } from '../shell/saved';
import { takeFile, type FileKind } from './core';
import type { FormManager } from '../../framework/forms/manager';

const ROWS = 'FRM_MULTI_FILE_UPLOAD';
const documents: FileKind = {
  types: ['pdf', 'doc', 'xls', 'xlsx', 'csv', 'rtf', 'tiff', 'jpg', 'png', 'zip'],
  refusal: 'LBL_ATTACHMENT_LABEL',
};

interface Attachment {
  FILE_NAME: string;
  FILE_DESC: string;
  /** What the bank calls it. */
  ENCRYPT_FILENM: string;
}

/** The bank's answer counts before what the form was opened with. */
function attachmentsOf(fm: FormManager): Attachment[] {
  const { fileDetail, RECORDCONFIG: row } = opened(fm);
  return fileDetail ?? row?.fileDetail ?? (Array.isArray(row) ? row : []);
}

interface Panel {
  /** The form's upload panel. */
  field?: string;
  /** Says what the files hold. */
  description?: string;
  kind?: FileKind;
  /** The largest file that the bank takes, in bytes. */
  most?: number;
}

/** Put before a form's own rules with `join`: these follow it. */
export const attachments = ({
  field = 'FILE_ATTACHMENTS',
  description = 'FILE_ATTACHMENTS_DETAILS',
  kind = documents,
  most,
}: Panel = {}): Rules => ({
  // They are listed to be opened. What is added comes through the panel.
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
      known.forEach(({ FILE_NAME, FILE_DESC }, index) => {
        if (index) fm.addNext(ROWS);
        change(fm, { set: { FILE_NM: FILE_NAME, FILE_HYPERLINK: FILE_NAME } }, index, ROWS);
        fm.findField(ROWS)?.findField?.(index, 'FILE_HYPERLINK')?.setFieldLabel?.(FILE_NAME);
        change(fm, { set: { [description]: FILE_DESC } });
      });
    },
  },
  vyrclick: {
    FILE_HYPERLINK: (fm, _value, [index = 0]) => {
      const file = attachmentsOf(fm)[index];
      if (file) openDocument(file.ENCRYPT_FILENM, undefined, undefined, 'attachment');
    },
  },
  beforefileadd: { [field]: [takeFile(() => kind), { enable: [description] }, () => true] },
  // As long as one is left, somebody has to know what it is.
  fileremove: {
    [field]: (fm, _name, _at, [, , , left]) => (left ? undefined : change(fm, { empty: [description], disable: [description] })),
  },
});

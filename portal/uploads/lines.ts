// The lines of files without payments: users who send or approve one see them in the form itself.
import { firstOf, isViewMode } from '../shell/fields';
import { defineForm, type Row, type Rules } from '../shell/form';
import { opened } from '../shell/saved';
import type { FormManager } from '../../framework/forms/manager';

/** The file's reference. Lists have another name for it than the form that has just sent the file. */
const reference = (fm: FormManager): string => opened(fm).OD_F_REF_NO || opened(fm).TXN_REF_NUM || firstOf(fm, 'OD_F_REF_NO', 'refNo');
const asked: Rules = {
  vyrbeforeload: {
    FILEUPLOAD_DET_WIDGET: (fm) => ({ OD_F_REF_NO: reference(fm) }),
    FILE_UP_DETAILS: (fm) => {
      const { FILE_ID, RELATIONSHIP_ID, BUYER_ID, SELLER_ID }: Row = opened(fm);
      return { VYR_REF_NO: reference(fm), OD_F_REF_NO: FILE_ID, RELATIONSHIP_ID, BUYER_ID, SELLER_ID };
    },
    FILETEMP_DET_WIDGET: (fm) => ({ TEMPLATE_ID: opened(fm).TEMPLATE_ID }),
  },
};
for (const formId of ['FORM_FILE_UPLOAD', 'FORM_SYNP_FUPLOAD', 'FORM_FILE_TEMPLATE']) defineForm({ formId, on: asked });

/** For the form that sends the file: when it is only read, the lines show below it. */
export const linesBelow = (formId: 'FORM_FILE_UPLOAD' | 'FORM_SYNP_FUPLOAD'): Rules => ({
  ...asked,
  vyrpreinitialize: { form: (fm) => void (isViewMode(fm) && fm.addForm({ formId, mode: 'view', direction: 'BOTTOM' })) },
});

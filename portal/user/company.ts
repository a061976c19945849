// Chooses the company that the user works for: the bank describes the form, and does the rest.
import { TRB } from '../../framework/core/bundles';
import { confirmed } from '../shell/ask';
import { defineForm } from '../shell/form';

defineForm({
  formId: 'CHANGE_CORPORATE_FORM',
  buttons: {
    CHANGE_CORPORATE_CONT: {
      CLEAR: [
        () => confirmed('CLR_CORF_WIN_MSG', 'LBL_TITLE', TRB.SCF),
        (fm) => fm.reset(),
        // Where no field shows them, they would stay.
        { empty: ['CORPORATE_ID', 'CORPORATE_NAME'] },
      ],
    },
  },
});

// Chooses the company for which the user works. The bank describes the form and its other rules.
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
        // These may have no field, and then `reset` doesn't empty them.
        { empty: ['CORPORATE_ID', 'CORPORATE_NAME'] },
      ],
    },
  },
});

// The field above a list of accounts for the currency in which the list shows their value.
import { systemPreferences } from '../../framework/core/preferences';
import { findWidget } from '../../framework/views/shown-widgets';
import { defineForm } from '../shell/form';

const lists = { FRM_PREF_CURR: 'WGT_LIQPOS_SEC', FRM_PREF_CURR_EXT: 'WGT_EXTERNAL_ACC_SUMMARY' };

for (const [formId, widget] of Object.entries(lists)) {
  defineForm({
    formId,
    on: {
      vyrpreinitialize: { form: (fm) => void (fm.model.md.PREF_CURR ??= systemPreferences.getDefaultBankCCY()) },
      vyrchange: { PREF_CURR: (_fm, currency) => findWidget(widget)?.refresh({ PREF_CURR: currency }) },
    },
  });
}

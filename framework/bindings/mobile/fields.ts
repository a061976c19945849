import { registerFields } from '../../elements/fields';
import { openPanel } from './dialog';
import './form-container';
import { enterDialog } from './history';
import { datePicker } from './page';

const always = { unasked: true, writeUnchanged: true };

registerFields({
  sync: { 'vyr-datefield': always, 'vyr-radiogroup': always, 'vyr-spinnerfield': always, 'vyr-hidden': always },
  cover: (label, content) => openPanel({ label, kind: 'popup', isTitled: false, content, mayLeave: () => false }),
  listOpened: enterDialog,
  calendarOpened(calendar, close) {
    datePicker.setActiveDatePicker(calendar);
    const leaveEntry = enterDialog(close);
    return () => {
      datePicker.setActiveDatePicker();
      leaveEntry();
    };
  },
});

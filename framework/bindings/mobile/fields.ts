/*
 * Hands the shared fields the phone's panels, back key handling and date picker, as callbacks
 * registered on import.
 */
import { registerFields } from '../../elements/fields';
import { openPanel } from './dialog';
import './form-container';
import { enterDialog } from './history';
import { datePicker } from './page';

const always = { unasked: true, writeUnchanged: true };

registerFields({
  sync: { 'vyr-datefield': always, 'vyr-radiogroup': always, 'vyr-spinnerfield': always, 'vyr-hidden': always },
  locksLinks: true,
  // Going back can't dismiss the cover; only close() does. Its promise resolves from onClosed,
  // after the panel has slid away, so a caller can wait for that.
  cover(label, content) {
    let isGone = (): void => {};
    const gone = new Promise<void>((done) => (isGone = done));
    const panel = openPanel({ label, kind: 'popup', isTitled: false, content, mayLeave: () => false, onClosed: () => isGone() });
    return {
      update: panel.update,
      close() {
        panel.close();
        return gone;
      },
    };
  },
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

import { clear, container, form, goOn, needed, rowMenu, type Codes } from '../build';
import { effects, seenTo } from '../effects';
import type { Share } from '../share';

const codes: Codes = ['ADMIN', 'ADMIN', 'CHGCORP', 'CORP'];

// The bank's staff ask the other company by hand.
effects.set('CHGCORP', seenTo);

/** Users who work for several companies send a request for each of them. */
export const otherCompany: Share[] = [
  form({
    id: 'CHANGE_CORPORATE_FORM',
    // Approvers read this title as the kind of transaction.
    title: ['Work for another company', 'العمل لشركة أخرى'],
    about: { to: 'CORPORATE_NAME', also: ['CORPORATE_ID'] },
    items: [
      ['TEXT', 'CORPORATE_ID', ['Corporate ID', 'رقم الشركة'], needed({ maxLength: 20, vType: 'ALPHANUMERIC' })],
      ['TEXT', 'CORPORATE_NAME', ['Name of the company', 'اسم الشركة'], needed({ maxLength: 60, allowSpaces: true })],
    ],
  }),
  container({ id: 'CHANGE_CORPORATE_CONT', form: 'CHANGE_CORPORATE_FORM', codes, buttons: { SUBMIT: goOn, CLEAR: clear } }),
  rowMenu('WGT_MY_CONTACT', {
    CHANGE_CORPORATE: { label: ['Work for another company', 'العمل لشركة أخرى'], container: 'CHANGE_CORPORATE_CONT', needs: 'SAVE_TXN' },
  }),
];

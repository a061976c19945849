// What a payment's window begins with: a saved payment, or the bank's next day and the account or payee whose row has opened it.
import { asList } from '../../../framework/core/lists';
import { preferences } from '../../../framework/core/preferences';
import { takeOpened } from '../../shell/account';
import { request } from '../../shell/ask';
import { AMOUNTS, get } from '../../shell/fields';
import { change, pick, take, type Fill, type Row, type Rules } from '../../shell/form';
import { opened, takeReply } from '../../shell/saved';
import { openedPayee } from '../core/payee/opened';
import { notBefore } from '../core/schedule/value-date';
import { begins } from './road';
import { asKnown, storedIn, type OwnWindow } from './stand-in';

/** The bank's answer when a window opens. */
export interface First {
  /** Key of the text that says why this payment can't be made. */
  refusal?: string;
  SUBPRODUCT_LIST?: string[];
  CURRENT_BUSINESS_DATE?: string;
  /** Records of accounts. The first one pays. */
  DEBIT_DETAILS?: Row | Row[];
  DETAIL?: Row;
  /** Comes with a stored payment. */
  INIT?: { ENTITLEMENT_CHECK_EDIT?: string; CURRENT_BUSINESS_DATE?: string };
}

/** The window's fields for the paying account and the payee, and what their records fill. */
export interface Sides {
  account: string;
  ofAccount: Fill;
  payee: string;
  fill: Fill;
}

export const firstPaymentValues = (window: OwnWindow, { account, ofAccount, payee, fill }: Sides, reads: (reply: Row) => First): Rules =>
  begins({
    stored: (fm) => request(...storedIn(window, opened(fm), 'EDIT')),
    first(fm) {
      const { OD_PORTAL_ACC_NO: INPUT_DEBIT_ACC_NO } = opened(fm);
      return request(window.codes, 'INIT_ACTION', {
        INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
        ...(INPUT_DEBIT_ACC_NO && { PREDATA_MODE: get(fm, 'exdata'), INPUT_DEBIT_ACC_NO }),
      });
    },
    takes(fm, reply, isStored) {
      const { refusal, SUBPRODUCT_LIST, CURRENT_BUSINESS_DATE, DEBIT_DETAILS, DETAIL, INIT } = reads(reply);
      const [paying] = asList(DEBIT_DETAILS);
      if (isStored) {
        // A reply with neither says nothing about what the user may do: `takeReply` tells that the payment is missing.
        if ((DETAIL || INIT) && INIT?.ENTITLEMENT_CHECK_EDIT !== 'SUCCESS') return 'ERR_EDIT_ENTITLED_ACC';
        takeReply(fm, { DETAIL: DETAIL && asKnown(window, DETAIL) });
        if (!INIT?.CURRENT_BUSINESS_DATE) return undefined;
        change(fm, { set: { CURRENT_BUSINESS_DATE: INIT.CURRENT_BUSINESS_DATE } });
        return notBefore(fm, INIT.CURRENT_BUSINESS_DATE);
      }
      if (refusal) return refusal;
      if (!asList(SUBPRODUCT_LIST).includes(window.codes.subProduct)) return 'ERR_NO_ENTITLED_ACC';
      change(fm, {
        set: { CURRENT_BUSINESS_DATE, INPUT_VALUE_DATE: CURRENT_BUSINESS_DATE },
        // A payment that is made from an earlier one gets an amount of its own.
        empty: get(fm, 'CLONE_PAY') === 'YES' ? AMOUNTS : [],
      });
      delete fm.model.md.CLONE_PAY;
      takeOpened(account, ofAccount)(fm, paying);
      const known = openedPayee(fm);
      if (known) take(fm, payee, pick(known, fill));
    },
  });

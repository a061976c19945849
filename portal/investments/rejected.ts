// Opens a rejected order for a deposit, so that its maker can correct it. The title and the button say that it is sent again.
import { openForm } from '../shell/open';
import { openingSaved, type TransactionForm } from '../shell/transactions';
import { barOf } from '../shell/bars';
import { say } from './windows';
import type { Row } from '../shell/form';

const titles: Record<string, string> = {
  InvestmentFormPanelId: 'WINDOW_TITLE_EDITINVESTMENT',
  AmendSSIFormPanelId: 'INITIATE_AMEND_EDIT_HEADER',
  CallonCallFormPanelId: 'INITIATE_CALL_EDIT_HEADER',
  RedeemFormPanelId: 'INITIATE_REDEEM_EDIT_HEADER',
  TopupFormPanelId: 'INITIATE_TOPUP_EDIT_HEADER',
};

export const openRejected = (opening: TransactionForm, row: Row): Promise<void> =>
  openForm(
    {
      ...openingSaved(opening, 'edit'),
      title: say(titles[opening.form]),
      frame: { ACTIONS: barOf(opening.container, { UPDATE: say('LBL_UPDATE'), CANCEL: say('LBL_CANCEL') }) },
    },
    row,
  );

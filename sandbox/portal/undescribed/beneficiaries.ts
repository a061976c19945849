import { labels, list } from '../build';
import type { Share } from '../share';

/** Requests and texts of the portal's own window for registering beneficiaries. The texts are those of the form. */
export const beneficiaries: Share[] = [
  list({
    widget: 'WGT_ACC_CUR',
    title: ['Currencies', 'العملات'],
    codes: ['PAYMNT', 'BENE', 'CRBENE'],
    columns: [['COD_CCY', ['Currency', 'العملة']]],
    rows: () => ['EUR', 'USD', 'GBP'].map((COD_CCY) => ({ COD_CCY })),
  }),
  { texts: { BENE_INITIATE: labels({ BENE_INITIATE: ['Beneficiary', 'مستفيد'] }) } },
];

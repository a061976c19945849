/*
 * Collects the transfers abroad into one list and offers them in menus: one for new payments in
 * the workspace, and one each on the rows of own accounts and of beneficiaries. The menu for new
 * payments is keyed by container ids, which the form modules set themselves, so a container
 * renamed there must be renamed here. The row menus are keyed by ids of their own that begin with
 * CNTX.
 */
import { formMenu, rowMenu, startMenu, workspaceMenu } from '../../build';
import type { Share } from '../../share';
import type { Pair } from '../../words';
import { crossBorderTransfer } from './cross-border';
import { crossPayment } from './cross-payment';
import { declaredTransfer } from './declared';
import { remoteTransfer } from './remote';
import { sepaTransfer } from './sepa';
import { telegraphicTransfer } from './telegraphic';
import { plainTelegraphic } from './telegraphic-plain';

/**
 * Short names for menus where no explanation is added. The type accepts any string as a key, so a
 * mistyped one gives undefined at run time.
 */
const titles: Record<string, Pair> = {
  TELTRF: ['Telegraphic transfer', 'حوالة خارجية'],
  SEPACR: ['Transfer in the euro area', 'تحويل في منطقة اليورو'],
  UKCBFT: ['Cross-border payment', 'دفع عبر الحدود'],
};

/**
 * plainTelegraphic is a single share and is not spread. The declaration form can be started from a
 * beneficiary but has no entry on the rows of own accounts.
 */
export const paymentsAbroad: Share[] = [
  ...telegraphicTransfer,
  plainTelegraphic,
  ...sepaTransfer,
  ...crossPayment,
  ...crossBorderTransfer,
  ...remoteTransfer,
  ...declaredTransfer,
  workspaceMenu('PAYMENTS', {
    NEW_PAYMENT: {
      label: ['New', 'جديد'],
      // Each label says when to choose this kind of transfer.
      entries: formMenu({
        CONTAINER_CRSEPT: titles.SEPACR,
        CONTAINER_CRTTT: ['Telegraphic transfer (abroad, the usual way)', 'حوالة خارجية (الطريقة المعتادة)'],
        CONTAINER_CROSS_PAYMENT: ['Cross-border payment (abroad, also without a BIC)', 'دفع عبر الحدود (حتى دون رمز BIC)'],
        CONTAINER_CBFT: ['Transfer abroad with declaration (what it is for)', 'تحويل إلى الخارج مع إقرار (بالغرض منه)'],
        CONTAINER_LLD_TRANSFER: ['Declared transfer (abroad, who pays and who receives)', 'تحويل مع إقرار (بالدافع والمستفيد)'],
      }),
    },
  }),
  rowMenu(
    'WGT_OWN_ACCOUNTS',
    startMenu({ CNTX_TELTRF_TRANSFER: titles.TELTRF, CNTX_SEPA_TRANSFER: titles.SEPACR, CNTX_CROSS_TRANSFER: titles.UKCBFT }),
  ),
  rowMenu(
    'WGT_BENEFICIARIES',
    startMenu({
      CNTX_INIT_TELTRF_FT: ['Pay by telegraphic transfer', 'الدفع بحوالة خارجية'],
      CNTX_INIT_CBFT_FT: ['Pay across the border', 'الدفع عبر الحدود'],
      CNTX_INIT_SEPA_FT: ['Pay in the euro area', 'الدفع في منطقة اليورو'],
      CNTX_INIT_ABROAD_FT: ['Pay abroad with declaration', 'الدفع في الخارج مع إقرار'],
    }),
  ),
];

// The menus in the desktop's header. Each entry only shows to users with the right to it.
import type { MenuEntry } from '../../framework/binding';
import { TRB } from '../../framework/core/bundles';
import { entitlement } from '../../framework/core/client-metadata';
import { agreement as loanAgreement, drawdown as loanDrawdown, newStructure } from '../liquidity';
import { showPublished, type Published } from '../rates';
import { text } from '../shell/ask';
import { opener, type Opener } from '../shell/open';
import { isBuilt, opens } from './waiting';

/** Label, what the entry opens, and the product and action of the right. Without these, everybody sees it. */
type Item = [label: string, open: Opener, product?: string, action?: string];
/** Opens a window, whose form and container have the same name. */
const at = (container: string): Opener => ({ form: container, container });

const rates = (window: Published): Opener => opens(window, showPublished(window));

const booking: Opener = at('InvestmentFormPanelId');
const drawdown: Item = ['LBL_ICLD', loanDrawdown, 'LQDY', 'INIT_ICLD'];
const agreement: Item = ['LBL_ICLOANAGREEMENT', loanAgreement, 'LQDY', 'INIT_ICLA'];

/** The menus by the key of their button's text. */
const menus: Record<string, Item[]> = {
  LBL_INITIATE: [
    ['LBL_INVSTS', booking, 'INVST', 'INIT_INVEST'],
    ['LBL_SWEEP', opens('MNG_STR_WIN', newStructure), 'LQDY', 'INIT_SWPS'],
    drawdown,
    agreement,
  ],
  LBL_REFERENCE_DATA: [
    ['LBL_CUSTMR_RATE', at('productRateCardWinId'), 'INVST', 'RD_CUSTM_RATE'],
    ['LBL_STNRD_RATES', rates('standardRate'), 'INVST', 'RD_STND_RATE'],
    ['LBL_FXRATE', rates('fxRatesWin'), 'CUSER', 'RD_FX_RATE'],
    ['LBL_OWN_RATES', at('newbaseCCYId'), 'CUSER', 'RD_FX_RATE'],
    ['LBL_CUT-OFF_TIME', rates('cutoffStoreId'), 'CUSER', 'RD_CUTOFF'],
    ['LBL_HOLIDAY_VIEW_REF_DATA', rates('holidaydataWindowId')],
  ],
  LBL_INVESTMENTS: [['LBL_BOOK', booking]],
  LBL_INTERCOMPANY: [drawdown, agreement],
  LBL_LIQUIDITY: [
    ['Beneficiary', at('BENE_INITIATE')],
    ['Payee', at('BILLER_INITIATE')],
  ],
  LBL_OTHER_SERVICES: [
    ['LBL_UPD_PREFERENCES', at('windowGlobalPreferences')],
    ['LBL_UPD_CONTACTDET', at('UPDATE_CONTACT')],
    ['LBL_CONTACTBANK', at('COMPOSE_DETAIL')],
  ],
};

const isOffered = ([, open, product, action = '']: Item): boolean =>
  isBuilt(open) && (!product || entitlement.isActionEntitled(product, 'CALL_TO_ACTION_LAYER', action));
const entry = ([label, open]: Item): MenuEntry => ({ label: text(label, TRB.CUSER), run: () => void opener(open)({}) });

/** Leaves out menus without any entry for this user. */
export const headerMenus = (): MenuEntry[] =>
  Object.entries(menus)
    .map(([id, items]) => ({ id, label: text(id, TRB.CUSER), children: items.filter(isOffered).map(entry) }))
    .filter(({ children }) => children.length > 0);

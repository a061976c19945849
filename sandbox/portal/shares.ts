import { accounts } from './accounts';
import { activity } from './activity';
import { bills } from './bills';
import { underHeading } from './build';
import { cards } from './cards';
import { cheques } from './cheques';
import confirmation from './framework/confirmation';
import formButtons from './framework/form-buttons';
import signing from './framework/signing';
import savedViews from './framework/views';
import { browsers } from './gallery/browsers';
import { charts } from './gallery/charts';
import { containers } from './gallery/containers';
import { formGallery } from './gallery/forms';
import { grids } from './gallery/grids';
import { groups } from './gallery/groups';
import { icons } from './gallery/icons';
import { ledger } from './gallery/ledger';
import { lists } from './gallery/lists';
import { otherAccounts } from './gallery/other-accounts';
import { templates } from './gallery/templates';
import { trouble } from './gallery/trouble';
import { views } from './gallery/views';
import { investments } from './investments';
import { invoices } from './invoices';
import { liquidity } from './liquidity';
import { menus } from './menus';
import { messages } from './messages';
import { payments } from './payments';
import { rates } from './rates';
import { reports } from './reports';
import { services } from './services';
import type { Share } from './share';
import { tools } from './tools';
import { trade } from './trade';
import { undescribed } from './undescribed/shares';
import { uploads } from './uploads';
import { user } from './user';

/** What each product adds to the bank. The app's menu shows the workspaces in this order: that of a working day. */
export const shares: Share[] = [
  ...accounts,
  ...messages,
  ...confirmation,
  ...formButtons,
  ...signing,
  ...savedViews,
  ...menus,
  ...activity,
  ...underHeading(['Paying', 'الدفع'], [...payments, ...uploads, ...bills, ...cards, ...cheques]),
  ...undescribed,
  ...underHeading(['Partners', 'الشركاء'], [...invoices, ...trade]),
  ...underHeading(['Treasury', 'الخزينة'], [...liquidity, ...investments, ...rates]),
  ...underHeading(['Company', 'الشركة'], [...reports, ...tools, ...user, ...services]),
  // Every kind of view and of field, to try and to test the app with.
  ...underHeading(
    ['Samples', 'أمثلة'],
    [
      ...lists,
      ...ledger,
      ...grids,
      ...groups,
      ...otherAccounts,
      ...icons,
      ...charts,
      ...views,
      ...templates,
      ...browsers,
      ...containers,
      ...trouble,
      ...formGallery,
    ],
  ),
];

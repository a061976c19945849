import { scriptFiles } from '../framework/core/script-sets';
import './accounts/summary';
import './activity/menus';
import './gallery';
import './payments/core/forms';
import './payments/menus';
import './shell/home';
import './shell/hooks/grouping';
import './shell/hooks/pending';
import './shell/menus/activity-conditions';
import './shell/menus/conditions';
import { activityLists } from './shell/transactions';

// The products come with the first form or list that needs them: the bank's script sets name these files.
const files: Record<string, () => Promise<unknown>> = {
  'transactions.js': async () => {
    const [{ multitranselect }] = await Promise.all([
      import('./activity/pre-confirmation'), import('./activity'), import('./payments/core/services'),
    ]);
    activityLists.reload = () => multitranselect.activityWidReload();
  },
  'payment-templates.js': () => import('./payments/core/common-actions'),
  'own-account.js': () => import('./payments/domestic/own-account'),
};
for (const [name, load] of Object.entries(files)) scriptFiles.set(name, load);

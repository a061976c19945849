import { accounts } from './accounts';
import { activity } from './activity';
import confirmation from './framework/confirmation';
import formButtons from './framework/form-buttons';
import signing from './framework/signing';
import { charts } from './gallery/charts';
import { containers } from './gallery/containers';
import { formGallery } from './gallery/forms';
import { groups } from './gallery/groups';
import { icons } from './gallery/icons';
import { lists } from './gallery/lists';
import { templates } from './gallery/templates';
import { trouble } from './gallery/trouble';
import { payments } from './payments';
import type { Share } from './share';

/** What each product adds to the bank. The app's menu shows the workspaces in this order. */
export const shares: Share[] = [
  ...accounts,
  ...confirmation, ...formButtons, ...signing,
  // Every kind of view and of field, to try and to test the app with.
  ...lists, ...groups, ...icons, ...charts, ...templates, ...containers, ...trouble, ...formGallery,
  ...payments, ...activity,
];

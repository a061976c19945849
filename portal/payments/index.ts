import { isOnPhone } from '../../framework/core/binding';
import { scriptFiles } from '../../framework/core/script-sets';
import { standIns } from '../shell/open';
import './batches';
import './beneficiaries';
import './forms';
import './international';
import './menus';
import './sent';

scriptFiles.set('payment-templates.js', () => import('./core/templates/stored'));
standIns.settle = async (opening) => (isOnPhone() ? opening : (await import('./windows')).asDescribed(opening));

import { scriptFiles } from '../../framework/core/script-sets';
import './beneficiaries';
import './forms';
import './international';
import './menus';

scriptFiles.set('payment-templates.js', () => import('./core/common-actions'));

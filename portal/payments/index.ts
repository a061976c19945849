import { scriptFiles } from '../../framework/core/script-sets';
import './batches';
import './beneficiaries';
import './forms';
import './international';
import './menus';
import './sent';
import './windows';

scriptFiles.set('payment-templates.js', () => import('./core/templates/stored'));

/*
 * Loads the payment modules for their side effects; off the phone, settling an opening also
 * fetches './windows'.
 */
import { isOnPhone } from '../../framework/core/binding';
import { standIns } from '../shell/open';
import './batches';
import './beneficiaries';
import './forms';
import './international';
import './menus';
import './sent';

standIns.settle = async (opening) => (isOnPhone() ? opening : (await import('./windows')).asDescribed(opening));

import { scriptFiles } from '../framework/core/script-sets';
import './gallery';

// The products come with the first form or list that needs them.
scriptFiles.set('transactions.js', () => Promise.all([import('./activity'), import('./payments/core')]));

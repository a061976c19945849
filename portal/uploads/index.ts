import { VFLR } from '../../framework/core/registries';

VFLR.registerFiles({ FORM_PAYMNT_FILE_UPLOAD: () => import('./payment-file') });

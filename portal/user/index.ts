import { VFLR } from '../../framework/core/registries';

VFLR.registerFiles({ RESET_PWD_FORM: () => import('./password') });

import { VFLR } from '../../framework/core/registries';
import './summary';

const detail = () => import('./detail');
VFLR.registerFiles({ FORM_ACCSUM_DETAIL: detail, FORM_ISLAM_ACCSUM_DETAIL: detail, FORM_VA_STMTRPT_DETAIL: detail });

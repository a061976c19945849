// Tools: calculators, the bank's branches and cash machines, and holidays.
import { VFLR } from '../../framework/core/registries';

VFLR.registerFiles({
  FORM_DEPT_CALC: () => import('./deposit'),
  FORM_FX_RATE_CALC: () => import('./exchange'),
  FORM_LOCATE_BRANCH: () => import('./locators'),
  FORM_LOCATE_ATM: () => import('./locators'),
  HOLIDAY_CALENDER_FORM: () => import('./holidays'),
});

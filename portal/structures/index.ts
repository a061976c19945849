// Ways to the structures that sweep money from one account to another.
import { VFLR } from '../../framework/core/registries';
import { rowMenu } from '../shell/open';

VFLR.registerFiles({ MNG_STR_WIN: () => import('./manage') });

rowMenu({
  STR_MANAGE: async ({ record: { data } }) => (await import('./manage')).manageStrHandler(data.STR_ID, data.STR_GRPID, 'Y'),
  STR_HIERARCHY: async ({ record: { data } }) => (await import('./manage')).manageStrHandler(data.STR_ID, data.STR_GRPID, 'N'),
});

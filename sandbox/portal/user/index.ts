/*
 * Gathers everything that concerns users into one list: the parts of the neighbouring modules,
 * spread flat, and a workspace whose three entries point to widgets by id, such as the contact
 * list's `WGT_MY_CONTACT`.
 */
import { workspace } from '../build';
import type { Share } from '../share';
import { administration } from './administration';
import { otherCompany } from './company';
import { contact } from './contact';
import { password } from './password';
import { preferences } from './preferences';

export const user: Share[] = [
  ...password,
  ...preferences,
  ...contact,
  ...administration,
  ...otherCompany,
  workspace(
    'PEOPLE',
    ['People', 'الأشخاص'],
    [
      [['Me', 'أنا'], 'WGT_MY_CONTACT'],
      [['Users', 'المستخدمون'], 'WGT_CORP_ADMIN'],
      [['To decide', 'للبت'], 'WGT_CORP_ADMIN_PENDNG'],
    ],
  ),
];

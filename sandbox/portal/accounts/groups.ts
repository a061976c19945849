/*
 * Lets a company sort its accounts into named groups, held in memory for each ledger. `groupsOf`
 * is how the replies reach them, and it shows a user only the groups of the user's company.
 * `details` splits the accounts into those of one group and those of none, and `keep` creates or
 * changes a group after its checks. Those checks hold two rules within a company: an account is in
 * one group at most, and no two groups have the same name.
 */
import { rowMenu, workspaceMenu } from '../build';
import { accountRow } from '../data/accounts';
import type { Ledger } from '../ledger';
import { refuse } from '../refusals';
import type { Answer, Call, Share } from '../share';
import { words } from '../words';
import { ownAccounts } from './balances';

/**
 * `gcif` decides who sees the group. `accounts` holds account numbers as text, compared exactly
 * with those of the company's accounts.
 */
interface Group {
  id: string;
  gcif: string;
  name: string;
  description: string;
  accounts: string[];
}
/**
 * Each ledger has its own groups. They aren't written into the ledger, and they go when it is no
 * longer in use.
 */
const kept = new WeakMap<Ledger, Group[]>();
/**
 * The first call for a ledger puts the starting group in place, so code that reads `kept` directly
 * must call this first, as `keep` does.
 */
const groupsOf = ({ ledger, user }: Call): Group[] => {
  if (!kept.has(ledger))
    kept.set(ledger, [
      { id: 'G1', gcif: 'CEDAR', name: 'Suppliers', description: 'In the Gulf', accounts: ['001204823318', '001204825502'] },
    ]);
  // The array is a new one, but the groups in it are the stored objects. Changing a group
  // therefore lasts, while adding to this array would not.
  return kept.get(ledger)!.filter(({ gcif }) => gcif === user.gcif);
};

const summary: Answer = (call) => ({
  success: 'true',
  ACCGRP_SUMMARY: groupsOf(call).map(({ id, name, description }) => ({ mAccGrpId: id, ACC_GR_NAME: name, ACC_GR_DESC: description })),
});
/** An account is in one group at most. */
const details: Answer = (call) => {
  // With a missing or unknown id there is no group: ACCOUNT_DETAILS is then empty, and the
  // accounts in no group are still returned, which is what a new group needs.
  const group = groupsOf(call).find(({ id }) => id === call.params.ACC_GRP_ID);
  // Includes the accounts of the opened group, so they don't show up again among the ungrouped
  // ones.
  const taken = groupsOf(call).flatMap(({ accounts }) => accounts);
  const rows = ownAccounts(call).map((account) => accountRow(account));
  return {
    success: 'true',
    ACC_GR_DESC: group?.description,
    ACCOUNT_DETAILS: rows
      .filter(({ OD_PORTAL_ACC_NO }) => group?.accounts.includes(String(OD_PORTAL_ACC_NO)))
      .map((row) => ({ ...row, ACC_GR_NAME: group!.name })),
    UNGROUPED_ACCOUNTS: rows.filter(({ OD_PORTAL_ACC_NO }) => !taken.includes(String(OD_PORTAL_ACC_NO))),
  };
};
/**
 * Serves creating and changing alike. The checks all come before the first write, so a refusal
 * leaves the groups as they were.
 */
const keep: Answer = (call) => {
  const { ACC_GRP_ID: id, ACC_GRP_NM: name = '', ACC_GRP_DESC: description = '', ACCOUNT_LIST = '' } = call.params;
  const groups = groupsOf(call);
  // Splitting an empty text gives one empty entry, which the filter drops. A group without
  // accounts is therefore allowed, since `every` is true for an empty list.
  const accounts = ACCOUNT_LIST.split(',').filter(Boolean);
  const isOwn = accounts.every((number) => ownAccounts(call).some((account) => account.number === number));
  // The group's own id is left out of the comparison; otherwise it couldn't be saved again under
  // the name it has.
  if (
    !name.trim() ||
    name.trim().toLowerCase() === 'not grouped' ||
    !isOwn ||
    groups.some((group) => group.id !== id && group.name === name)
  )
    return refuse('INVALID_DATA');
  // An account in two groups would count twice in their totals.
  if (groups.some((group) => group.id !== id && group.accounts.some((number) => accounts.includes(number))))
    return refuse('INVALID_DATA', {
      ERR_MESS: [words('Another group has one of these accounts meanwhile.', 'أصبح أحد هذه الحسابات في مجموعة أخرى.')],
    });
  const known = groups.find((group) => group.id === id);
  // Changes the stored object and leaves its id and company alone. A new group is numbered by the
  // count over all companies: after G1 comes G2. That stays unique only as long as groups aren't
  // removed from the array.
  if (known) Object.assign(known, { name, description, accounts });
  else kept.get(call.ledger)!.push({ id: `G${kept.get(call.ledger)!.length + 1}`, gcif: call.user.gcif, name, description, accounts });
  return { success: 'true' };
};

/**
 * Opening and viewing share `details`, and creating and modifying share `keep`, so a change to
 * either function affects both requests.
 */
export const groups: Share[] = [
  workspaceMenu('ACCOUNTS', {
    ACCOUNT_SERVICES: { label: ['Services', 'الخدمات'], entries: { ACCOUNT_GROUPS: ['Groups of accounts', 'مجموعات الحسابات'] } },
  }),
  rowMenu('WGT_ACC_AGGR', { ACCOUNT_GROUPS: ['Groups of accounts', 'مجموعات الحسابات'] }),
  {
    functions: { ACGRMT: { PRODUCT: 'CUSER', SUBPROD: 'CUSER', FUNCTION: 'ACGRMT' } },
    replies: {
      'INIT_ACTION ACGRMT': summary,
      'LIB_ACCT_DETAIL ACGRMT': details,
      'LIB_VIEW ACGRMT': details,
      'LIB_CREATE ACGRMT': keep,
      'LIB_MODIFY ACGRMT': keep,
    },
    texts: {
      PELMOR: {
        MSG_CHANGED_MEANWHILE: [
          'Someone else has changed this meanwhile. Here it is as it is now.',
          'قام شخص آخر بتغيير هذا في هذه الأثناء. إليك ما هو عليه الآن.',
        ],
      },
      CUSER: {
        TITLE_ACC_GROUPS: ['Groups of accounts', 'مجموعات الحسابات'],
        TITLE_ACC_GROUP: ['Group of accounts', 'مجموعة حسابات'],
        LBL_ACC_GRP_NM: ['Name', 'الاسم'],
        LBL_ACC_GRP_DESC: ['Description', 'الوصف'],
        LBL_NEW_GROUP: ['New group', 'مجموعة جديدة'],
        LBL_CHANGE_GROUP: ['Change', 'تعديل'],
        LBL_SAVE_GROUP: ['Save', 'حفظ'],
        LBL_CLOSE: ['Close', 'إغلاق'],
        LBL_NO_GROUPS: ['There is no group yet.', 'لا توجد مجموعات بعد.'],
        LBL_IN_GROUP: ['In this group', 'في هذه المجموعة'],
        LBL_NOT_IN_GROUP: ['In no group', 'خارج المجموعات'],
        LBL_MOVE_ALL: ['Move all', 'نقل الكل'],
        LBL_CONFIRMATION: ['Please confirm', 'يرجى التأكيد'],
        LBL_CONFIRMATION_CANCEL_ACCGRP: ['Close without saving your changes?', 'هل تريد الإغلاق دون حفظ التغييرات؟'],
        ERR_NOT_GROUPED_MSG_NAME: [
          'The bank uses this name for accounts in no group. Choose another.',
          'يستخدم البنك هذا الاسم للحسابات خارج المجموعات. اختر اسماً آخر.',
        ],
        ERR_CREATE_MSG_NAME: ['Another group has this name.', 'تحمل مجموعة أخرى هذا الاسم.'],
      },
    },
  },
];

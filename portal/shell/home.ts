// What the phone's header and menu offer beside the workspaces.
import { binding } from '../../framework/core/binding';
import { CommManager } from '../../framework/core/message-bus';
import { VYRDOWNLOADMGR } from '../../framework/core/script-sets';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { Device, soon } from '../../platform';
import { getFormContainerArray, openForm } from './open';

const menuEntry = (workspaceId: string): HTMLElement | null => document.querySelector(`.${workspaceId}-wsmenu`);

/** Whatever may wait for an approval: its rules must be there when the user opens it. */
const approvals = [
  'WSPACE_ACTIVITY_SUMMARY',
  'IMPL_CARD_REQ',
  'IMPL_OD_REQ',
  'IMPL_ACC_ALIAS',
  'IMPL_LOAN_REQ',
  'IMPL_STOP_CHEQ',
  'IMPL_CHEQUE_BOOK',
  'IMPL_LOAN_PAY',
  'IMPL_SERVICE_AUTH_REJ',
  'IMPL_DEPOSIT_BOOKING',
  'IMPL_REDEEM_DEPOSIT',
];

const taps: Record<string, () => void> = {
  changepasswordtap: () => void openForm({ container: 'RESET_PWD_CONT', sets: ['IMPL_CHANGE_PASSWORD'], exit: 'CANCEL' }),
  approvalstap: () =>
    VYRDOWNLOADMGR.requestScripts([...getFormContainerArray(), ...approvals], () => binding().openWorkspace?.('PENDAUTH_WS_M')),
  hometap() {
    localStorage.setItem('lastActiveTab', document.querySelector('.layoutTab[aria-selected="true"]')?.id ?? '');
    localStorage.setItem('prevWorkSpace', workspaceMetadata.getCurrentWorkspaceId() ?? '');
    binding().showWorkspaceMenu?.();
    localStorage.setItem('workspaceMenuFlag', 'true');
  },
  Alertnotification: () => menuEntry('ALERTS')?.click(),
};
for (const [event, run] of Object.entries(taps)) CommManager.registerHandler(event, 'vyr.alert', undefined, run);

/** The oldest systems that a watch can be paired with, by what the browser says of itself. */
const leastForWatch = [
  ['iPhone', '8.2'],
  ['Android', '4.4'],
] as const;

export function canUseWatch(userAgent: string, osVersion: string): boolean {
  const least = leastForWatch.find(([phone]) => userAgent.includes(phone))?.[1];
  return least !== undefined && osVersion.localeCompare(least, 'en', { numeric: true }) >= 0;
}

/** Called once, when the menu is drawn. */
export async function ondeviceready(): Promise<void> {
  const entry = menuEntry('WATCHBANKING_WORKSPACE');
  const phone = entry && (await soon(Device.getInfo(), undefined));
  if (phone) entry.hidden = !canUseWatch(navigator.userAgent, phone.osVersion);
}

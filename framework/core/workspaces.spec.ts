import { beforeEach, expect, test } from 'vitest';
import { setBundles } from './bundles';
import { preferences, systemPreferences } from './preferences';
import { layoutTitle, workspaceMetadata as ws } from './workspaces';

const layout = (LAYOUT_ID: string, LD_CHANNEL_ID?: string) => ({ LAYOUT_ID, LAYOUT_DISPLAY_NM: LAYOUT_ID, LD_CHANNEL_ID });

/** A null, which may stand in any list of the bank's. */
const gap = null as never;

beforeEach(() => {
  systemPreferences.setSystemPreferences({ DEVICE: '5' });
  preferences.setPreferences({});
  setBundles({ CUSER: { LBL_HOME: 'Home' } });
  ws.setCurrentWorkspaceId('');
  ws.setWorkspaces([
    {
      WORKSPACE_ID: 'HOME',
      WORKSPACE_DISPLAY_NM: 'LBL_HOME',
      BUNDLE_KEY: 'CUSER',
      SYSTEM_WORKSPACE_IND: 'Y',
      CHILD_LAYOUTS: [
        gap,
        {
          ...layout('ALL', 'A'),
          CHILD_WIDGETS: [
            gap,
            { WIDGET_ID: 'CASH', WI_CHANNEL_ID: 'A', CLOSED_IND: 'Y', WGT_HEADER_IND: 'N', APPS_IN_A_ROW: '2' },
            { WIDGET_ID: 'LOANS', WI_CHANNEL_ID: '3', WIDGET_PXL_HT: 200 },
          ],
        },
        { ...layout('LISTED', '3,5'), CHILD_WIDGETS: [{ WIDGET_ID: 'CASH', WI_CHANNEL_ID: '5' }] },
        layout('NOT_ALL', 'A,3'),
        layout('BLANK', '3, 5'),
        layout('UNSAID'),
      ],
    },
    { WORKSPACE_ID: 'MINE', WORKSPACE_DISPLAY_NM: 'My view', SYSTEM_WORKSPACE_ID: 'HOME', CHILD_LAYOUTS: [layout('OWN', '5')] },
  ]);
});

test('only layouts and widgets for this device show', () => {
  expect(ws.getLayoutsForWS().map(({ LAYOUT_ID }) => LAYOUT_ID)).toEqual(['ALL', 'LISTED']);
  expect(ws.getAppsByLayoutId('HOME', 'ALL').map(({ WIDGET_ID }) => WIDGET_ID)).toEqual(['CASH']);
  expect(ws.getLayoutsForWS('NONE')).toEqual([]);
});

test('the only workspace of a user opens, though the bank may put no list around it', () => {
  ws.setWorkspaces({ WORKSPACE_ID: 'ONLY', WORKSPACE_DISPLAY_NM: 'Only' });
  expect(ws.getCurrentWorkspaceId()).toBe('ONLY');
});

test('a custom workspace answers for the system workspace that it stands for', () => {
  ws.setCurrentWorkspaceId('MINE');
  expect(ws.getCurrentWorkspaceId()).toBe('HOME');
  expect(ws.getUpdatedWS()?.WORKSPACE_ID).toBe('MINE');
  expect(ws.getUpdatedLayoutDef('OWN')?.LAYOUT_ID).toBe('OWN');
});

test.each([
  ['MINE', '', 1],
  ['MINE', 'CARD', 2],
  ['NONE', 'CARD', 0],
])('%s stands at its place (layout "%s")', (id, LAYOUT, place) => {
  preferences.setPreferences({ LAYOUT });
  expect(ws.getWorkspaceIndex(id)).toBe(place);
});

test('names come from the bundles, or stand as they are', () => {
  expect(JSON.parse(ws.getWorkspacesDetail())).toEqual([
    { WORKSPACE_ID: 'HOME', WORKSPACE_DISPLAY_NM: 'Home', SYSTEM_WORKSPACE_IND: 'Y' },
    { WORKSPACE_ID: 'MINE', WORKSPACE_DISPLAY_NM: 'My view' },
  ]);
  setBundles({ CASH: { ALL: 'Cash' } });
  const titles = ['CASH', ''].map((LD_BUNDLE_KEY) =>
    ['ALL', 'LBL_HOME'].map((name) => layoutTitle({ ...layout(name), LD_BUNDLE_KEY }, ws.getWorkSpaceById('HOME'))),
  );
  expect(titles).toEqual([
    ['Cash', 'Home'],
    ['ALL', 'Home'],
  ]);
});

test('what the user changes stays in the tree', () => {
  ws.deleteCustomWorkspaceById('MINE');
  ws.setUpdatedWS([{ Layout_ID: 'ALL', Widgets: [{ WIDGET_ID: 'CASH', BLOCK_POSITION: 'LEFT' }, { WIDGET_ID: 'NONE' }] }]);
  ws.upgradeWidgetVersion('CASH', 4);
  const [moved, other, twin] = ws.getWidgetsByWorkspaceId('HOME');
  expect(moved).toMatchObject({ CLOSED_IND: 'N', BLOCK_POSITION: 'LEFT', VER_NO: 4 });
  expect(other.VER_NO).toBeUndefined();
  expect(twin).toEqual({ WIDGET_ID: 'CASH', WI_CHANNEL_ID: '5', VER_NO: 4 });
  expect(ws.getWorkspaces()).toHaveLength(1);
});

test('a widget that is missing has usable properties', () => {
  ws.deleteCustomWorkspaceById('MINE');
  const read = (widget: string) => [
    ws.getNumberOfApps(widget, 'ALL'),
    ws.getWidgetHeaderInd(widget, 'ALL'),
    ws.getDefaultWidgetInd(widget, 'ALL'),
  ];
  expect(read('CASH')).toEqual([2, false, false]);
  expect(read('NONE')).toEqual([3, true, false]);
  expect(ws.getWidgetHtInPixels('LOANS')).toBe(200);
});

/*
 * Feeds the reader one reply that mixes usable setter calls with statements it must refuse, then
 * checks that the usable ones took effect, `alarm` didn't run and each refusal was logged.
 */
import { expect, test, vi } from 'vitest';
import { PRB } from './bundles';
import { entitlement } from './client-metadata/entitlement';
import { LOGGER } from './logger';
import { evaluateMetadata } from './metadata-reader';
import { workspaceMetadata } from './workspaces';

test('takes the calls of known setters and runs nothing else', () => {
  const complaints = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const alarm = vi.fn();
  vi.stubGlobal('alarm', alarm);

  // `String.raw` keeps the backslashes, so that the reader meets the escapes as a real reply would
  // hold them.
  evaluateMetadata(String.raw`
    pelmor.resourcebundle.setBundles({"PELMOR": {"LBL_OK": "Fine); alarm();", "LBL_QUOTE": "\"(\\"}});
    var stolen = alarm();
    alarm();
    telvori.entitlement.constructor({"PAYMNT": {}});
    telvori.entitlement.setEntitlementMetadata({"PAYMNT": {"MENU": [alarm()]}});
    telvori.entitlement.setEntitlementMetadata({"PAYMNT": {"MENU": ["INIT"]}}); telvori.workspace.metadata.setContextRoot("/vyr")
    telvori.workspace.metadata.setWorkspaces([{"WORKSPACE_ID": "HOME"}]);
    telvori.entitlement.setEntitlementMetadata({"CUT": `);

  expect(PRB.getFWBundle()).toEqual({ LBL_OK: 'Fine); alarm();', LBL_QUOTE: '"(\\' });
  expect(entitlement.isActionEntitled('PAYMNT', 'MENU', 'INIT')).toBe(true);
  expect(workspaceMetadata.getContextRoot()).toBe('/vyr');
  expect(workspaceMetadata.getWorkSpaceById('HOME')).toEqual({ WORKSPACE_ID: 'HOME' });
  expect(alarm).not.toHaveBeenCalled();
  // One each for the `var` statement, the bare `alarm()`, the unknown `constructor`, the arguments
  // that aren't JSON and the call cut off at the end.
  expect(complaints).toHaveBeenCalledTimes(5);
});

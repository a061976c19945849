import type { Params } from '../../../binding';
import { ajax, type ControllerReply } from '../../../core/request';
import { jsonData, submitOnce } from '../../../forms/submission';
import type { CatalogueWidget, getLayoutData } from '../../../views/workspace-design';

export interface Category {
  CATEGORY_ID: string;
  CATEGORY_NAME: string;
  WIDGETS: CatalogueWidget[];
}

/** What workspaces are made of, and one of them as its user has put it together. */
export interface StoreMetadata {
  CATEGORIES: Category[];
  WORKSPACE?: {
    WORKSPACE_DISPLAY_NM: string;
    LAYOUT_CATAGORY: string;
    PROPORTION: string;
    WIDGETS: { WGT_INDEX: string | number; BLOCK_POSITION: string }[];
  };
}

export type DesignReply = ControllerReply & { REPLY_TYPE?: string };

const codes = (INPUT_ACTION: string, WORKSPACE_ID: string): Params => ({
  INPUT_ACTION,
  PAGE_CODE_TYPE: 'APPSTORE',
  PRODUCT_NAME: 'CUSER',
  INPUT_PRODUCT: 'CUSER',
  INPUT_SUB_PRODUCT: 'CUSER',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  WORKSPACE_ID,
});

/** Nothing when it can't be had. */
export const getAppstoreMetadata = (workspaceId: string): Promise<StoreMetadata | undefined> =>
  new Promise((resolve) =>
    ajax<ControllerReply<StoreMetadata>>({
      params: codes('GET_APPSTORE_METADATA', workspaceId),
      success: (reply) => resolve(reply?.response?.value),
      failure: () => resolve(undefined),
    }),
  );

/** Sends a change. Nothing when no answer has come: the bank may have carried it out. */
const change = (action: string, workspaceId: string, data: object): Promise<DesignReply | undefined> =>
  new Promise((resolve) =>
    submitOnce({ params: { ...codes(action, workspaceId), ...jsonData(data) }, answered: resolve, lost: () => resolve(undefined) }),
  );

export const saveDesign = (workspaceId: string, name: string, layout: ReturnType<typeof getLayoutData>) =>
  change('SAVE_WORKSPACE_DESIGN', workspaceId, { WORKSPACE_DISPLAY_NM: name, ...layout });
export const deleteDesign = (workspaceId: string) => change('DELETE_WORKSPACE_DESIGN', workspaceId, {});

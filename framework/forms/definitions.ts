import { ajax, type ControllerReply } from '../core/request';
import { binding } from '../core/binding';
import { withoutGaps } from '../core/lists';
import { tellGap } from '../core/logger';
import { decode, encode, isObject, isString } from '../core/vyr';
import { Usual } from './usual';
import type { FormDefinition, ItemMetadata } from './items';

/** The server shortens the keys that every item carries. Patterns, tried in this order. */
export const MetaDataMap: Record<string, string> = {
  iId: 'itemId',
  iTy: 'itemType',
  xTy: 'xtype',
  fId: 'formId',
  dKy: 'displayNmKey',
  pLb: 'plainLbl',
  rqI: 'requiredInd',
  vsI: 'visibleInd',
  roI: 'readOnlyInd',
  edI: 'editableInd',
  chd: 'children',
};

const replaceAll = (find: string, replace: string, text: string): string => text.replace(new RegExp(find, 'g'), () => replace);

/** The metadata's text with long keys. A value that equals a short key stays: no colon follows it. */
function explodeMD(raw: unknown): string {
  const text = isString(raw) ? raw : (encode(raw) ?? '');
  return Object.entries(MetaDataMap).reduce((metadata, [short, long]) => replaceAll(`"${short}":`, `"${long}":`, metadata), text);
}

/** What holds others, or stands between them, shows wherever the bank doesn't hide it. */
const showsUnasked = ({ itemType, children }: ItemMetadata): boolean =>
  Boolean(children) || /^(vyr-)?(widgetpanel|hyperlink|line|logo|title|hidden|external_?plugin)$/i.test(itemType);

const unmarkedIn = (items: readonly ItemMetadata[]): string[] =>
  items.flatMap((item) => [...(item.visibleInd || showsUnasked(item) ? [] : [item.itemId]), ...unmarkedIn(item.children ?? [])]);

/** One gap in the bank's lists must not keep the whole form away. */
function tidy(items: readonly ItemMetadata[], hidesUnmarked: boolean | undefined): ItemMetadata[] {
  return items.filter(isObject).map((item) => ({
    ...item,
    ...(hidesUnmarked && !showsUnasked(item) && { visibleInd: item.visibleInd === 'Y' ? 'Y' : 'N' }),
    // Most of the bank's flags are "Y" or "N".
    ...(item.multiInd !== undefined && { multiInd: ['true', 'Y'].includes(String(item.multiInd)) }),
    // The bank has two names for what may be typed.
    ...(item.dataType !== undefined && { vType: item.vType ?? String(item.dataType) }),
    ...(item.addData && { addData: item.addData.filter(isObject) }),
    ...(item.children && { children: tidy(item.children, hidesUnmarked) }),
  }));
}

type Register = Pick<Map<string, FormDefinition>, 'get'>;

/** Gives the lists of nested sub-forms the entries that came with those forms. */
function getAdditionalData(formMeta: { children?: ItemMetadata[] }, register: Register): void {
  for (const child of formMeta.children ?? []) {
    const registered = child.itemType === 'FORM' ? register.get(child.itemId) : undefined;
    if (registered) child.additionalData = registered.additionalData;
    getAdditionalData(child, register);
  }
}

/** The bank has answered as usual, and has no such form. A refusal or a lost answer says nothing like that. */
class Undescribed extends Error {}

const definitions = new Map<string, FormDefinition>();
export const usualForms = new Usual<FormDefinition>();
/** Two forms that need one definition at the same time share its request. */
const pending = new Map<string, Promise<FormDefinition>>();

const requestDefinition = (formId: string, isQuiet: boolean): Promise<FormDefinition> =>
  new Promise((resolve, reject) => {
    const settle = (received: FormDefinition | undefined, reply?: ControllerReply) => {
      const isUnknown = reply?.response && String(reply.success) !== 'false';
      if (!received) return reject(new (isUnknown ? Undescribed : Error)(`The server sent no definition of the form "${formId}".`));
      const { children = [] } = received;
      const { hidesUnmarkedItems } = binding();
      const unmarked = hidesUnmarkedItems ? unmarkedIn(children) : [];
      if (unmarked.length) tellGap(`Form ${formId} doesn't show these items, which have no visibleInd: ${unmarked.join(', ')}.`);
      const definition = { ...received, children: tidy(children, hidesUnmarkedItems) };
      getAdditionalData(definition, definitions);
      definitions.set(formId, definition);
      resolve(definition);
    };
    ajax<ControllerReply<{ HEADER_FORM_METADATA?: unknown }>>({
      params: {
        INPUT_ACTION: 'GET_FORM_METADATA',
        INPUT_FUNCTION_CODE: 'VSBLTY',
        INPUT_SUB_PRODUCT: 'CUSER',
        PAGE_CODE_TYPE: 'FDF_ACTION',
        PRODUCT_NAME: 'CUSER',
        FORM_ID: formId,
        ...(isQuiet && { __LISTVIEW_REQUEST: 'Y' }),
      },
      success: (reply) => {
        const raw = reply?.response?.value?.HEADER_FORM_METADATA;
        settle((raw && withoutGaps(decode<FormDefinition>(explodeMD(raw)))) || usualForms.find(formId), reply);
      },
      failure: ({ status }) => settle(usualForms.find(formId, status)),
    });
    usualForms.whenOverdue(formId, (usual) => definitions.has(formId) || settle(usual));
  });

/** Form definitions by form ID, kept for the life of the page. */
export const VFR = {
  addFormDef: (formId: string, definition: FormDefinition): void => void definitions.set(formId, definition),
  getFormDef: (formId: string): FormDefinition | undefined => definitions.get(formId),
  getFormMeta: (): ReadonlyMap<string, FormDefinition> => definitions,
  replaceAll,
  explodeMD,
  getAdditionalData,

  /** Asks the server once; after a failure, the next form asks again. The page stays usable while a quiet question waits. */
  async getFormMetadata(formId: string, isQuiet = false): Promise<FormDefinition> {
    const known = definitions.get(formId);
    if (known) return known;
    const request = pending.get(formId) ?? requestDefinition(formId, isQuiet);
    pending.set(formId, request);
    try {
      return await request;
    } finally {
      pending.delete(formId);
    }
  },

  /** Whether the bank has a description of the form. False only where the bank says so. */
  isDescribed: (formId: string): Promise<boolean> =>
    VFR.getFormMetadata(formId).then(
      () => true,
      (error) => !(error instanceof Undescribed),
    ),
};

import { PRB } from './bundles';
import { PLCR, type Class } from './component-registry';
import type { RequestOptions } from './request';
import { workspaceMetadata } from './workspaces';
import type { Params } from '../binding';

interface LoadMaskEntry {
  requestID: string;
  /** Shown while the request is pending. The binding has a text of its own for requests without one. */
  text?: string;
}

/** What a binding's hook gets when a request starts, or when the shown text changes. */
export interface RequestStart {
  /** The request, or the finished one when only the text changes. */
  config?: { params?: Params; timeout?: number };
  text?: string;
  updateFlag?: boolean;
}

/** What a binding's hook gets when the last pending request has finished. */
export interface RequestEnd {
  requestID: string;
  params?: Params;
  forceHide?: boolean;
}

/** Pages without a binding, such as the login, have none. */
function hook<Config>(SEQUENCE: 'INIT' | 'COMPLETE'): Class<Config> | undefined {
  const key = { COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE };
  return PLCR.hasCmp(key) ? PLCR.getCmp(key) : undefined;
}

function showText(start: RequestStart): void {
  const Start = hook<RequestStart>('INIT');
  if (Start) new Start(start);
}

/** Keeps one indicator right over requests that overlap: it is up exactly while the queue holds entries. */
export const loadMaskManager = {
  loadMaskRequestQueue: [] as LoadMaskEntry[],

  showLoadMask(entry: LoadMaskEntry, config: RequestOptions): void {
    this.loadMaskRequestQueue.push(entry);
    showText({ config, text: entry.text });
  },

  hideLoadMask(reply: RequestEnd): void {
    const pending = this.loadMaskRequestQueue.filter(({ requestID }) => requestID !== reply.requestID);
    this.loadMaskRequestQueue = pending;
    const newest = pending.at(-1);
    if (newest) return showText({ config: reply, text: newest.text, updateFlag: true });

    const End = hook<RequestEnd>('COMPLETE');
    if (!End) return;
    reply.forceHide = true;
    new End(reply);
    delete reply.forceHide;
  },
};

interface Maskable {
  mask?(text: string): void;
  unmask?(): void;
}
const currentComponent = () => workspaceMetadata.getWorkspaceComponent() as Maskable | undefined;

/** Options for a request that covers the workspace while a transaction is taken back: `ajax({ ...initAjax, params })`. */
export const initAjax = {
  beforeLoad(this: RequestOptions): void {
    const transaction = this.params?.MESSAGE ?? PRB.getFWBundleValue('LBL_TRAN_MGR_TRANSACTION') ?? '';
    const text = PRB.getFWBundleValue('LBL_TRAN_MGR_ROLLBACK') ?? '';
    currentComponent()?.mask?.(text.replace('{0}', () => String(transaction)));
  },
  afterLoad: (): void => currentComponent()?.unmask?.(),
};

import type { FormItem } from '../binding';
import { type Class, type ComponentKey, ComponentRegistry } from './component-registry';
import { Observable } from './events';
import { isFunction } from './vyr';

// Each handler states what it is called with; the registries only pass it on.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Any = any;
/** A function is called with a configuration; any other object is itself the answer. */
export type Handler<Config = Any> = ((config: Config) => unknown) | object;

type FieldClass = Class<Any, FormItem>;

const nothing = (): undefined => undefined;
const emptyObject = (): object => ({});

/**
 * Code by a name of one or more parts. Modules register when they load; the last registration of a name wins.
 * `miss` makes `getHandler`'s answer for a name that nobody registered; executing such a name gives an empty object.
 */
export class HandlerRegistry<Name extends string[], Value = Handler, Miss = undefined> {
  private readonly handlers = new Map<string, Value>();

  constructor(private readonly miss: () => Miss) {}

  registerHandler(...entry: [...name: Name, handler: Value]): void {
    this.handlers.set(entry.slice(0, -1).join('_'), entry.at(-1) as Value);
  }

  getHandler(...name: Name): Value | Miss {
    return this.handlers.get(name.join('_')) ?? this.miss();
  }

  has(...name: Name): boolean {
    return this.handlers.has(name.join('_'));
  }

  executeHandler(...call: [...name: Name, config: unknown]): unknown {
    return run(this.find(call.slice(0, -1).join('_')), call.at(-1));
  }

  protected find(name: string): Value | undefined {
    return this.handlers.get(name);
  }
}

function run(handler: unknown, config: unknown): unknown {
  return isFunction(handler) ? handler(config as never) : (handler ?? {});
}

/** What the context menu of a list hands to a menu item's handler. */
export interface MenuCall {
  menuId: string;
  wsId?: string;
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
  actionCode?: string;
  pageCode?: string;
  hostCode?: string;
  /** The row: `data` holds its values. */
  record: Any;
}
/** Answers with the menu IDs that a row offers. With `opensScreen` it opens a screen in the menu's place, and is only called for that. */
type MenuCondition = ((row: { data: Any; that?: Any }) => string[] | void) & { opensScreen?: true };

class ContextMenuRegistry extends HandlerRegistry<[menuId: string], Handler<MenuCall>> {
  /** Conditions stand under view IDs, in one map with the handlers. */
  registerCondition(viewId: string, condition: MenuCondition): void {
    this.registerHandler(viewId, condition);
  }

  getCondition(viewId: string): MenuCondition | undefined {
    return this.getHandler(viewId) as MenuCondition | undefined;
  }
}

class WorkspaceChangeRegistry extends HandlerRegistry<[id: string], Handler, object> {
  private byDefault?: Handler;

  registerDefaultHandler(handler: Handler): void {
    this.byDefault = handler;
  }

  protected override find(id: string): Handler | undefined {
    return super.find(id) ?? this.byDefault;
  }
}

/** Cell-click classes by system view ID; an event source besides. */
class CellClickRegistry extends Observable {
  private readonly classes = new Map<string, Class>();

  registerHandler(viewId: string, handler: Class): void {
    this.classes.set(viewId, handler);
  }

  getHandler(viewId: string): Class | undefined {
    return this.classes.get(viewId);
  }
}

/** Context menu items and the conditions under which a row offers them. */
export const VMHR = new ContextMenuRegistry(nothing);
/** Action buttons by action ID and container ID. */
export const VABR = new HandlerRegistry<[actionId: string, containerId: string], Handler, object>(emptyObject);
/** Widget events by widget ID and event name. */
export const VWEH = new HandlerRegistry<[widgetId: string, event: string], Handler, null>(() => null);
export const TCCHF = new CellClickRegistry();

export const TWMC = { EVENT_CLICK: 'click' } as const;
/** Entries of the desktop's workspace menu. */
export const TWMH = new HandlerRegistry<[menuKey: string, event: string]>(nothing);
/** Opens a container that the bank's menu names, if a product knows what its form begins with. Says whether it did. */
export const ownContainers: { open(entry: { containerId: string }): Promise<boolean> } = { open: async () => false };

/** Custom tools of a list's header. */
export const VACTH = new HandlerRegistry<[toolId: string], Handler, object>(emptyObject);
export const systemButtons = new HandlerRegistry<[buttonId: string]>(nothing);
export const workspaceChangeHandlers = new WorkspaceChangeRegistry(emptyObject);

const globalHandlers = new HandlerRegistry<[id: string]>(nothing);
/** Generic handlers: getting one runs it. */
export const VGH = {
  registerHandler: (id: string, handler: Handler): void => globalHandlers.registerHandler(id, handler),
  getHandler: (id: string, config?: unknown): unknown => globalHandlers.executeHandler(id, config),
  has: (id: string): boolean => globalHandlers.has(id),
};

/** What an app does when it is launched, by its ID. */
export const ACHR = new HandlerRegistry<[appId: string], Handler, null>(() => null);
/** Which app a view shows first, by workspace, layout, widget and view. */
export const ASHR = new HandlerRegistry<[workspaceId: string, layoutId: string, widgetId: string, viewId: string], string | undefined>(
  nothing,
);

const templates = new HandlerRegistry<[id: string], Handler, object>(emptyObject);
export const templateRegistry = {
  registerTemplate: (id: string, template: Handler): void => templates.registerHandler(id, template),
  getTemplate: (id: string): Handler => templates.getHandler(id),
  processTemplate: (id: string, config: unknown): unknown => templates.executeHandler(id, config),
};

let requestWrapper: ((send: Any, config: Any) => unknown) | undefined;
/** The one function that wraps another, such as the desktop's print. Ask `getHandler` before executing. */
export const VGAH = {
  registerHandler: (handler: (send: Any, config: Any) => unknown): void => void (requestWrapper = handler),
  getHandler: () => requestWrapper,
  executeHandler: (send: unknown, config: unknown): unknown => requestWrapper?.(send, config),
};

let menuSpaceHandler: Handler | undefined;
/** The one handler of the menu panel's custom space. */
export const CMSHR = {
  registerHandler: (handler: Handler): void => void (menuSpaceHandler = handler),
  getHandler: () => menuSpaceHandler,
  executeHandler: (config: unknown): unknown => run(menuSpaceHandler, config),
};

type Framework = 'jqui' | 'jqm' | 'ext';
type Position = 'header' | 'footer';
const headersAndFooters = new Map<string, unknown>();
export const PLHFR = {
  registerContent: (framework: Framework, position: Position, content: unknown): void =>
    void headersAndFooters.set(`${framework}___${position}`, content),
  getContent: (framework: Framework, position: Position): unknown =>
    headersAndFooters.get(`${framework}___${position}`) || 'The Header or Footer is NOT configured',
};

interface AdsConfig {
  adsUrlList: string[];
  /** Milliseconds. */
  adsInterval: number;
}
const ads = new Map<string, AdsConfig>();
export const PAVR = {
  registerCustomAdsConfig: (id: string, adsUrlList: string[], adsInterval: number): void => void ads.set(id, { adsUrlList, adsInterval }),
  getCustomAdsConfig: (id: string): Partial<AdsConfig> => ads.get(id) ?? {},
};

const services = new Map<string, Map<string, Handler>>();
/** Services that a widget offers to others. */
export const VWSH = {
  registerHandler(widgetId: string, service: string, handler: Handler): void {
    services.set(widgetId, (services.get(widgetId) ?? new Map<string, Handler>()).set(service, handler));
  },
  getServiceList: (widgetId: string): ReadonlyMap<string, Handler> | undefined => services.get(widgetId),
};

/** Made with the form manager that it serves. */
type FormListenerClass = Class<{ fm: Any }>;
const formListeners = new Map<string, FormListenerClass>();
const formFiles = new Map<string, () => Promise<unknown>>();
let ofAllForms = async (): Promise<unknown> => undefined;
/** Listener classes by form ID. */
export const VFLR = {
  /** Which file holds a form's rules. It is loaded before the form is made. */
  registerFiles(files: Record<string, () => Promise<unknown>>): void {
    for (const [formId, load] of Object.entries(files)) formFiles.set(formId, load);
  },
  /** The code that all forms need beside their own rules. It loads with the first form, whatever the bank's script sets name. */
  registerShared: (load: () => Promise<unknown>): void => void (ofAllForms = load),
  isKnown: (formId: string): boolean => formFiles.has(formId) || formListeners.has(formId),
  isWaiting: (formId: string): boolean => formFiles.has(formId) && !formListeners.has(formId),
  load: (formId: string): Promise<unknown> => Promise.all([ofAllForms(), formFiles.get(formId)?.()]),
  registerListener: (formId: string, listener: FormListenerClass): void => void formListeners.set(formId, listener),
  getListener: (formId: string): FormListenerClass | undefined => formListeners.get(formId),
};

const fieldClasses = new ComponentRegistry();
/** Field classes: the key's COMP_TYPE is the field's type name, such as "vyr-textfield". */
export const VFCR = {
  registerFormCmp: (key: ComponentKey, field: FieldClass): void => fieldClasses.registerCmp(key, field),
  getFormCmp: (key: ComponentKey): FieldClass | undefined => fieldClasses.getCmp(key),
};

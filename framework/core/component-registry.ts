import type {
  DialogConfig,
  DialogWindow,
  FormContainer,
  FormContainerConfig,
  FrameConfig,
  View,
  ViewConfig,
  WidgetContainer,
  WidgetFrame,
} from '../binding';
import { LOGGER } from './logger';

// Each key's class has a configuration of its own; `ComponentOf` says which.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Class<Config = any, Made = any> = new (config: Config) => Made;

/** The members select the class; their order never matters, and every one counts. */
export type ComponentKey = Record<string, string | null>;

/** What a class must be to stand under a key; other keys are a binding's own affair. */
type ComponentOf<Key> = Key extends { COMP_TYPE: 'APP'; VIEW_TYPE: 'DIALOG' }
  ? Class<DialogConfig, DialogWindow>
  : Key extends { COMP_TYPE: 'APP' }
    ? Class<ViewConfig, View>
    : Key extends { COMP_TYPE: 'PORTLET' }
      ? Class<FrameConfig, WidgetFrame>
      : Key extends { COMP_TYPE: 'MULTI_APP' }
        ? Class<FrameConfig, WidgetContainer>
        : Key extends { COMP_TYPE: 'FORM_CONTAINER' }
          ? Class<FormContainerConfig, FormContainer>
          : Class;

type Advice = (this: object, ...args: unknown[]) => void;
/** By method name: what runs ahead of the method and behind it. */
export type Plugin = Record<string, { before?: Advice; after?: Advice }>;

const serialise = (key: ComponentKey): string =>
  Object.keys(key)
    .sort()
    .reverse()
    .map((name) => `|${name}:${key[name]}|`)
    .join('');

/** Classes by key object: the framework asks for a kind, the loaded binding answers with its own class. */
export class ComponentRegistry {
  private readonly classes = new Map<string, Class>();

  /** The last registration under an equal key wins. */
  registerCmp<const Key extends ComponentKey>(key: Key, component: ComponentOf<Key>): void {
    this.classes.set(serialise(key), component);
  }

  getCmp<const Key extends ComponentKey>(key: Key): ComponentOf<Key> | undefined {
    return this.classes.get(serialise(key)) as ComponentOf<Key> | undefined;
  }

  hasCmp(key: ComponentKey): boolean {
    return this.classes.has(serialise(key));
  }
}

class PluggableRegistry extends ComponentRegistry {
  private readonly plugins = new Map<string, Plugin>();

  override getCmp<const Key extends ComponentKey>(key: Key): ComponentOf<Key> | undefined {
    const component = super.getCmp(key);
    if (!component) LOGGER.error('No pelmor component is registered with the following config options:', key);
    return component;
  }

  registerPlugin(name: string, plugin: Plugin): void {
    this.plugins.set(name, plugin);
  }

  getPlugin(name: string): Plugin | undefined {
    const plugin = this.plugins.get(name);
    if (!plugin) LOGGER.error('No plugin is registered with the following config options:', name);
    return plugin;
  }

  /** Registers the default key's class anew with the plug-ins wrapped around it, the last one outermost. */
  registerCmpWithPlugin(key: ComponentKey, defaultKey: ComponentKey, pluginNames: string[]): void {
    const component = this.getCmp(defaultKey);
    if (!component) return;
    const plugins = pluginNames.map((name) => this.getPlugin(name)).filter((plugin) => plugin !== undefined);
    this.registerCmp(key, plugins.reduce(withAdvice, component));
  }
}

type Method = (...args: unknown[]) => unknown;

function withAdvice(component: Class, plugin: Plugin): Class {
  const Advised = class extends (component as new (...args: unknown[]) => object) {};
  for (const [name, { before, after }] of Object.entries(plugin)) {
    const method = (component.prototype as Record<string, Method>)[name];
    const advised = function (this: object, ...args: unknown[]) {
      before?.apply(this, args);
      const result = method?.apply(this, args);
      after?.apply(this, args);
      return result;
    };
    Object.defineProperty(Advised.prototype, name, { value: advised, writable: true, configurable: true });
  }
  return Advised;
}

export const PLCR = new PluggableRegistry();

import { Observable } from './events';
import { id } from './vyr';

const components = new Map<string, Component>();

/** Every living component by its ID. */
export const CompManager = {
  registerCmp: (id: string, component: Component): void => void components.set(id, component),
  removeCmp: (id: string): void => void components.delete(id),
  getCmp: (id: string): Component | undefined => components.get(id),
};

type Destroyable = { destroy?(): void };
type Container = { remove?(item: object, destroy: boolean): void };

/**
 * Base of a binding's components: takes its configuration's members over, then calls `initialize`.
 * Subclasses write `declare name: Type` for such members: a plain field would be emptied after `initialize`.
 */
export class Component extends Observable {
  declare id: string;
  declare items: object[];
  declare parentCt?: Container;

  constructor(config: object = {}) {
    super();
    const { listeners, ...members } = config as { id?: string; listeners?: object };
    Object.assign(this, members, { items: [], id: members.id || id() });
    this.registerListeners(listeners);
    CompManager.registerCmp(this.id, this);
    this.initialize();
  }

  /** Each subclass builds itself here. */
  initialize(): void {}

  addItem(item: object): void {
    this.items.push(item);
    if (item instanceof Component) item.parentCt = this;
  }

  getItem(index: number): object | undefined {
    return this.items[index];
  }

  remove(item: Destroyable, destroy = true): void {
    this.items = this.items.filter((other) => other !== item);
    if (destroy) item.destroy?.();
  }

  removeAll(destroy = true): void {
    for (const item of this.items) this.remove(item, destroy);
  }

  /** The component must not be used afterwards: all its members are gone. */
  destroy(): void {
    this.raiseEvent('beforedestroy');
    this.parentCt?.remove?.(this, false);
    this.removeAll(true);
    this.raiseEvent('destroy');
    this.purgeListeners();
    CompManager.removeCmp(this.id);
    for (const name of Object.keys(this)) if (name !== 'listeners') delete this[name as keyof this];
  }
}

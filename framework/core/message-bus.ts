import type { Listener } from './events';
import { LOGGER } from './logger';

interface Subscription {
  namespace: string;
  scope: unknown;
  handler: Listener;
}

class Bus {
  private readonly registry = new Map<string, Subscription[]>();

  /** One subscription per topic and namespace: a later one takes the place of the earlier. */
  subscribe = (topic: string, namespace: string, scope: unknown, handler: Listener): void => {
    const subscriptions = this.registry.get(topic) ?? [];
    const subscription = { namespace, scope, handler };
    const isKnown = subscriptions.some((other) => other.namespace === namespace);
    const replaced = subscriptions.map((other) => (other.namespace === namespace ? subscription : other));
    this.registry.set(topic, isKnown ? replaced : [...subscriptions, subscription]);
    LOGGER.info('MessageBus subscribe Registry: ', this.registry);
  };

  unsubscribe = (topic: string, namespace: string): void => {
    const subscriptions = this.registry.get(topic);
    if (subscriptions)
      this.registry.set(
        topic,
        subscriptions.filter((other) => other.namespace !== namespace),
      );
  };

  /** A handler that fails never keeps the others from hearing. */
  publish = (topic: string, payload?: unknown): void => {
    LOGGER.info('MessageBus publish Registry: ', this.registry);
    for (const { namespace, scope, handler } of this.registry.get(topic) ?? []) {
      try {
        handler.call(scope, payload, topic);
      } catch (error) {
        LOGGER.error(`Error caught while processing event ${topic} for namespace ${namespace}`, error);
      }
    }
  };
}

/** What the device reports, such as its network state. */
export const MessageBus = new Bus();

const application = new Bus();
/** What parts of the application tell each other without knowing one another. */
export const CommManager = { registerHandler: application.subscribe, raiseEvent: application.publish };

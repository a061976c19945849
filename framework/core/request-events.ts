import { LOGGER } from './logger';
import type { RawReply, RequestOptions } from './request';

/** What happens to every request: before it leaves, after a reply, after a failure. */
type RequestEvent = 'beforerequest' | 'requestcomplete' | 'requestexception';
type RequestEventHandler = (options: RequestOptions, reply?: RawReply) => void;

const handlers = new Map<string, RequestEventHandler[]>();

/** Handlers that see all requests of the page, in the order of their registration. */
export const requestEvents = {
  registerHandler(event: string, handler: RequestEventHandler): void {
    if (!event) return;
    handlers.set(event, [...(handlers.get(event) ?? []), handler]);
  },

  getHandlers: (event: string): readonly RequestEventHandler[] => handlers.get(event) ?? [],

  /** A handler that fails must not stop the request that it only watches. */
  raise(event: RequestEvent, options: RequestOptions, reply?: RawReply): void {
    for (const handler of requestEvents.getHandlers(event)) {
      try {
        handler(options, reply);
      } catch (error) {
        LOGGER.error(`A handler of "${event}" failed`, error);
      }
    }
  },
};

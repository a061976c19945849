/*
 * Looks up the details of a server event, by its ID or by its four-part key, and hands them to a
 * callback. The two `getEventBy…` methods first search the shared `allEventDetails` list; on a
 * miss they go through their `getEventDtls` or `getEventDetails` counterpart to `fetch`, which
 * asks the server and adds the answer to the list. The callback gets the event as its argument,
 * with `scope` as its `this`.
 */
import { ajax, type ControllerReply } from '../core/request';
import { withoutGaps } from '../core/lists';
import { tellGap } from '../core/logger';
import { encode } from '../core/vyr';
import { tellMetadataFailure } from './dialogs';
import type { Params } from '../binding';

/** A business action of the server, such as authorising a transaction. */
export interface EventDetails {
  EVENT_ID: string;
  /** Product, sub-product, function and action, joined by "_". */
  EVENT_PRODUCT_KEY: string;
  /** What requests for this event send as `PAGE_CODE_TYPE`. */
  PAGE_CODE: string;
}
type Callback = (event: EventDetails) => void;
type Reply = ControllerReply<{ HEADER_EVENT_DTLS_METADATA?: EventDetails }>;

/** Events that the page has used; the server is asked only for others. */
export const VYREVENTMANAGER = {
  allEventDetails: [] as EventDetails[],

  getEventById(eventId: string, callback: Callback, scope?: unknown): void {
    const known = this.allEventDetails.find(({ EVENT_ID }) => EVENT_ID === eventId);
    // A known event reaches the callback before this method returns; one from the server comes
    // only with the reply, so callers can't rely on either order.
    if (known) callback.call(scope, known);
    else this.getEventDtls(eventId, callback, scope);
  },

  getEventByProd(product: string, subProduct: string, functionCode: string, action: string, callback: Callback, scope?: unknown): void {
    // The order of the parts matters: "A", "B", "C" and "D" give "A_B_C_D", which must equal
    // `EVENT_PRODUCT_KEY` exactly.
    const key = [product, subProduct, functionCode, action].join('_');
    const known = this.allEventDetails.find(({ EVENT_PRODUCT_KEY }) => EVENT_PRODUCT_KEY === key);
    if (known) callback.call(scope, known);
    else this.getEventDetails(product, subProduct, functionCode, action, callback, scope);
  },

  getEventDtls(eventId: string, callback: Callback, scope?: unknown): void {
    this.fetch({ EVENT_ID: eventId }, callback, scope);
  },

  getEventDetails(product: string, subProduct: string, functionCode: string, action: string, callback: Callback, scope?: unknown): void {
    const codes = { EVM_PRODUCT_CODE: product, EVM_SUBPRODUCT_CODE: subProduct, EVM_FUNCTION_CODE: functionCode, EVM_ACTION_CODE: action };
    // The four codes travel as one encoded parameter, and the flag carries that parameter's name.
    this.fetch({ JSON_DATA: encode(codes), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' }, callback, scope);
  },

  fetch(wanted: Params, callback: Callback, scope?: unknown): void {
    ajax<Reply>({
      params: {
        INPUT_ACTION: 'GET_EVENT_DTLS',
        INPUT_FUNCTION_CODE: 'VSBLTY',
        INPUT_SUB_PRODUCT: 'CUSER',
        PAGE_CODE_TYPE: 'GET_EVENT_ACTION',
        PRODUCT_NAME: 'CUSER',
        ...wanted,
        forceCallbacks: true,
        __FRAMEWORK_REQUEST: true,
      },
      // An arrow function, so that `this` is still the manager when the reply comes.
      success: (reply) => {
        const event = withoutGaps(reply?.response?.value?.HEADER_EVENT_DTLS_METADATA);
        // Without an event the callback never runs and nothing is stored, so a later lookup asks
        // again.
        if (!event) {
          tellGap(`An action stops: the reply to GET_EVENT_DTLS has no HEADER_EVENT_DTLS_METADATA for ${encode(wanted)}.`);
          return tellMetadataFailure();
        }
        // Stored before the callback runs, so a lookup made inside it already finds the event.
        this.allEventDetails.push(event);
        callback.call(scope, event);
      },
      failure: tellMetadataFailure,
    });
  },
};

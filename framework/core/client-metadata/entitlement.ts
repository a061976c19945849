import { asList, contains } from '../lists';
import { decode, isString, own } from '../vyr';

/** Action codes by product and context. */
type EntitledActions = Record<string, Record<string, string[]>>;
let entitled: EntitledActions = {};

const getListOfEntitledActions = (product: string, context: string): string[] => asList(own(own(entitled, product) ?? {}, context));

/** What the user may do. The server checks again; this only decides what is offered. */
export const entitlement = {
  /** The server may send the map as JSON text. */
  setEntitlementMetadata: (data: EntitledActions | string): void =>
    void (entitled = (isString(data) ? decode<EntitledActions>(data) : data) ?? {}),
  getListOfEntitledActions,
  isActionEntitled: (product: string, context: string, action: string): boolean =>
    contains(getListOfEntitledActions(product, context), action),
};

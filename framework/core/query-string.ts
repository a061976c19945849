import type { Params } from '../binding';

const asText = (value: unknown) =>
  value === undefined || value === null ? '' : typeof value === 'object' ? JSON.stringify(value) : String(value);

/** A request's parameters as the server's form parser reads them. */
export const toQueryString = (params: Params): string =>
  new URLSearchParams(Object.entries(params).map(([name, value]) => [name, asText(value)])).toString();

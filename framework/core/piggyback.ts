import type { Params } from '../binding';

/** Alert checks ride on marked requests; the binding's request hooks look for the mark. */
export const ajaxPiggyback = {
  /** True while an alert check runs, so that its own reply starts no other. */
  isPiggyBackInprocess: false,
  isPiggybackRequest: (request: { params?: Params }): boolean => request.params?.__PIGGYBACKREQUEST === 'Y',
  generatePiggybackRequest: <P extends Params>(params: P): P & { __PIGGYBACKREQUEST: 'Y' } =>
    Object.assign(params, { __PIGGYBACKREQUEST: 'Y' as const }),
};

import type { Codes } from '../shell/ask';

/** What is done to a structure, and the page that the bank knows for it. */
const pages = { CRSTRC: 'STRC_DF', CRSTAM: 'STRC_AM', AMLOSR: 'STRC_AM', CRSTSU: 'STRC_SP', CRSTCN: 'STRC_TR' } as const;
export type StructureFunction = keyof typeof pages;

export const structureCodes = (functionCode: StructureFunction): Codes =>
  ({ product: 'LQDY', name: 'lqdy', subProduct: 'SWPS', function: functionCode, page: pages[functionCode] });

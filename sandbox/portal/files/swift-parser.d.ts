declare module '@centrapay/swift-parser' {
  interface Statement {
    openingBalance: { toNumber(): number };
    closingBalance: { toNumber(): number };
    currency: string;
    transactions: { amount: { toNumber(): number }; detailSegments: string[] }[];
  }
  const parser: {
    /** With `validate` it refuses statements whose transactions don't lead from one balance to the other. */
    parse(file: { type: 'mt940'; data: string; validate: true }): Statement[];
  };
  export default parser;
}

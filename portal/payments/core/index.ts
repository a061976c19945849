// The payment core by the names that other products know it under. A form of our own imports the single files.
export * as FTHandler from './action-handler';
export * as PFTL from './common-transfer';
export * as PAYUTIL from './payment-utility';
export * as siListener from './schedule';
export * as dealUtil from './transaction-utility';

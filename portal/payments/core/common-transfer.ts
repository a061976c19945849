// The common payment listener: what the newer payment forms call from their rules and buttons.
export { formatAmt } from './amounts';
export { chargesToChange, getNetPaymentAmount, showChargesSharedFlds } from './charges';
export { securityCheck } from '../../shell/saved';
export { callInitiateErrorWin } from './checks';
export { dftSubProds, editMode, instSubProd, payCcyExp, viewModes } from './codes';
export * from './common-actions';
export * from './common-checks';
export * from './common-lookups';
export * from './common-schedule';
export {
  addContracts,
  addContractsForm,
  clearContracts,
  handleContractComboChange,
  handleContractsForDateChange,
  handlerNewContractAdd,
  loadContractRefCombo,
  setContractRates,
  showContrctDtlsForm,
} from './contracts';
export * from './declaration';
export * from './delivery';
export { rateConversion, resetRateConversion } from './rate';

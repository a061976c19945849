import { decode, isString } from '../vyr';

/** Number of decimal places by currency code, such as "2", "3" or "0". */
type DecimalPlaces = Record<string, string>;
let decimalPlaces: DecimalPlaces = {};
let defaultCurrency: string | undefined;

export const globalCurrency = {
  /** The server may send the map as JSON text. */
  setCurrDecimalPlaceList: (places: DecimalPlaces | string): void =>
    void (decimalPlaces = (isString(places) ? decode<DecimalPlaces>(places) : places) ?? {}),
  getCurrDecimalPlaceList: (): DecimalPlaces => decimalPlaces,
  setDefaultCurrency: (code: string): void => void (defaultCurrency = code),
  getDefaultCurrency: (): string | undefined => defaultCurrency,
};

import { quote } from '../payments/rates';
import type { Answer, Share } from '../share';
import { words } from '../words';

const quoted = ['AED', 'BHD', 'CHF', 'EGP', 'EUR', 'GBP', 'JPY', 'KWD', 'SAR', 'USD'];

/** The card for transfers, in the company's two main currencies, and the one between its own accounts. */
const rateCards: Answer = () => {
  const others = (base: string) => quoted.filter((currency) => currency !== base).map((currency) => ({ currency, ...quote(base, currency) }));
  const card = (RATE_CARD_ID: string, base: string) => others(base).filter(({ side }) => side === 'D').map(({ currency, rate }) => ({
    RATE_CARD_ID, RATECARD_NAME: words(`Transfers in ${base}`, `التحويلات بعملة ${base}`), DEFALUTCCY: base, QUOTE_CCY: currency, RATE: rate,
  }));
  const internal = others('EUR').map(({ currency, side, rate }) => ({
    EXRATECARD: 'OWN', RATE_CARD_DESC: words('Between own accounts', 'بين الحسابات الخاصة'), DEFALUTCCY: 'EUR', RATE: rate,
    ...(side === 'D' ? { MIDQUOTE: 'I', BASE_CURR: 'EUR', QUOTE_CURR: currency } : { MIDQUOTE: 'D', BASE_CURR: currency, QUOTE_CURR: 'EUR' }),
  }));
  return {
    success: 'true', FX_RATES: [...card('TRF_EUR', 'EUR'), ...card('TRF_USD', 'USD')], FX_INTERNALRATES: internal,
    LAST_UPDATE: new Date().toISOString().slice(0, 16).replace('T', ' '),
  };
};

const time = (COD_CCY: string, country: [string, string], TIM_VALCUTOFF: string, COD_TIMEZONE: string) =>
  ({ COD_CCY, COD_CLRGCTRY: words(...country), TIM_VALCUTOFF, COD_TIMEZONE });
const cutOffTimes: Answer = () => ({
  success: 'true', CUTOFF_RATES: [
    time('EUR', ['Germany', 'ألمانيا'], '16:00', 'CET'), time('USD', ['United States', 'الولايات المتحدة'], '17:00', 'EST'),
    time('GBP', ['United Kingdom', 'المملكة المتحدة'], '15:30', 'GMT'), time('AED', ['United Arab Emirates', 'الإمارات'], '13:00', 'GST'),
    time('JPY', ['Japan', 'اليابان'], '10:00', 'JST'),
  ],
});

/** What the bank publishes for everyone. */
export const rates: Share[] = [{
  functions: Object.fromEntries(['FXRATE', 'CUTOFF'].map((FUNCTION) => [FUNCTION, { PRODUCT: 'CUSER', SUBPROD: 'CUSER', FUNCTION }])),
  rights: { CUSER: { CALL_TO_ACTION_LAYER: ['RD_FX_RATE', 'RD_CUTOFF'] } },
  replies: { 'FX_RATES_ACTION FXRATE': rateCards, 'CUTOFF_RATES_ACTION CUTOFF': cutOffTimes },
  texts: { CUSER: {
    LBL_selectRateCardId: ['Rates for', 'أسعار'], LBL_selectRateCurrencyId: ['Base currency', 'العملة الأساسية'], LBL_LAST_UPDATED: ['Last updated', 'آخر تحديث'],
    LBL_NO_RATES: ['Choose a rate card.', 'اختر بطاقة أسعار.'], LBL_CURRENCY: ['Currency', 'العملة'], LBL_RATE: ['Rate', 'السعر'], LBL_FOR_ONE: ['For one', 'لوحدة من'],
    LBL_COUNTRY: ['Country', 'البلد'], LBL_TIME_ZONE: ['Time zone', 'المنطقة الزمنية'], LBL_CLOSE: ['Close', 'إغلاق'], MESSAGE: ['Message', 'رسالة'],
    LBL_MSG_REQ_FAIL: ['The bank could not answer now. Please try again.', 'تعذر على البنك الرد حالياً. حاول مرة أخرى.'],
  } },
}];

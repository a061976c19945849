import { dateOrder } from './dates';
import type { FormDefinition, FormItem } from './share';
import { bundleText } from './texts';
import type { Fields } from './transactions';
import { words, type Pair, type Words } from './words';

const isEmpty = (value: unknown) => value === undefined || value === null || String(value).trim() === '';
const isAmount = /^-?(\d+|\d{1,3}(,\d{2,3})+)(\.\d+)?$/;

const noChoice: Pair = ['is none of the choices', 'ليس من الخيارات المتاحة'];
const addedTo = ({ addData }: FormItem) => (addData ?? []) as { rawKey: string; rawValue: string }[];

/** A list that the app fills later has no choices of its own. */
const isOffered = (item: FormItem, value: string): boolean => {
  const keys = addedTo(item).map(({ rawKey }) => rawKey);
  return !keys.length || [...keys, 'Select'].includes(value);
};
const isWithin = ({ minValue, maxValue }: FormItem, value: string): boolean =>
  !(Number(value) < Number(minValue ?? -Infinity) || Number(value) > Number(maxValue ?? Infinity));

const complaints: Record<string, (value: string, item: FormItem) => Pair | undefined> = {
  AMOUNT: (value) => (isAmount.test(value) ? undefined : ['is no amount', 'ليس مبلغاً صحيحاً']),
  DATE(value, item) {
    if (Number.isNaN(dateOrder(value))) return ['is no date', 'ليس تاريخاً صحيحاً'];
    const isClosed = addedTo(item).some(({ rawKey, rawValue }) => rawKey === 'DISABLED_DATES' && rawValue === value);
    return isClosed ? ['is a day on which the bank is closed', 'يوم عطلة للبنك'] : undefined;
  },
  SPINNER: (value, item) => (isWithin(item, value) ? undefined : ['is outside the limits', 'خارج الحدود المسموحة']),
  COMBO: (value, item) => (isOffered(item, value) ? undefined : noChoice),
};

function complaint(item: FormItem, value: unknown): Pair | undefined {
  if (isEmpty(value)) return item.requiredInd === 'Y' && item.visibleInd === 'Y' ? ['is missing', 'غير مدخل'] : undefined;
  const maxLength = Number(item.maxLength);
  // Line breaks don't count.
  if (maxLength && String(value).replace(/[\r\n]/g, '').length > maxLength) return ['is too long', 'أطول من المسموح'];
  return complaints[item.itemType]?.(String(value), item);
}

/** What is wrong with the data that a form sent. The app checks too, but the bank can't rely on it. */
export function checkForm({ children, bundleKey }: FormDefinition, data: Fields): Words[] {
  const check = (item: FormItem): Words[] => {
    // The rows of a repeating sub-form come as lists of values; what the app shows only at times may be missing.
    if (item.multiInd || (item.children && item.visibleInd === 'N')) return [];
    const inner = (item.children ?? []).flatMap(check);
    const found = complaint(item, data[item.itemId]);
    if (!found) return inner;
    const [english, arabic] = bundleText(bundleKey, `LBL_${item.itemId}`);
    return [words(`${english} ${found[0]}.`, `${arabic} ${found[1]}.`), ...inner];
  };
  return children.flatMap(check);
}

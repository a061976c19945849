import { dateOrder } from './dates';
import type { FormDefinition, FormItem } from './share';
import { bundleText } from './texts';
import type { Fields } from './transactions';
import { words, type Pair, type Words } from './words';

const isEmpty = (value: unknown) => value === undefined || value === null || String(value).trim() === '';
const isAmount = /^-?(\d+|\d{1,3}(,\d{2,3})+)(\.\d+)?$/;

const complaints: Record<string, (value: string) => Pair | undefined> = {
  AMOUNT: (value) => (isAmount.test(value) ? undefined : ['is no amount', 'ليس مبلغاً صحيحاً']),
  DATE: (value) => (Number.isNaN(dateOrder(value)) ? ['is no date', 'ليس تاريخاً صحيحاً'] : undefined),
};

function complaint(item: FormItem, value: unknown): Pair | undefined {
  if (isEmpty(value)) return item.requiredInd === 'Y' && item.visibleInd === 'Y' ? ['is missing', 'غير مدخل'] : undefined;
  const maxLength = Number(item.maxLength);
  // Line breaks don't count.
  if (maxLength && String(value).replace(/[\r\n]/g, '').length > maxLength) return ['is too long', 'أطول من المسموح'];
  return complaints[item.itemType]?.(String(value));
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

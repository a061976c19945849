import { daysFromNow } from '../dates';
import { amountText } from '../money';
import { words, type Words } from '../words';
import type { Account } from './accounts';

const entries: [text: Words, least: number, most: number][] = [
  [words('Card sales', 'مبيعات البطاقات'), 120_00, 4_800_00],
  [words('Invoice Nile Textiles', 'فاتورة النيل للمنسوجات'), 900_00, 18_500_00],
  [words('Rent warehouse', 'إيجار المستودع'), -3_400_00, -3_400_00],
  [words('Electricity', 'الكهرباء'), -1_150_00, -380_00],
  [words('Invoice Blue Harbour Hotels', 'فاتورة فنادق الميناء الأزرق'), 2_200_00, 9_700_00],
  [words('Freight and customs', 'الشحن والجمارك'), -7_900_00, -640_00],
  [words('Supplier Anatolia Packaging', 'المورد الأناضول للتغليف'), -8_800_00, -450_00],
  [words('Bank charges', 'رسوم بنكية'), -45_00, -5_00],
  [words('Salaries', 'الرواتب'), -6_000_00, -4_200_00],
  [words('Refund', 'استرداد'), 15_00, 320_00],
];

/** The same numbers at every start, so that a test or a demonstration can rely on them. */
function repeatable(seed: number): () => number {
  let state = seed;
  return () => (state = (state * 48271) % 2147483647) / 2147483647;
}

const lengths: Record<string, number> = { '001204821901': 5000, '002310450017': 3000 };

/** An account's statement, newest line first: some thousand for the main accounts. */
export function statement({ number, currency, balance }: Account): Record<string, unknown>[] {
  const random = repeatable(Number(number.slice(-6)));
  const length = lengths[number] ?? 180;
  let after = balance;
  return Array.from({ length }, (_, index) => {
    const [text, least, most] = entries[Math.floor(random() * entries.length)];
    const units = Math.round(least + random() * (most - least));
    const line = {
      TXN_REF_NUM: `S${number.slice(-4)}${String(length - index).padStart(5, '0')}`,
      TRANSACTION_DATE: daysFromNow(-Math.floor(index / 7)),
      VALUE_DATE: daysFromNow(-Math.floor(index / 7)),
      DESCRIPTION: text,
      TXN_AMOUNT: amountText(units, currency),
      DR_CR_IND: units < 0 ? 'D' : 'C',
      OD_CCY_CODE: currency,
      BALANCE_AMT: amountText(after, currency),
    };
    after -= units;
    return line;
  });
}

import type { Country } from '../data/banks';
import { codeName, productName } from '../product-names';
import { inBoth, type Pair, type Words } from '../words';

/** One service of a provider. Its bills are paid separately. */
export interface Service {
  provider: string;
  code: string;
  category: string;
  country: Country;
  currency: string;
  type: string;
  description: Words;
  /** The least and the most that one payment may be. */
  least: string;
  most: string;
  /** Payments must be a multiple of this amount. */
  step?: string;
  /** The provider tells the bank what is due. */
  isOnline: boolean;
  inParts: boolean;
  /** The number by which the provider knows its customers, and what else it asks for. */
  asks: readonly Pair[];
  /** The part of a form that says more about such a bill. */
  section?: string;
  /** The part of a form with what only this service asks, and a further field for that. */
  own?: { SUBFORM_ID: string; FIELD_ID: string };
  /** Paid through the network of billers, which knows them by a number. */
  isNetwork?: boolean;
}

const contract: Pair = ['Contract number', 'رقم العقد'];
const customer: Pair = ['Customer number', 'رقم العميل'];
const phone: Pair = ['Phone number', 'رقم الهاتف'];
const reference: Pair = ['Reference', 'المرجع'];

export const services: readonly Service[] = [
  {
    provider: 'City Power',
    code: 'CPW',
    category: 'Energy',
    country: 'DE',
    currency: 'EUR',
    type: 'Electricity',
    description: productName('Electricity', 'الكهرباء'),
    least: '1.00',
    most: '50000.00',
    isOnline: true,
    inParts: true,
    asks: [contract, ['Meter number', 'رقم العداد']],
    section: 'FORM_BP_PLN',
  },
  {
    provider: 'City Power',
    code: 'CPW',
    category: 'Energy',
    country: 'DE',
    currency: 'EUR',
    type: 'Heating',
    description: productName('District heating', 'التدفئة'),
    least: '1.00',
    most: '20000.00',
    isOnline: false,
    inParts: true,
    asks: [contract],
  },
  {
    provider: 'Nordlicht Telecom',
    code: 'NLT',
    category: 'Phone',
    country: 'DE',
    currency: 'EUR',
    type: 'Mobile',
    description: productName('Mobile phones', 'الهاتف المحمول'),
    least: '1.00',
    most: '10000.00',
    isOnline: true,
    inParts: false,
    asks: [customer],
    section: 'FORM_BP_HAND_PHONE',
  },
  {
    provider: 'Tax Office North',
    code: 'TXN',
    category: 'Fees',
    country: 'DE',
    currency: 'EUR',
    type: 'VAT',
    description: productName('Value added tax', 'ضريبة القيمة المضافة'),
    least: '1.00',
    most: '90000.00',
    isOnline: true,
    inParts: true,
    asks: [['Tax number', 'الرقم الضريبي']],
    section: 'FORM_BP_TAX',
  },
  {
    provider: 'Nordlicht Telecom',
    code: 'NLT',
    category: 'Phone',
    country: 'DE',
    currency: 'EUR',
    type: 'Prepaid',
    description: productName('Prepaid credit', 'رصيد مسبق الدفع'),
    least: '5.00',
    most: '200.00',
    step: '5',
    isOnline: false,
    inParts: false,
    asks: [phone],
    own: { SUBFORM_ID: 'FORM_PREPAID', FIELD_ID: 'PREPAID_SMS' },
  },
  {
    provider: 'DEWA',
    code: 'DEWA',
    category: 'Energy',
    country: 'AE',
    currency: 'AED',
    type: 'Utilities',
    description: productName('Electricity and water', 'الكهرباء والماء'),
    least: '10.00',
    most: '100000.00',
    isOnline: true,
    inParts: true,
    asks: [customer],
  },
  {
    provider: 'Quayside Water',
    code: 'QSW',
    category: 'Water',
    country: 'GB',
    currency: 'GBP',
    type: 'Water',
    description: productName('Water', 'الماء'),
    least: '1.00',
    most: '20000.00',
    isOnline: true,
    inParts: true,
    asks: [customer],
  },
  {
    provider: 'Elbe Waste',
    code: '20417',
    category: 'Waste',
    country: 'DE',
    currency: 'EUR',
    type: 'JOMPAY',
    description: productName('Waste collection', 'جمع النفايات'),
    least: '1.00',
    most: '5000.00',
    isOnline: true,
    inParts: false,
    asks: [reference, reference],
    isNetwork: true,
  },
  {
    provider: 'Port Authority',
    code: '38102',
    category: 'Fees',
    country: 'GB',
    currency: 'GBP',
    type: 'JOMPAY',
    description: productName('Harbour dues', 'رسوم الميناء'),
    least: '1.00',
    most: '50000.00',
    isOnline: true,
    inParts: false,
    asks: [reference, reference],
    isNetwork: true,
  },
];

for (const { type, description, isNetwork, asks } of services) {
  if (!isNetwork) codeName(type, ...inBoth(description));
  for (const label of asks) productName(...label);
}

export const categories: Record<string, Pair> = {
  Energy: ['Energy', 'الطاقة'],
  Phone: ['Phone', 'الهاتف'],
  Water: ['Water', 'الماء'],
  Waste: ['Waste', 'النفايات'],
  Fees: ['Fees', 'الرسوم'],
};

/** A service by the provider's code or name, and its type by code or description. */
export const findService = (provider: unknown, type: unknown): Service | undefined =>
  services.find(
    (each) =>
      [each.code, each.provider].includes(String(provider)) &&
      (!type || [each.type, each.description.english, each.description.arabic].includes(String(type))),
  );

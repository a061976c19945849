/*
 * Serves the choices of the forms' lists in English and Arabic from one table in memory. The table
 * is built once, when the module loads, out of short tuples: `numbered` takes the codes from the
 * positions, `named` takes the names from the runtime's own language data, and the remaining lists
 * spell their codes out. `listOf` turns the tuples of one list into the rows of a reply, under the
 * property names that this list needs, while `textOf` finds the English text for one code.
 */
import type { ListReply, OptionRow } from '../../onboarding/src/app/core/models/records';
import type { FormLovList } from '../../onboarding/src/app/core/models/constants';
import { decimalPlaces } from '../portal/money';

/** Code, English text and Arabic text of each option. Texts without Arabic are names that the app itself translates. */
type Option = readonly [code: string, text: string, textAr?: string];

/** Options whose codes are their numbers, from 1. */
const numbered = (...texts: readonly (readonly [string, string?])[]): Option[] =>
  texts.map(([text, textAr], index) => [String(index + 1), text, textAr]);

/**
 * Takes codes separated by single spaces. `Intl.DisplayNames` gives back the code itself where it
 * knows no name, so `of` yields a text for any well-formed code. A malformed or empty one throws a
 * RangeError, and as the lists are built on import, the module then fails to load.
 */
const named = (type: 'region' | 'currency', codes: string): Option[] => {
  const [en, ar] = ['en', 'ar'].map((language) => new Intl.DisplayNames(language, { type }));
  // Sorted by the English name, so Afghanistan (AF) comes before United Arab Emirates (AE), and
  // the Arabic texts follow that same order.
  return codes
    .split(' ')
    .map((code) => [code, en.of(code)!, ar.of(code)!] as const)
    .sort((one, other) => one[1].localeCompare(other[1]));
};

/**
 * The pieces are joined before they are split, so each but the last must end with a space: without
 * it, ES and ET would become ESET, which is no region code. Their order here doesn't matter, as
 * `named` sorts them.
 */
const countries =
  'AE AF AL AM AO AR AT AU AZ BA BD BE BG BH BI BJ BN BO BR BW BY CA CD CF CG CH CI CL CM CN CO CR CU CY CZ DE DJ DK DO DZ EC EE EG ER ES ' +
  'ET FI FR GA GB GE GH GM GN GR GT HK HN HR HU ID IE IL IN IQ IR IS IT JM JO JP KE KG KH KM KR KW KZ LA LB LK LR LT LU LV LY MA MD ME MG ' +
  'MK ML MM MN MR MT MU MV MW MX MY MZ NA NE NG NI NL NO NP NZ OM PA PE PG PH PK PL PS PT PY QA RO RS RU RW SA SC SD SE SG SI SK SN SO SS ' +
  'SV SY TD TG TH TJ TM TN TR TW TZ UA UG US UY UZ VE VN YE ZA ZM ZW';

/**
 * Two lists number these by position, so Dubai is 2 both as a city and as an issuing authority.
 * Inserting or moving an entry changes the codes in both, while records that were saved keep the
 * old ones. The free zone is appended after them and gets 8.
 */
const emirates = [
  ['Abu Dhabi', 'أبوظبي'],
  ['Dubai', 'دبي'],
  ['Sharjah', 'الشارقة'],
  ['Ajman', 'عجمان'],
  ['Umm Al Quwain', 'أم القيوين'],
  ['Ras Al Khaimah', 'رأس الخيمة'],
  ['Fujairah', 'الفجيرة'],
] as const;

/**
 * The type demands an entry for each code in `FormLovList`, so a list that is new there must be
 * added here to compile. Add options to a `numbered` list at its end, or the later codes shift.
 * Where a code breaks the sequence, as 27 does after 1 to 6 in NATURE_OF_BUSINESS, its tuple is
 * written out behind the numbered ones.
 */
const lists: Record<FormLovList, readonly Option[]> = {
  COUNTRY: named('region', countries),
  // The portal shows the account later, and knows only these currencies.
  CURRENCY: named('currency', Object.keys(decimalPlaces).join(' ')),
  CITY: numbered(...emirates),
  ISSUING_AUTHORITY: numbered(...emirates, ['Free Zone', 'المنطقة الحرة']),
  SALUTATION: numbered(['Mr', 'السيد'], ['Mrs', 'السيدة'], ['Ms', 'الآنسة'], ['Dr', 'الدكتور']),
  DIR_SER_TYPE: numbered(['View and pay', 'عرض ودفع'], ['View only', 'عرض فقط']),
  DIRECT_REQ_TYPE: numbered(['New registration', 'تسجيل جديد'], ['Change a registration', 'تعديل تسجيل']),
  DIR_USR_PROFILE: numbered(['Maker', 'مُدخل'], ['Checker', 'مدقق'], ['Viewer', 'مطّلع'], ['Self Authorization', 'تفويض ذاتي']),
  DIRECT_ACCESS_TYPE: numbered(['All accounts', 'جميع الحسابات'], ['Selected accounts', 'حسابات محددة']),
  DIR_PAYMENT_PROFILE: numbered(
    ['Own accounts', 'الحسابات الخاصة'],
    ['Local transfers', 'التحويلات المحلية'],
    ['International transfers', 'التحويلات الدولية'],
    ['Bills', 'الفواتير'],
  ),
  FATCA_STATUS: numbered(
    ['Active non-financial entity', 'كيان غير مالي نشط'],
    ['Passive non-financial entity', 'كيان غير مالي غير نشط'],
    ['Financial institution', 'مؤسسة مالية'],
    ['Exempt beneficial owner', 'مالك مستفيد معفى'],
  ),
  ACC_OPEN_PURPOSE: numbered(
    ['Business payments', 'مدفوعات الأعمال'],
    ['Salaries', 'الرواتب'],
    ['Savings', 'الادخار'],
    ['Investment', 'الاستثمار'],
  ),
  REMITTANCE_PURPOSE: numbered(
    ['Goods', 'بضائع'],
    ['Services', 'خدمات'],
    ['Salaries', 'رواتب'],
    ['Family support', 'إعالة الأسرة'],
    ['Investment', 'استثمار'],
  ),
  REMITTANCE_VALUE: numbered(
    ['Up to 50,000', 'حتى 50,000'],
    ['50,001 to 250,000', 'من 50,001 إلى 250,000'],
    ['250,001 to 1,000,000', 'من 250,001 إلى 1,000,000'],
    ['More than 1,000,000', 'أكثر من 1,000,000'],
  ),
  EDUCATION_LEVEL: numbered(
    ['School', 'مدرسة'],
    ['Diploma', 'دبلوم'],
    ['Bachelor’s degree', 'بكالوريوس'],
    ['Master’s degree or higher', 'ماجستير أو أعلى'],
  ),
  OCCUPATION: numbered(
    ['Salaried employee', 'موظف'],
    ['Self-employed', 'عمل حر'],
    ['Business owner', 'صاحب عمل'],
    ['Investor', 'مستثمر'],
    ['Retired', 'متقاعد'],
    ['Student', 'طالب'],
  ),
  OTHER_SERVICES: numbered(['Cards', 'البطاقات'], ['Trade finance', 'تمويل التجارة'], ['Payroll', 'كشوف الرواتب'], ['None', 'لا شيء']),
  RESIDENT_STATUS: numbered(['Resident', 'مقيم'], ['Non-resident', 'غير مقيم']),
  RESIDENT_TYPE: numbered(['Owned home', 'منزل مملوك'], ['Rented home', 'منزل مستأجر'], ['Company housing', 'سكن الشركة']),
  STAFF_STRENGTH: numbered(
    ['1 to 10', '1 إلى 10'],
    ['11 to 50', '11 إلى 50'],
    ['51 to 250', '51 إلى 250'],
    ['More than 250', 'أكثر من 250'],
  ),
  ID_TYPE: [
    ['3', 'Emirates ID', 'الهوية الإماراتية'],
    ['2', 'Passport', 'جواز السفر'],
    ['1', 'Other document', 'وثيقة أخرى'],
  ],
  NO_TIN_REASON: ['Reason A', 'Reason B'].map((reason) => [reason, reason]),
  PEP_STATUS: [
    ['3', 'Not exposed', 'غير معرّض سياسياً'],
    ['1', 'Politically exposed', 'معرّض سياسياً'],
    ['2', 'Related to an exposed person', 'قريب من شخص معرّض سياسياً'],
  ],
  SIGNER: numbered(['Authorised signatory', 'مفوض بالتوقيع'], ['Not a signatory', 'غير مفوض بالتوقيع']),
  INDICATOR: numbered(['Small business', 'أعمال صغيرة'], ['Medium business', 'أعمال متوسطة'], ['Large business', 'أعمال كبيرة']),
  RIM_CLASS: numbered(['Commercial company', 'شركة تجارية'], ['Professional firm', 'مكتب مهني'], ['Non-profit body', 'جهة غير ربحية']),
  LANGUAGE: [
    ['EN', 'English', 'الإنجليزية'],
    ['AR', 'Arabic', 'العربية'],
  ],
  INTRODUCER: numbered(['Branch', 'الفرع'], ['Existing customer', 'عميل حالي'], ['Online', 'عبر الإنترنت']),
  ACCOUNT_CLASS: [
    ['318', 'Business current account', 'حساب جارٍ للأعمال'],
    ['320', 'Business plus account', 'حساب الأعمال بلس'],
  ],
  ACCOUNT_TYPE: [
    ['CUR', 'Current account', 'حساب جارٍ'],
    ['SAV', 'Savings account', 'حساب توفير'],
  ],
  RELATIONSHIP_SOURCE: [
    ['109', 'Online application', 'طلب عبر الإنترنت'],
    ['101', 'Branch', 'الفرع'],
    ['105', 'Referral', 'إحالة'],
  ],
  OWNERSHIP: numbered(['Sole owner', 'مالك وحيد'], ['Partnership', 'شراكة'], ['Several shareholders', 'عدة مساهمين']),
  APPLICANT_TYPE: numbered(['New customer', 'عميل جديد'], ['Existing customer', 'عميل حالي']),
  NATURE_OF_BUSINESS: [
    ...numbered(
      ['Trading', 'التجارة'],
      ['Construction', 'البناء'],
      ['Information technology', 'تقنية المعلومات'],
      ['Food and hospitality', 'الأغذية والضيافة'],
      ['Transport and logistics', 'النقل والخدمات اللوجستية'],
      ['Professional services', 'الخدمات المهنية'],
    ),
    ['27', 'Other business', 'أعمال أخرى'],
  ],
  SOURCE_OF_DEPOSIT: [
    ...numbered(['Salary', 'الراتب'], ['Business income', 'دخل الأعمال'], ['Savings', 'المدخرات'], ['Sale of property', 'بيع عقار']),
    ['9', 'Other source', 'مصدر آخر'],
  ],
  GENDER: [
    ['F', 'Female', 'أنثى'],
    ['M', 'Male', 'ذكر'],
  ],
  BRANCH: numbered(
    ['Corniche, Abu Dhabi', 'الكورنيش، أبوظبي'],
    ['Khalidiyah, Abu Dhabi', 'الخالدية، أبوظبي'],
    ['Deira, Dubai', 'ديرة، دبي'],
    ['Business Bay, Dubai', 'الخليج التجاري، دبي'],
    ['Al Majaz, Sharjah', 'المجاز، الشارقة'],
  ),
  SOURCE_OF_WEALTH: [
    ...numbered(['Employment', 'العمل'], ['Own business', 'عمل خاص'], ['Investments', 'الاستثمارات'], ['Inheritance', 'الميراث']),
    ['9', 'Other source', 'مصدر آخر'],
  ],
  ENTITY_TYPE: numbered(
    ['Limited liability company', 'شركة ذات مسؤولية محدودة'],
    ['Sole establishment', 'مؤسسة فردية'],
    ['Partnership', 'شركة تضامن'],
    ['Free zone company', 'شركة منطقة حرة'],
    ['Branch of a foreign company', 'فرع شركة أجنبية'],
  ),
};

/**
 * `as const` keeps both strings as literals; as plain strings they wouldn't be accepted as keys of
 * `OptionRow`.
 */
const coded = ['VALUE', 'ELABORATED_VALUE'] as const;
/** What a row's code and text are called, where that isn't `id` and `text`. */
const names: Partial<Record<FormLovList, readonly [code: keyof OptionRow, text: keyof OptionRow]>> = {
  COUNTRY: ['countryCode', 'description'],
  CITY: ['cityCode', 'description'],
  ...{ RIM_CLASS: coded, LANGUAGE: coded, INTRODUCER: coded, INDICATOR: coded, CURRENCY: coded, SIGNER: coded },
};

/**
 * An unknown code gets an empty list, not an error. For GENDER the first row is `lov` GENDER, `id`
 * F, `text` Female and the Arabic text in `textAr`; for CITY the same places are called `cityCode`
 * and `description`.
 */
export function listOf(code: string): ListReply {
  // Looks at own properties only: a code such as `constructor` is inherited by every object
  // literal, and what it finds there has no options to map.
  if (!Object.hasOwn(lists, code)) return { Data: [] };
  const lov = code as FormLovList;
  const [id, text] = names[lov] ?? ['id', 'text'];
  // The computed keys hide from the compiler which properties a row has, hence the cast by way of
  // `Partial`. An option without Arabic leaves `textAr` undefined, and JSON then omits it.
  const rows = lists[lov].map(
    (option) => ({ lov, [id]: option[0], [text]: option[1], textAr: option[2] }) as Partial<OptionRow> as OptionRow,
  );
  // Countries come under a property of their own; a caller that reads `Data` for them finds
  // nothing.
  return lov === 'COUNTRY' ? { country: rows } : { Data: rows };
}
/**
 * Gives the English text, such as Free zone company for ENTITY_TYPE and 4, or an empty string for
 * an id that the list lacks.
 */
export const textOf = (code: FormLovList, id: string): string => lists[code].find((option) => option[0] === id)?.[1] ?? '';

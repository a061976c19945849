// Searches a bank by its code or name, in a window of its own, and fills the form that has asked.
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { agreed, text } from '../shell/ask';
import { firstOf, get } from '../shell/fields';
import { change, defineForm, pick, type Fill, type Row, type Rule, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { opened } from '../shell/saved';
import { showDialog } from './core/checks';
import { labelBank, labelRouting } from './core/payee/bank-labels';
import type { FormManager } from '../../framework/forms/manager';

export type Kind = 'SORT' | 'BIC' | 'INTER_BIC' | 'CODE' | 'IFSC' | 'PAYERS_IFSC' | 'INTER_BANK';

interface Search {
  form: string;
  container: string;
  /** Fields of the window, and the columns in which their values are searched. */
  code: string;
  names: readonly [bank: string, branch: string];
  columns: readonly [bank: string, code: string, branch: string];
  list: string;
  /** The message when nothing is typed. */
  missing: string;
  /** Field of the asking form that may hold a code. If it does, the search begins at once. */
  begins?: string;
  /** Field of the asking form <- column of the list. Fields that the form lacks are left out. */
  fill: Fill;
  /** What the form says of a bank stays when the user leaves without choosing one. */
  keeps?: boolean;
}

const toSame = (column: string, ...fields: string[]): Fill => Object.fromEntries(fields.map((field) => [field, column]));

/** The bank from which an invoice is paid. */
export const payersBank: Fill = {
  ...toSame('DEBIT_BANK_REF_CODE', 'BANK_REF_NO', 'BANK_REF_NO_PR'),
  ...toSame('DEBIT_BANK_NAME', 'BANK_NAME', 'BANK_NAME_PR'),
  ...toSame('DEBIT_BANK_CITY', 'CITY', 'DEBIT_BANK_CITY'),
  ...toSame('BRANCH_NAME', 'BRANCH_NAME', 'BRANCH_NAME_PR'),
};
const between: Fill = {
  INTER_SWIFT_CODE: 'SWIFT_CODE',
  INTER_BANK_NAME: 'BENE_BANK_NAME',
  INTER_BRANCH_NAME: 'BRANCH_NAME',
  INTER_CITY_NAME: 'BENE_BANK_CITY',
  INTER_COUNTRY_NAME: 'BENE_COUNTRY',
  BENE_BANK_BIC_INTER: 'ROUTING_TYPE',
  INTER_COUNTRY_CODE: 'COUNTRY_CODE',
};
const byBic: Omit<Search, 'container' | 'fill' | 'begins'> = {
  form: 'FORM_BANK_BIC_LKUP',
  code: 'BIC_SWIFT_CODE',
  names: ['BANK_NAME', 'BRANCH_NAME'],
  columns: ['BENE_BANK_NAME', 'SWIFT_CODE', 'BRANCH_NAME'],
  list: 'BANK_REF_WGT',
  missing: 'PLS_ENTER_SEARCH_VALUE',
};

const searches: Record<Kind, Search> = {
  SORT: {
    form: 'FORM_BANK_SORT_LKUP',
    container: 'CONTAINER_SORT_LOOKUP',
    code: 'SORT_CODE',
    names: ['BANK_NAME_SORT', 'BRANCH_NAME_SORT'],
    columns: ['BENE_BANK_NAME', 'SORT_CODE', 'BRANCH_NAME'],
    list: 'SORT_REF_WGT',
    missing: 'PLS_ENTER_SORT_CODE',
    begins: 'BRNCH_ADC_SORT_CODE',
    fill: {
      ...toSame('BENE_BANK_NAME', 'BENE_BANK_NAME', 'BANK_NAME', 'BANK_NAME2'),
      ...toSame('BENE_BANK_CITY', 'CITY_NAME', 'BENE_CITY'),
      ...toSame('BRANCH_NAME', 'BRANCH_NAME', 'BRANCH_NAME3'),
      ...toSame('BENE_COUNTRY', 'COUNTRY_NAME', 'BENE_CNTY'),
      COUNTRY_CODE: 'COUNTRY_CODE',
      ...toSame('SORT_CODE', 'BRNCH_ADC_SORT_CODE', 'INTER_SWIFT_CODE1', 'BENE_IDEN_CODE'),
      BENE_BIC_TYPE_ADHOC: 'SWIFT_CODE',
    },
  },
  BIC: {
    ...byBic,
    container: 'CONTAINER_BIC_CODE',
    begins: 'SWIFT_CODE',
    fill: {
      ...toSame('SWIFT_CODE', 'SWIFT_CODE', 'BENE_IDEN_CODE'),
      ...toSame('BENE_BANK_NAME', 'BANK_NAME', 'BANK_NAME_E'),
      ...toSame('BRANCH_NAME', 'BRANCH_NAME', 'BRANCH_NAME_E'),
      ...toSame('BENE_BANK_CITY', 'CITY_NAME', 'CITY_NAME_E'),
      COUNTRY_NAME: 'BENE_COUNTRY',
      // Forms in which the user chooses the country have its code here.
      ...toSame('COUNTRY_CODE', 'COUNTRY_CODE', 'COUNTRY_NAME_E'),
    },
  },
  INTER_BIC: { ...byBic, container: 'CONTAINER_INTER_BIC_CODE', fill: between },
  CODE: {
    form: 'FORM_BANK_CODE_LKUP',
    container: 'CONTAINER_BANKCODE_LOOKUP',
    code: 'BANK_CODE',
    names: ['BANK_NAME_SORT', 'BRANCH_NAME_SORT'],
    columns: ['BENE_BANK_NAME', 'BANK_CODE', 'BRANCH_NAME'],
    list: 'BANKCODE_REF_WGT',
    missing: 'PLS_ENTER_BANK_CODE',
    begins: 'BANK_CODE',
    fill: {
      ...toSame('BANK_CODE', 'BANK_CODE', 'BENE_IDEN_CODE'),
      ...toSame('BENE_BANK_NAME', 'BENE_BANK_NAME', 'BANK_NAME'),
      BRANCH_NAME: 'BRANCH_NAME',
      CITY_NAME: 'BENE_BANK_CITY',
      COUNTRY_NAME: 'BENE_COUNTRY',
      COUNTRY_CODE: 'COUNTRY_CODE',
    },
  },
  IFSC: {
    form: 'FORM_INDPAY_IFSC_LKUP',
    container: 'CONT_INDPAY_IFSC',
    code: 'IFSC_CODE',
    names: ['BANK_NAME', 'BRANCH_NAME'],
    columns: ['BENE_BANK_NAME', 'IFSC_CODE', 'BRANCH_NAME'],
    list: 'IFSC_REF_WGT',
    missing: 'PLS_ENTER_SEARCH_VALUE',
    begins: 'IFSC_CODE',
    fill: {
      ...toSame('IFSC_CODE', 'IFSC_CODE', 'BENE_IDEN_CODE'),
      ...toSame('BENE_BANK_NAME', 'BENE_BANK_NAME', 'BANK_NAME'),
      BRANCH_NAME: 'BRANCH_NAME',
      CITY_NAME: 'BENE_BANK_CITY',
    },
  },
  PAYERS_IFSC: {
    form: 'FORM_BANK_IFSC_LKUP',
    container: 'CONTAINER_IFSC_CODE',
    code: 'BANK_REF_CODE',
    names: ['BANK_NAME', 'BRANCH_NAME'],
    columns: ['DEBIT_BANK_NAME', 'DEBIT_BANK_REF_CODE', 'BRANCH_NAME'],
    list: 'BANK_REF_WGT',
    missing: 'PLS_ENTER_SEARCH_VALUE',
    begins: 'EIP_DEBIT_BANK_REF_CODE',
    fill: payersBank,
    keeps: true,
  },
  INTER_BANK: {
    form: 'FORM_BANK_IDENTIFIER_DETAIL',
    container: 'CONT_BANK_IDENTIFIER_DETAIL',
    code: 'SWIFT_CODE',
    names: ['BANK_NAME', 'BRANCH_NAME'],
    columns: ['BENE_BANK_NAME', 'SWIFT_CODE', 'BRANCH_NAME'],
    list: 'BANK_IDENTIFIER_WGT',
    missing: 'PLS_ENTER_SEARCH_VALUE',
    fill: between,
  },
};

/** By which code a country's banks are found for payments to cards, and what people there call it. */
const codesOfCards: Record<string, { label: string; kind: Kind }> = {
  IN: { label: 'LBL_IFSC_CODE', kind: 'IFSC' },
  GB: { label: 'LBL_BANK_SORT_CODE', kind: 'SORT' },
};
export const bankCodeIn = (country: string): { label: string; kind: Kind } =>
  codesOfCards[country] ?? { label: 'LBL_SWIFT_CODE_BUTON', kind: 'BIC' };
/** The column with the code that this kind of search finds. */
export const codeColumn = (kind: Kind): string => searches[kind].columns[1];

export interface Wanted {
  /** The code to begin with, where the form has it in another field than usual. */
  code?: string;
  /** Further fields of the form, or other ones for the same columns. */
  fill?: Fill;
  /** Called with the chosen bank. */
  chosen?(fm: FormManager, row: Row): unknown;
}
interface Asking extends Wanted {
  target: FormManager;
  search: Search;
}

/** Forms whose search is just opening. */
const opening = new WeakSet<FormManager>();

/** Opens the search. The chosen bank fills fields of `fm`. If the user leaves without choosing one, most searches empty these fields. */
export async function findBank(kind: Kind, fm: FormManager, wanted: Wanted = {}): Promise<void> {
  // After typing a code, a press of the button would open a second search: both the field and the button ask for one.
  if (opening.has(fm)) return;
  opening.add(fm);
  const search = searches[kind];
  const { begins } = search;
  const code = wanted.code ?? (begins && get(fm, begins));
  await openForm({
    form: search.form,
    container: search.container,
    mode: 'edit',
    exit: 'CUSTOM',
    set: code ? { [search.code]: code } : {},
    extra: () => ({ ...wanted, target: fm, search }),
    prepare: (window) => void (window.parentFm = fm),
  }).finally(() => opening.delete(fm));
}

const asking = (fm: FormManager): Asking => opened(fm) as Asking;

/** Fields that the form itself has named are filled even if they don't show: one may be the code that says where the money goes. */
const known = ({ target, search, fill = {} }: Asking): Fill =>
  Object.fromEntries(
    Object.entries({ ...search.fill, ...fill }).filter(
      ([field]) => field in fill || field.endsWith('COUNTRY_CODE') || target.findField(field),
    ),
  );

/** Lists of one country's banks need not name it: the country that the form has stays. */
const toldBy = (row: Row, fields: Fill): Fill =>
  row.COUNTRY_CODE ? fields : Object.fromEntries(Object.entries(fields).filter(([, column]) => column !== 'COUNTRY_CODE'));

/** Whether this is the payee's own bank, which can't also be the bank in between. */
const isItself = ({ target, search }: Asking, row: Row): boolean => {
  const other =
    search.fill === between
      ? firstOf(target, 'BENE_IDN_CODE', 'BENE_IDEN_CODE', 'SWIFT_CODE', 'BENE_BANK_BIC')
      : get(target, 'INTER_SWIFT_CODE');
  return Boolean(other) && other === row.SWIFT_CODE;
};

function take(fm: FormManager, row: Row): void {
  const asked = asking(fm);
  const { target, chosen } = asked;
  const fields = known(asked);
  if (isItself(asked, row)) {
    change(target, { reset: Object.keys(fields) });
    showDialog(text('SWIFT_CODE_MATCH_ERRMSG'));
  } else {
    change(target, { set: pick(row, toldBy(row, fields)), unmark: Object.keys(fields) });
    labelBank(target);
    labelRouting(target, asked.search.fill === between ? 'BENE_BANK_BIC_INTER' : 'BENE_ROUTING_NO', row.COUNTRY_CODE);
    chosen?.(target, row);
  }
  VYRFORMCONTAINER.closeForm(fm);
}

const leave = (fm: FormManager): void => {
  const asked = asking(fm);
  if (!asked.search.keeps) {
    change(asked.target, { reset: Object.keys(known(asked)) });
    labelBank(asked.target);
  }
  VYRFORMCONTAINER.closeForm(fm);
};
const askAndLeave: Step = async (fm) =>
  asking(fm).search.keeps || (await agreed({ dialogType: 'WARNING', title: text('LBL_CONFIRMATION'), message: text('LBL_CANCEL_CONFIRM') }))
    ? leave(fm)
    : false;

/** A condition for each typed value, numbered after those that the list has already. */
function conditions(fm: FormManager, params: Row = {}): Row {
  const {
    search: {
      code,
      names: [bank, branch],
      columns,
    },
  } = asking(fm);
  const typed = [bank, code, branch].map((field, place) => [columns[place], get(fm, field).trim()]).filter(([, value]) => value);
  const first = Number(params.COLUMN_COUNT) || 0;
  if (!typed.length) return {};
  const rows = typed.map(([column, value], place) => {
    const name = `FILTER${first + place + 1}`;
    return { [`${name}_FIELD`]: column, [`${name}_CONSTRAINT`]: 'contains', [`${name}_VALUE_TXT`]: value };
  });
  return Object.assign({ IS_FILTER_FORM: true, COLUMN_COUNT: first + typed.length }, ...rows);
}

const find: Rule = (fm) => {
  const {
    search: { code, names, list, missing },
  } = asking(fm);
  const [bank, branch] = names.map((field) => get(fm, field).trim());
  if (!bank !== !branch) return showDialog(text('PLS_ENTER_SEARCH_VALUE_WITHBRNM'));
  if (!bank && !get(fm, code).trim()) {
    change(fm, { hide: [list] });
    return showDialog(text(missing));
  }
  change(fm, { show: [list] });
  fm.reloadData(list);
};

const all = Object.values(searches);
for (const { form: formId, code, names, list } of new Map(all.map((search) => [search.form, search])).values()) {
  const containers = all.filter(({ form }) => form === formId).map(({ container }) => container);
  defineForm({
    formId,
    on: {
      vyrpreinitialize: {
        form: (fm) => ({ [list]: { hidden: !get(fm, code) }, ...Object.fromEntries(names.map((name) => [name, { allowSpaces: true }])) }),
      },
      vyrclick: {
        SEARCH_BUTTON: find,
        SEARCH_BTN_REC: find,
        CLEAR_BUTTON(fm) {
          fm.reset();
          change(fm, { empty: [code], hide: [list] });
        },
      },
      vyrbeforeload: { [list]: conditions },
      // Depending on the list, the event has the cell or the row that was pressed.
      vyrwidgetcellclick: { [list]: (fm, _value, _at, [, , row]) => take(fm, row.json ?? row.data ?? row) },
      vyrwidgetsingleclick: { [list]: (fm, [row]) => (row ? take(fm, row) : undefined) },
    },
    buttons: Object.fromEntries(containers.map((container) => [container, { CLOSE: [leave], CANCEL: [askAndLeave] }])),
  });
}

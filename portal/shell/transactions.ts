// The forms that make transactions. Their products name them here, so that lists and menus find them and import none.
import { HandlerRegistry, ownContainers, VFLR } from '../../framework/core/registries';
import { VYRDOWNLOADMGR, scriptFiles } from '../../framework/core/script-sets';
import { actOn, asItem, openForm, opener, type Opening, type Run } from './open';
import type { Codes } from './ask';
import type { Row } from './form';

type TransactionKind = [product: string, subProduct: string, functionCode: string];
/** An entry is called with the transaction's row; any other value is itself the answer. */
type Entry = ((row: Row) => unknown) | object;

/** What opens a transaction to change it. */
export const EARH = new HandlerRegistry<TransactionKind, Entry, object>(() => ({}));
/** What opens a transaction to look at it. */
export const VARH = new HandlerRegistry<TransactionKind, Entry, object>(() => ({}));

/** Reference and version of a transaction, which lists have under different names. */
export const identityOf = ({ TXN_REF_NUM, REFERENCE_NO, INPUT_REFERENCE_NO, OD_REF_NO, INPUT_VER_NO, OD_VERSION_NO }: Row): Row => ({
  INPUT_REFERENCE_NO: TXN_REF_NUM ?? (REFERENCE_NO || INPUT_REFERENCE_NO || OD_REF_NO),
  INPUT_VER_NO: INPUT_VER_NO ?? OD_VERSION_NO,
});

/** A transaction's row under the names that forms and decisions know. */
export function identified(row: Row): Row {
  const { INPUT_REFERENCE_NO: TXN_REF_NUM, INPUT_VER_NO } = identityOf(row);
  return { ...row, TXN_REF_NUM, INPUT_VER_NO };
}

/** Does what that item of a menu does to transactions. Rows of a product's own list may name them otherwise, and lack their codes. */
export const asTransaction =
  (menuId: string, codes: Codes | ((row: Row) => Codes | undefined)): Run =>
  (call) => {
    const record = call.record!;
    const row: Row = { ...record.data, ...record.json };
    const { product: PRODUCT, subProduct: SUB_PRODUCT, function: ACTION } = (typeof codes === 'function' ? codes(row) : codes) ?? {};
    record.json = { PRODUCT, SUB_PRODUCT, ACTION, ...identified(row) };
    return asItem(menuId)(call);
  };

/**
 * How a form opens for a transaction that the bank has. The transaction's row becomes the form's additional configuration. `fill` doesn't apply:
 * it is made for the rows of other lists, from which new transactions begin.
 */
export const openingSaved = (opening: Opening, mode: string): Opening => ({
  ...opening,
  fill: undefined,
  mode: mode.toUpperCase() === 'VIEW' ? 'view' : opening.mode,
  set: { ...opening.set, Mode_Obj: mode },
  extra: identified,
});

/** Kinds of transactions, by their codes, that can't be approved from a list: only in the window with all their details. */
export const decidedWhereRead = new Set<string>();
/** By function code: asks for a transaction that the bank may know only under the codes of its product. */
export const storedElsewhere = new Map<string, (row: Row) => Promise<Row>>();
/** Kinds whose approvers sign, wherever they approve them. */
export const signedWhenApproved = new Set<string>();

export interface TransactionForm extends Opening {
  form: string;
  codes: Codes;
  /** A field that every transaction of this form has, and none of the other forms for the same function. */
  knownBy?: string;
  /** The container in which one of its templates is deleted, where that has one of its own. */
  deletes?: string;
  /** The file with its rules. */
  rules?: () => Promise<unknown>;
  /**
   * For a form that exists in several kinds, of which the bank chooses one by naming a script file: what each of these files loads. The first is for
   * banks that name none.
   */
  kinds?: Record<string, () => Promise<unknown>>;
}
const forms = new Map<string, TransactionForm>();
/** One form may stand in several containers. */
const inContainers: TransactionForm[] = [];
/** One form may make transactions of several functions. */
const byFunction = new Map<string, TransactionForm>();

/** Several forms may make transactions of one function, and the bank may not say with which of them this one was made. */
async function madeWith(row: Row, form: TransactionForm): Promise<TransactionForm> {
  const { subProduct, function: functionCode } = form.codes;
  const alike = [...forms.values()].filter(({ codes }) => codes.subProduct === subProduct && codes.function === functionCode);
  return forms.get(row.FORM_ID) ?? (alike.length > 1 ? (await import('./made-with')).formOf(row, alike, form) : form);
}

export const findForm = (formId: string): TransactionForm | undefined => forms.get(formId);
/** The form that such a container shows: the first, where it shows several and none of them is asked for. */
export const formIn = (container: string, formId?: string): TransactionForm | undefined =>
  inContainers.find((each) => each.container === container && [each.form, undefined].includes(formId));
/** The form that a transaction or template was made with, where it says nothing of that itself. */
export const formOfFunction = (functionCode: string): TransactionForm | undefined => byFunction.get(functionCode);

async function loadKind(form: string, kinds: NonNullable<TransactionForm['kinds']>, sets: string[]): Promise<void> {
  const isLoaded = (): boolean => Boolean(VFLR.getListener(form));
  if (!isLoaded()) await new Promise<void>((loaded) => VYRDOWNLOADMGR.requestScripts(sets, () => loaded()));
  if (!isLoaded()) await Object.values(kinds)[0]();
}

/**
 * Registers a form that makes transactions, for all who open them. The activity lists open one in the form's own container to change it. To
 * look at it they have a window of details, and VARH tells them what to show there.
 */
export function transactionForm<Form extends TransactionForm>(form: Form): Form {
  const { product, subProduct, function: functionCode } = form.codes;
  if (form.rules) VFLR.registerFiles({ [form.form]: form.rules });
  if (form.kinds) {
    const { form: id, kinds, sets = [] } = form;
    for (const [name, load] of Object.entries(kinds)) scriptFiles.set(name, load);
    VFLR.registerFiles({ [id]: () => loadKind(id, kinds, [...sets]) });
  }
  forms.set(form.form, form);
  inContainers.push(form);
  byFunction.set(functionCode, form);
  EARH.registerHandler(product, subProduct, functionCode, async (row: Row) =>
    openForm(openingSaved(await madeWith(row, form), 'edit'), row),
  );
  VARH.registerHandler(product, subProduct, functionCode, async (row: Row) => openingSaved(await madeWith(row, form), 'view'));
  return form;
}

ownContainers.open = async (call) => {
  const { containerId: container } = call;
  const { VYRFORMCONTAINER } = await import('../../framework/forms/containers');
  const described = await VYRFORMCONTAINER.loadMetadata(container).catch(() => undefined);
  // A bank without forms of its own names none.
  const known = inContainers.find((each) => each.container === container && [each.form, '', undefined].includes(described?.FORM_ID));
  const form = known ?? findForm(described?.FORM_ID ?? '');
  if (!form) return false;
  if (!known) {
    await VFLR.load(form.form);
    (await import('./form')).lendButtons(form, container);
  }
  await ('record' in call ? actOn : opener)({ ...form, container })(call);
  return true;
};

/** The list of transactions that was acted on last. Its product says how it loads again. */
export const activityLists = { reload: (): void => {} };

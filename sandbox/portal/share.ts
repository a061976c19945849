import type { Ledger, User } from './ledger';
import type { Params } from './portal-env';
import type { Fields, Transaction } from './transactions';
import type { Pair, Words } from './words';

/** One request to the controller servlet, after its checks. */
export interface Call {
  params: Params;
  /** The content of the request's JSON parameter: a form's data, for instance. */
  data: Fields;
  file?: File;
  /** The file as text. */
  content?: string;
  user: User;
  ledger: Ledger;
  /** The salt of this session's passwords. If a request could bring its own, somebody could send a recorded one again. */
  salt?: string;
}

export interface FunctionCodes {
  PRODUCT: string;
  SUBPROD: string;
  FUNCTION: string;
}

/** What a request is for. Some requests of the framework have only a `PRODUCT_NAME`. */
export const functionOf = (params: Params): FunctionCodes => ({
  PRODUCT: params.INPUT_PRODUCT ?? params.PRODUCT_NAME,
  SUBPROD: params.INPUT_SUB_PRODUCT,
  FUNCTION: params.INPUT_FUNCTION_CODE,
});

export type Answer = (call: Call) => unknown;
export type Rows = (call: Call) => Fields[];

export interface FormItem extends Fields {
  itemId: string;
  itemType: string;
  children?: FormItem[];
}

/** All items of a form, also those inside others. */
export const itemsOf = (children: FormItem[]): FormItem[] => children.flatMap((item) => [item, ...itemsOf(item.children ?? [])]);

export interface FormDefinition {
  formTitle: Words;
  bundleKey: string;
  formDesc?: Words;
  totalColumns?: string;
  children: FormItem[];
}

export interface ActionRecord {
  ACTION_ID: string;
  ACTION_CODE: string;
  /** The right that goes with the button. */
  ENTITLED_ACTION: string;
  PRODUCT_CODE: string;
  SUBPRODUCT_CODE: string;
  FUNCTION_CODE: string;
  PAGE_CODE: string;
  EVENT_ID: string;
  EVENT_PREPROCESSORS: Record<string, string>;
  [field: string]: unknown;
}

export interface Container {
  CONTAINER_ID: string;
  FORM_ID: string;
  ACTIONS: ActionRecord[];
  [field: string]: unknown;
}

/** A widget's metadata, as its header request gets it. */
export interface Widget {
  VIEW_MD?: { VIEW_ID: string; PRODUCT_CODE: string; SUB_PRODUCT_CODE: string; FUNCTION_CODE: string; [field: string]: unknown };
  [field: string]: unknown;
}

/** An item of a row's menu, or of a workspace's. */
export interface MenuNode {
  id: string;
  /** A menu of its own. */
  entries?: MenuNode[];
  /** The form container that it opens when the app has no handler for it. */
  container?: string;
  /** The form in it that tells about the row, filled by the bank. */
  form?: string;
  /** The action that the user must have the right to. */
  needs?: string;
  /** Computers show it as an app. */
  isApp?: boolean;
  /** Portals that are drawn by templates show it in the row itself. */
  isInRow?: boolean;
}

/** Names of a form's fields. Of several, the first that holds something counts. */
type FieldNames = string | readonly string[];

/** Which fields of a form tell those who approve it what they approve. What a form doesn't name is sought under the payments' usual names. */
export interface About {
  /** The transaction's name in lists, where that depends on the data. */
  name?: (data: Fields) => Words;
  /** Whom or what it is for: a payee, an account, a card. */
  to?: FieldNames;
  /** The payee's account. */
  account?: FieldNames;
  bank?: FieldNames;
  /** That bank's code. */
  bic?: FieldNames;
  /** The company that sells what is paid for, where the payee has another name. */
  provider?: FieldNames;
  /** The account that pays. */
  from?: FieldNames;
  /** The day on which it happens. */
  on?: FieldNames;
  /** The amount that leaves, or the only one. */
  amount?: FieldNames;
  /** The amount that arrives. */
  credit?: FieldNames;
  purpose?: FieldNames;
  /** Other fields that the approver needs to decide. Shown with the labels that they have in the form. */
  also?: readonly string[];
  /** A fact that no single field holds. */
  note?: (data: Fields) => Pair | undefined;
  /**
   * The present values of what the transaction changes. Of the fields above, the approver then reads only those that become different, with
   * both values.
   */
  before?: (ledger: Ledger, data: Fields) => Fields | undefined;
}

/** What a product adds to the bank: records by their ID, in the server's own shape. */
export interface Share {
  workspaces?: Record<string, object>;
  widgets?: Record<string, Widget>;
  forms?: Record<string, FormDefinition>;
  /** By form ID. */
  about?: Record<string, About>;
  /** By function code: what the bank finds wrong with a transaction beyond its single fields. */
  checks?: Record<string, (call: Call) => Words[]>;
  /** By sub-product: what is said of a transaction that was sent, where its windows read it without a header. */
  outcomes?: Record<string, (transaction: Transaction) => object>;
  /** By function code: what an approver has to agree to first. */
  asksApprover?: Record<string, (transaction: Transaction) => object | undefined>;
  containers?: Record<string, Container>;
  /** By container ID, where one shows several forms: which of them has sent these data. */
  sentBy?: Record<string, (data: Fields) => string>;
  /** By function code: the function of the button that sends it, where the form chooses between the two. */
  sentAs?: Record<string, string>;
  /** By widget ID. */
  rows?: Record<string, Rows>;
  /** Items of row menus, by widget ID: also for lists that another product owns. */
  rowMenus?: Record<string, MenuNode[]>;
  /** Entries of the desktop's menus, by workspace ID. */
  workspaceMenus?: Record<string, MenuNode[]>;
  /** Rights that every user has, by product and context. */
  rights?: Record<string, Record<string, string[]>>;
  /** The same for those who make transactions. */
  makersRights?: Record<string, Record<string, string[]>>;
  /** Beside a list's rows, by widget ID. */
  additionalData?: Record<string, Answer>;
  /**
   * Answers that the engine can't give by itself. The key is the action code, a blank, and the code of a page, a sub-product, a function or
   * a whole product.
   */
  replies?: Record<string, Answer>;
  /** By bundle and key. */
  texts?: Record<string, Record<string, Pair>>;
  /** Further functions that requests may name, beside those of buttons and lists. */
  functions?: Record<string, FunctionCodes>;
  /** Help pages: title and text, by the name of the file. */
  help?: Record<string, readonly [title: Pair, text: Pair]>;
  /** File names by script-set key. */
  scriptSets?: Record<string, string[]>;
}

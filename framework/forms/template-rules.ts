/*
 * Decides whether a payment form may be saved as a template. The form's ID picks a rule set, and
 * the rules are tried in order against the model's data. The first broken one ends the attempt
 * with its message in an error dialog; if none is broken, the `templateForm` service takes over.
 * The two exported handlers differ only in the rule sets they look through.
 */
import { TRB } from '../core/bundles';
import { tell } from './dialogs';
import { productService } from './product-services';
import type { ActionButtonConfig } from './action-button';
import type { ModelData } from './model';

/** Key of the message, and when it shows. */
type Rule = [message: string, isBroken: (data: ModelData) => boolean];
interface RuleSet {
  forms: Set<string>;
  rules: Rule[];
}

const noDebitAccount = (message: string): Rule => [message, ({ INPUT_DEBIT_ACC_NO }) => !INPUT_DEBIT_ACC_NO];
/**
 * Two missing accounts are equal as well, so this has to stand behind the rule for a missing debit
 * account, which then gives the more fitting message.
 */
const sameAccount: Rule = ['DEBIT_BENE_SAME_ERROR', (data) => data.INPUT_DEBIT_ORG_ACC_NO === data.BENE_ACC_NO];
const standingInstruction: Rule = ['LBL_TEMP_NOT_POSSIBLE', ({ SI_OPTION }) => SI_OPTION === 'Yes' || SI_OPTION === 'Y'];

const transfers = [
  'FORM_PAYMNT_CRIFT',
  'FORM_PAYMNT_CRIBT_T',
  'FORM_PAYMNT_CRRNTS',
  'FORM_PAYMNT_CRTTT',
  'FORM_PAYMNT_WIRE_DOMES',
  'FORM_PAYMNT_WIRE_INTER',
  'FORM_PAYMNT_NEFTRTGS',
  'FORM_PAYMENT_CBFT',
];
/**
 * Only the newer sets list these. Under the older ones they match no set.
 */
const laterTransfers = ['FORM_CROSS_PAYMENT', 'FORM_PAYMNT_CUKRNT', 'FORM_PAYMNT_MESRNT'];
const noAccount = noDebitAccount('DEBIT_ACC_TEMP_ERROR');
const drafts: RuleSet = { forms: new Set(['FORM_PAYMNT_FCYDD', 'FORM_PAYMNT_CRMCQ']), rules: [noAccount, sameAccount] };

const ruleSets: RuleSet[] = [
  { forms: new Set([...transfers, ...laterTransfers]), rules: [noAccount, sameAccount, standingInstruction] },
  drafts,
];
/** Some containers know fewer forms, and have another text for a missing account. */
const olderRuleSets: RuleSet[] = [
  { forms: new Set(transfers), rules: [noDebitAccount('LBL_DEBIT_ACC_TEMP_ERROR'), sameAccount, standingInstruction] },
  drafts,
];

/** Checks whether a payment can become a template, then asks for the template's name. */
const saveBy =
  (sets: RuleSet[]) =>
  (config: ActionButtonConfig): void => {
    const { formObj } = config;
    // Called before the data is read and whatever the rules say, so also for a form that is then
    // turned down.
    productService('RegisterToAdhocConversion')(formObj);
    const data = formObj.getModelData();
    // A form that no set lists has no rules, and goes straight on to `templateForm`.
    const { rules = [] } = sets.find(({ forms }) => forms.has(formObj.formId)) ?? {};
    const broken = rules.find(([, isBroken]) => isBroken(data));
    if (broken) showDialog(broken[0]);
    else productService('templateForm')(formObj, config);
  };

export const saveAsTemplate = saveBy(ruleSets);
export const saveAsOlderTemplate = saveBy(olderRuleSets);

/**
 * `message` is a key in the cash bundle, not the text itself.
 */
function showDialog(message: string): void {
  const texts = TRB.getBundle(TRB.CASH);
  tell({ dialogType: 'ERROR', title: texts.LBL_ERROR_TITLE, message: texts[message] });
}

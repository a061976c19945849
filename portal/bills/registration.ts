// Registers a biller under a name that the company chooses: a provider with its services, or a member of the billers' network.
import { get, isViewMode } from '../shell/fields';
import { change, defineForm, join, type Rule, type Step } from '../shell/form';
import { isKept, savedTransaction } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { getBillerDtls } from './billers';
import {
  askForDetails,
  billerAliasNameCheck,
  checkJompayBillerName,
  checkJompayRef,
  clearDynamicFields,
  NETWORK,
  numbered,
  offerChosen,
  offerServices,
  showDynamicFields,
} from './billers';
import { newBiller } from '.';
import type { FormManager } from '../../framework/forms/manager';

/**
 * The category in BILLPAY_TYPE decides which part of the form shows and which lookups run. For a
 * utility, the choices lead from category to biller to service type, and a new choice clears the
 * dynamic fields before the next list is loaded. A form that already has its answers is restored
 * instead of being reset. On submit, the answers are copied into the numbered value fields before
 * the form is sent.
 */
const isNetwork = (fm: FormManager): boolean => get(fm, 'BILLPAY_TYPE') === NETWORK;
const isUtility = (fm: FormManager): boolean => get(fm, 'BILLPAY_TYPE') === 'BILLPAY';

/** Whether the form has its answers already: it was sent before, is only read, or comes back from its summary. */
const isStored = (fm: FormManager): boolean =>
  isViewMode(fm) || isKept(fm) || fm.mode === 'edit' || Boolean(get(fm, 'REFERENCE_NO') || get(fm, 'Mode_Obj'));

const begin: Rule = (fm) => {
  change(fm, { hide: ['BENE_CURRENCY'] });
  // This has to return before the next change, which would empty the stored codes and values of
  // the dynamic fields.
  if (isStored(fm)) return restore(fm);
  change(fm, { hide: numbered('DATA_FLD'), empty: [...numbered('DATA_FLD_CODE'), ...numbered('DATA_FLD_VALUE')] });
};

function restore(fm: FormManager): void | Promise<void> {
  showDynamicFields(fm);
  // Only a utility has its choices loaded again here. For the network, or with no category yet,
  // showing the dynamic fields is all that happens.
  if (isUtility(fm)) return offerChosen(fm);
}

const categoryChosen: Rule = (fm) => {
  clearDynamicFields(fm, 'BILLPAY_TYPE');
  // Billers are requested for a utility only. Choosing the network, or emptying the category, just
  // clears the fields.
  if (isUtility(fm)) return getBillerDtls(fm);
};
const billerChosen: Rule = (fm, name: string) => {
  // The alias was typed for the former biller, so it goes together with any mark on it, and the
  // user names the new one afresh.
  change(fm, { empty: ['BILLER_ALIAS'], unmark: ['BILLER_ALIAS'] });
  clearDynamicFields(fm, 'BILLER_NAME');
  // An emptied name has no services to ask for, so the rule ends after clearing.
  return name ? offerServices(fm, name) : undefined;
};

/** Another member of the network may not know this customer. */
const checkReference: Rule = (fm) => checkJompayRef(fm, get(fm, 'JOMPAY_REF1'), 'JOMPAY_REF1');

/** The bank stores each question with its answer. */
const answersToQuestions: Step = (fm) =>
  change(fm, {
    set: isNetwork(fm)
      ? {
          DATA_FLD_CODE1: 'JOMPAY_REF1',
          DATA_FLD_VALUE1: get(fm, 'JOMPAY_REF1'),
          DATA_FLD_CODE2: 'JOMPAY_REF2',
          DATA_FLD_VALUE2: get(fm, 'JOMPAY_REF2'),
        }
      : Object.fromEntries([1, 2, 3, 4, 5].map((position) => [`DATA_FLD_VALUE${position}`, get(fm, `DATA_FLD${position}`)])),
  });

defineForm({
  formId: newBiller.form,
  shown: {
    FORM_BILLREG_JOMPAY: isNetwork,
    FORM_BILLREG_UTILPAY: isUtility,
    // An empty category counts as false, so the disclaimer appears only once a category is chosen,
    // and not while the form is merely read.
    BILLER_DISCLAIMER: (fm) => get(fm, 'BILLPAY_TYPE') && !isViewMode(fm),
  },
  on: join(savedTransaction, {
    vyrafterinitialized: { form: begin },
    vyrpostmodelload: { form: (fm) => (isStored(fm) ? restore(fm) : undefined) },
    vyrchange: {
      BILLER_COUNTRY: (fm) => clearDynamicFields(fm, 'BILLER_COUNTRY'),
      BILLPAY_TYPE: categoryChosen,
      BILLER_NAME: billerChosen,
      BILLER_TYPE: (fm, type) => askForDetails(fm, type),
      BILLER_ALIAS: (fm, alias) => billerAliasNameCheck(fm, alias, 'BILLER_ALIAS'),
      JOMPAY_BILLER_CODE: [checkJompayBillerName, checkReference],
      JOMPAY_REF1: checkReference,
    },
  }),
  buttons: { [newBiller.container]: { SUBMIT: [answersToQuestions, send], CLEAR: [clear()] } },
});

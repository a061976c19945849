// Loads money onto one of the company's prepaid cards, from one of its accounts.
import { emptyOtherCurrency } from '../shell/account';
import { answerTo } from '../shell/answers';
import { askRows, text } from '../shell/ask';
import { get, isViewMode } from '../shell/fields';
import { change, join, pick, type Fill, type Row, type Rule, type Rules } from '../shell/form';
import { opened } from '../shell/saved';
import { chosenRow, offerChoices, type ChoiceList } from '../payments/core/choices';
import { payCard } from './payment';
import { cardTopUp } from '.';
import type { FormManager } from '../../framework/forms/manager';

/** All prepaid cards have this currency; the bank's list doesn't name it. */
const CURRENCY = 'AED';
const cards: ChoiceList = {
  field: 'CARDACCTNO',
  isOfCards: true,
  text: ['PREPAID_CARD_NO', 'CURRENCY', 'PREPAID_CARD_NAME'],
  key: [
    'PREPAID_CARD_NO',
    'CURRENCY',
    'PREPAID_CARD_NAME',
    'AVAILABLE_BALANCE',
    'PREPAID_CARD_TYPE',
    'CIF_NO',
    'TOTAL_CARD_LIMIT',
    'COUNTRY',
    'EXPIRY_DATE',
    'REQ_COUNTRY_CODE',
    'UNIT_ID',
    'od_portal_acc_id',
    'PREPAID_CARD_ALIAS',
    'PRIMARY_CARDID',
    'PRIMARY',
    'PREPAID_CARD_STATUS',
  ],
};
const card: Fill = {
  CURRENCY: 'CURRENCY',
  CARD_TYPE: 'PREPAID_CARD_TYPE',
  CARD_ACC_NAME: 'PREPAID_CARD_NAME',
  PRIME: 'PRIMARY',
  CARD_EXP: 'EXPIRY_DATE',
  STATUS: 'PREPAID_CARD_STATUS',
  AVL_CREDIT_LMT: 'AVAILABLE_BALANCE',
  INPUT_CREDIT_AMOUNT_CURR: 'CURRENCY',
  BENE_ACC_NO: 'PREPAID_CARD_NO',
};

function offer(fm: FormManager, found: readonly Row[]): void {
  const rows: Row[] = found.map((row) => ({ ...row, CURRENCY }));
  const wanted = get(fm, 'CARDACCTNO').split('-')[0] || opened(fm).PREPAID_CARD_NO;
  offerChoices(fm, cards, rows, 'DEBIT_ACC_NUM');
  const chosen = rows.find(({ PREPAID_CARD_NO }) => PREPAID_CARD_NO === wanted);
  if (chosen) change(fm, { choose: { CARDACCTNO: cards.key.map((field) => chosen[field] ?? '').join('-') } });
}
/** Loads the cards that can be topped up from this account. If the form was opened from a card's row, that card is chosen already. */
async function offerCards(fm: FormManager): Promise<void> {
  if (isViewMode(fm)) return;
  if (!get(fm, 'INPUT_DEBIT_ACC_NO')) return opened(fm).PREPAID_CARD_NO ? offer(fm, [opened(fm)]) : undefined;
  const found = await answerTo(fm, ['INPUT_DEBIT_ACC_NO'], () =>
    askRows({ product: 'CORESVS', subProduct: 'ECRDSVS', function: 'ECRDPI', page: 'VDF_CODE' }, 'INIT_DATA_ACTION', {
      WIDGET_ID: 'WGT_ED_CARD_SUMMARY',
      IS_LOOK_UP: true,
      LOOKUP_FLAG: false,
      BALANCE_REQUIRED: true,
      UNIT_ID: get(fm, 'UNIT_ID'),
    }),
  );
  if (found) offer(fm, found);
}
const cardChosen: Rule = (fm, key: string) => {
  const chosen = key ? chosenRow(fm, cards, key) : {};
  emptyOtherCurrency(fm, ['INPUT_CREDIT_AMOUNT'], 'CURRENCY', chosen.CURRENCY);
  change(fm, { set: pick(chosen, card) });
};

const prepaidCard: Rules = {
  vyrpostmodelload: { form: offerCards },
  vyrafterselect: { DEBIT_ACC_NUM: offerCards },
  vyrchange: { CARDACCTNO: cardChosen },
};
/** When the amount is removed, the field says that one is needed. */
const amountNeeded: Rules = {
  vyrchange: {
    INPUT_CREDIT_AMOUNT: (fm, amount) =>
      amount ? undefined : fm.markInvalid('INPUT_CREDIT_AMOUNT', text('Please enter the valid topup amount')),
  },
};

interface TopUp {
  /** Key of the message when no card is chosen. */
  noCard: string;
  asksForAmount?: boolean;
}
/** The form exists in several kinds, which differ in their messages. */
export const topUp = ({ noCard, asksForAmount }: TopUp): void =>
  payCard({
    form: cardTopUp,
    typed: 'INPUT_CREDIT_AMOUNT',
    currency: 'CURRENCY',
    off: 'No',
    noCard,
    card: asksForAmount ? join(prepaidCard, amountNeeded) : prepaidCard,
  });

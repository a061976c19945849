/*
 * Describes open loans for the windows that list them, from the transactions in the ledger.
 * `drawn` joins two sources: loans that somebody drew, one entry for each transaction, and sweeps,
 * which are netted into one loan. Both go through `loanOf` for the same set of fields, and
 * `limitsOf` adds the limit if the agreement has one. Nothing here changes the ledger.
 */
import { accountName } from '../account-label';
import type { Account } from '../data/accounts';
import { amountText, amountWithCurrency, unitsOf } from '../money';
import type { Answer, Call } from '../share';
import type { Fields } from '../transactions';
import { words } from '../words';
import { agreementsOf, baseRatesOf, isUnder, lentBy } from './lending';

const disclaimer = words(
  'The bank works out no taxes for loans between your companies. Please ask your tax adviser.',
  'لا يحتسب البنك ضرائب على القروض بين شركاتك. يرجى استشارة مستشارك الضريبي.',
);

/** A loan as its window shows it. Loans that were made by sweeps have the overnight rate. */
const loanOf = (currency: string, amount: number, about: Fields, baseRate = `${currency}ON`): Fields => {
  const shown = amountWithCurrency(amountText(amount, currency), currency);
  // `about` is spread last, so that a drawn loan's own POST_INTEREST replaces the NO given here.
  return {
    CONTEXT: 'Y',
    LOAN_AMOUNT: shown,
    FLG_CALCINTEREST: 'YES',
    POST_INTEREST: 'NO',
    INTEREST_POSTING_OPTION: 'END',
    POSTING_CYCLE: 'M',
    COD_DEF_ACCR_CYCLE: 'D',
    INTEREST_TYPES: [
      {
        AMT_FROM_TO: `0 – ${shown}`,
        COD_BASERATE: baseRatesOf(currency)[baseRate],
        AMT_OFFSET_RATE: '0.50',
        AMT_MIN_MAX_RATE: '0.00 – 9.00',
      },
    ],
    ...about,
  };
};

/** The loans that sweeps have made and not brought back, for one instruction or for a whole agreement. */
function sweptLoans({ ledger, user }: Call, isMeant: (data: Fields) => boolean): Fields[] {
  const sweeps = ledger.transactions.filter(({ gcif, booking, data }) => gcif === user.gcif && booking && data.SWEPT_BY && isMeant(data));
  // The first sweep names the two accounts for all of them. Without any sweep the default leaves
  // `booking` undefined, so there are no parties and the result is empty.
  const [{ booking, data } = { booking: undefined, data: {} as Fields }] = sweeps;
  const parties = booking ? [booking.debit, booking.credit!] : [];
  return parties.flatMap((from) => {
    // Sweeps in both directions cancel out. After 500 from A to B and 200 back, A has lent 300 and
    // B −300, so only A gets an entry.
    const lent = lentBy(ledger, from, (each) => sweeps.includes(each));
    const to = parties.find((each) => each !== from)!;
    const agreement = ledger.liquidity.agreements.find(({ gcif, AGRMNT_ID }) => gcif === user.gcif && AGRMNT_ID === data.LOAN_TR_AGRMNT_ID);
    return lent > 0
      ? [
          loanOf(from.currency, lent, {
            LOAN_ID: String(data.LOAN_TR_AGRMNT_ID),
            FROM_ACC: accountName(from),
            TO_ACC: accountName(to),
            ...limitsOf(ledger, from, agreement),
          }),
        ]
      : [];
  });
}

/** What the agreement allows, and what is left of it. */
function limitsOf(ledger: Call['ledger'], lender: Account, agreement?: Fields & { gcif: string }): Fields {
  if (!agreement?.AGRMNT_LIMIT_AMOUNT) return {};
  const inWords = (units: number) => amountWithCurrency(amountText(units, lender.currency), lender.currency);
  const limit = unitsOf(String(agreement.AGRMNT_LIMIT_AMOUNT), lender.currency);
  // What the lender owes adds to the room: with a limit of 100 and a debt of 40, 140 are left.
  // After lending 130 the result is 0, not −30.
  return { LIMIT_AMOUNT: inWords(limit), LIMIT_LEFT: inWords(Math.max(0, limit - lentBy(ledger, lender, isUnder(agreement)))) };
}

/** The loans of a sweep instruction, or of an agreement. */
export const drawn: Answer = (call) => {
  const { params, ledger } = call;
  const agreement = agreementsOf(call).find(({ AGRMNT_ID }) => AGRMNT_ID === params.AGREEMENT_ID);
  // `isUnder` also matches sweeps and repayments, which carry the agreement's number too. The
  // function code keeps them out here; sweeps come in below.
  const drawdowns = agreement ? ledger.transactions.filter((each) => each.functionCode === 'INLOAN' && isUnder(agreement)(each)) : [];
  // For one instruction, the mark on the sweep is its three numbers in this order, such as 7_1_2.
  const isSwept = ({ SWEPT_BY, LOAN_TR_AGRMNT_ID }: Fields): boolean =>
    params.LOAN_FOR === 'INST'
      ? SWEPT_BY === [params.STR_ID, params.STR_GRP_ID, params.INSTR_ID].join('_')
      : Boolean(agreement) && LOAN_TR_AGRMNT_ID === agreement!.AGRMNT_ID;
  const details = [
    ...drawdowns.flatMap(({ reference, booking, data }) => {
      // settleLoans adds up LOAN_PAID_BACK. A loan without it still owes everything, and one with
      // nothing left drops out of the list.
      const left = booking!.taken - Number(data.LOAN_PAID_BACK ?? 0);
      return left
        ? loanOf(
            booking!.currency,
            left,
            {
              LOAN_ID: reference,
              FROM_ACC: data.LOAN_TR_FROM_ACC_NO,
              TO_ACC: data.LOAN_TR_TO_ACC_NO,
              POST_INTEREST: data.LOAN_TR_POST_INTEREST === 'Y' ? 'YES' : 'NO',
              DAT_FIRST_POSTING: data.LOAN_DUE_ON,
              FLG_INCO_VARIANT: 'L',
              TAX_RATE: '0.00 %',
              DISCLAIMER_TEXT: disclaimer,
              ...limitsOf(ledger, booking!.debit, agreement),
            },
            String(data.LOAN_TR_BASE_RATE_NR),
          )
        : [];
    }),
    ...sweptLoans(call, isSwept),
  ];
  return { success: 'true', LOANS_LIST: details, LOANS_DTLS_LIST: details };
};

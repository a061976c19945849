// The codes of payment kinds in forms, requests and lists.
import type { Codes } from '../../shell/ask';

/** The codes for registering beneficiaries, and for the bank's checks of them. */
export const beneficiaries: Codes = { product: 'PAYMNT', subProduct: 'BENE', function: 'CRBENE', page: 'BENE_FORM' };

interface PaymentKind {
  function: string;
  host?: string;
  form?: string;
  container?: string;
}

/** By sub-product. */
const kinds = new Map<string, PaymentKind>(
  Object.entries({
    BKSIFT: { function: 'CRIFT', host: 'IFIS', form: 'FORM_PAYMNT_CRIFT', container: 'CONTAINER_CRIFT' },
    BKSRNT: { function: 'CRRNTS', host: 'OIBE', form: 'FORM_PAYMNT_CRRNTS', container: 'FT_DOM_SBMT' },
    BKSIBT: { function: 'CRIBT', host: 'INBT', form: 'FORM_PAYMNT_CRIBT_T', container: 'CONTAINER_CRIBT' },
    TELTRF: { function: 'CRTTT', form: 'FORM_PAYMNT_CRTTT', container: 'CONTAINER_CRTTT' },
    UKCBFT: { function: 'UKTTT', host: 'UKTT', form: 'FORM_CROSS_PAYMENT' },
    CBFT: { function: 'UKTTT', host: 'UKTT' },
    MESRNT: { function: 'CMERNT', host: 'OIME', form: 'FORM_PAYMNT_MESRNT' },
    INDPAY: { function: 'INDTXN', host: 'IRTR', form: 'FORM_PAYMNT_NEFTRTGS' },
    TCRDPAY: { function: 'CRDPI', form: 'FORM_TP_CARD_PAYMENT' },
    ECRDPAY: { function: 'CRDPI', form: 'FORM_TP_CARD_PAYMENT' },
    FRCYDD: { function: 'CRFCDD', form: 'FORM_PAYMNT_FCYDD' },
    POPDMC: { function: 'CRMCQ', form: 'FORM_PAYMNT_CRMCQ' },
    CARDPAY: { function: 'CRDPI', host: 'TCARD', form: 'FORM_CARDPYMNT_INIT', container: 'CONTAINER_CRDPI' },
    UTILPAY: { function: 'CRUTIL', host: 'UPREQ', form: 'FORM_PAYMNT_UTIL' },
    LLDFT: { function: 'CRLLD', host: 'LLDT', form: 'FORM_LLDTRANSFER_FT', container: 'CONTAINER_LLD_TRANSFER' },
    DFTMAL: { function: 'CRDMY' },
    DFTIDN: { function: 'CRDID' },
    EDIRCARD: { function: 'ECRDPI', host: 'EDCRDHAN', container: 'CONTAINER_ECRDPI' },
  }),
);

/** Empty for a sub-product that isn't one of these. */
export const getFuncForSubProd = (subProduct: string): string => kinds.get(subProduct)?.function ?? '';
export const getHostForSubProd = (subProduct: string): string => kinds.get(subProduct)?.host ?? '';

/** Form IDs by payment mode and "_FORM". */
export const getFormIdForCrit = (): Record<string, string> =>
  Object.fromEntries([...kinds].flatMap(([mode, { form }]) => (form ? [[`${mode}_FORM`, form]] : [])));

/** Standing instructions are sent with these codes, whichever form they were made with. */
export const standingInstruction = { subProdCode: 'RECPAY', functionCode: 'RECUR' } as const;

export const viewModes: readonly string[] = ['DETAIL', 'TEMPLATE_VIEW', 'TEMPLATE_DEL', 'VIEW', 'AUTHVIEW'];

/** Labels of fields that must be filled in, always or under some condition. */
export const mandatoryLabel = (label: string): string => `${label} *`;
export const conditionalLabel = (label: string): string => `${label} (*)`;

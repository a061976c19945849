import type {
  ApplicationContext,
  ApplicationRow,
  BasicDetails,
  CodeSent,
  DocumentRecord,
  EntityDocument,
  ExistenceValidationRequest,
  LicenceReading,
  ListReply,
  RegistryRecord,
  Summary,
  TradeLicenseDetails,
  UploadReply,
} from '../models';

/** A path below the service's address. It is a plain text that also knows what goes out and what comes back. */
export type Endpoint<Reply = unknown, Body = unknown> = string & { readonly types?: (body: Body) => Reply };

const at = <Reply = unknown, Body = undefined>(path: string) => path as Endpoint<Reply, Body>;
/**
 * One record of an application. The service keeps any record that it is sent: a PUT merges the fields of an object and replaces
 * a list, a GET gives it back under the same name. Of two saves the one with the higher "Save-Order" counts, whichever arrives last.
 */
export const record = <Name extends string, Value = object>(name: Name) =>
  at<{ [K in Name]?: Value }, { [K in Name]: Value }>(`/applications/{0}/records/${name}`);
/** All records of an application as one of its forms (a `ParamFormName`) reads them back. */
const form = (name: string) => at<Record<string, unknown>>(`/applications/{0}/forms/${name}`);
const stored = (type: string) => at<DocumentRecord>(`/applications/APPREFNO/documents/${type}`);

export const APIMethod = { GET: 'GET', POST: 'POST', PUT: 'PUT', DELETE: 'DELETE' } as const;
export type APIMethod = keyof typeof APIMethod;

export interface SignIn {
  appRefNo: string;
  otp: string;
  /** A phone on which a code was accepted is known from then on. */
  deviceId: string;
}

export const APIUrl = {
  Common: {
    /** The browser makes up the key. Sent again before a code confirmed the application, it corrects that one. */
    CREATE_APPLICATION: at<{ appRefNo: string; context: ApplicationContext }, { corpcustbasicdtls: BasicDetails; draftKey: string }>(
      '/applications',
    ),
    SEND_OTP: at<CodeSent, { mode: 'SMS' | 'email' }>('/applications/{0}/otp'),
    AUTH_SIGNIN: at<{ token: string }, SignIn>('/signin'),
    SIGN_OUT: at('/signout'),
    GETAPPINFODEVICE: at<readonly ApplicationRow[] | null>('/applications?{0}'),
    GETAPPINFOAPPREF: at<readonly ApplicationRow[] | null>('/applications?app_ref_num={0}'),
    GETAPPINFOMOBILE: at<readonly ApplicationRow[] | null>('/applications?mobile={0}'),
    SUMMARY: at<{ corpcustsummary?: Summary }>('/applications/{0}/summary'),
    /** A name that is corrected here is corrected in every record that has it. */
    BASIC_DETAILS: record<'corpcustbasicdtls', Partial<BasicDetails>>('corpcustbasicdtls'),
    CHECKLIST: record('corpcustaochklist'),
    MINIMUM_BALANCE: at<{ amount: number | string; currency: string }>('/minimum-balance'),
    BALANCE_CHECK: record('corpcustbalance'),
    UPDATESTAGE: record<'updatestage', { currentStage: string }>('updatestage'),
    CREATERIM: at('/customer-number?{0}'),
    CREATERIM_NAME_SCREENING_FIRST: at('/customer-number/name-screening?{0}'),
    CREATERIM_ACCOUNT_SECOND: at('/customer-number/customer?{0}'),
    CREATERIM_CREATE_ACCOUNT_THIRD: at('/customer-number/account?{0}'),
    GENERATE_RIM: at<unknown, object>('/applications/{0}/customer-number'),
    GET_RIM_NUMBER: at<{ corpCustCif?: { customerNumber?: string; accountNumber?: string } }>('/applications/{0}/customer-number'),
    CREATECASECRM: at('/cases?{0}'),
    GET_ACC_OPEN: form('SMF_CREATE_ACC_OPEN'),
    GET_AECB: form('SMF_CREATE_SM_AECB'),
    GET_INDEMNITY: form('SMF_CREATE_INDEMNITY'),
    GET_AO_1_PERS: form('persons'),
    GET_KYC_IND: form('SMF_CREATE_SM_KYC_IND'),
    GET_KYC_ENTITY_FORM: form('SMF_KYC_ENTITY'),
    OPTION_LIST: at<ListReply>('/lists/{0}'),
  },
  AccountOpeningForm: { GET_AC_ENTITY: at<ListReply>('/lists/ENTITY_TYPE') },
  AccountOpeningFormV2: {
    FATCA: record('corpcustfatca'),
    CONTACT_DETAILS: record('corpcustcontactdtls'),
    ACCOUNT_INFORMATION: record<'corpcustaccinfo', Readonly<Record<string, unknown>>>('corpcustaccinfo'),
  },
  DocumentSubmission: {
    UPLOAD_DOCUMENTS: at<UploadReply, FormData>('/documents'),
    GET__UPDATED_OCR_DATA: at('/readings?{0}'),
    GET_NORBLOC_DATA: at<RegistryRecord>('/applications/{0}/registry'),
    DOWNLOAD_DOCUMENT: at<DocumentRecord>('/inventory/{0}'),
    UPOLOAD_OTHER_DOCS: at<UploadReply, FormData>('/documents'),
    GET_DOCUMENT_DATA: stored('DOC_TYPE'),
    GET_PASSPORT_DATA: stored('PP'),
    GET_PASSPORT_2_DATA: stored('PP2'),
    GET_ADDR_PROOF_DATA: stored('ADDRESS_PROOF'),
    GET_CA_DATA: stored('COMPANY_ADDRESS'),
    TRADE_LICENSE: at<UploadReply, FormData>('/documents'),
    EMIRATES_ID: at<UploadReply, FormData>('/documents'),
    PASSPORT: at<UploadReply, FormData>('/documents'),
    VISA: at<UploadReply, FormData>('/documents'),
    DELETE_DOCUMENT: at('/applications/{0}/documents/{1}'),
    DTC_API_CALL: at<unknown, object>('/applications/{0}/records'),
    CONFIRM_FLAG_UPDATE: at<unknown, object>('/applications/{0}/documents/{documentType}'),
    MOBILE_UPLOAD_DATA_AND_OCR: record<'docdetails', unknown>('docdetails'),
    UPLOAD_NFC: record<'nfc', unknown>('nfc'),
    CONVERT_TIFF: at<string, FormData>('/pictures'),
  },
  GetTextDetection: { GET_TEXT_DETECTION_TL: at<LicenceReading, FormData>('/readings/trade-license') },
  TradeLicense: {
    TEMP_OCR: at<LicenceReading>('/readings/trade-license?{0}'),
    CREATE_CASE_CRM: at('/cases?{0}'),
    /** A name of the company that is corrected here is corrected in every record that has it. */
    DETAILS: record<'corpcustotherissuer', TradeLicenseDetails>('corpcustotherissuer'),
    ENTITY_DOCUMENTS: at<{ corpentitydoclistresp: readonly EntityDocument[] }>('/applications/{0}/document-list'),
  },
  KycEntityForm: {
    GET_KYC_ENITY_FORM: form('SMF_KYC_ENTITY'),
    GET_SIGNER_OR_NOT: at<ListReply>('/lists/SIGNER?language={0}'),
    PUT_KYC_ENTITY_BASIC: record('corpcustkycentbasic'),
    PUT_KYC_ENTITY_MGMT: record<'corpcustkycentmgmt', readonly object[]>('corpcustkycentmgmt'),
    PUT_KYC_ENTITY_SHHID: record<'corpcustkycentshhld', readonly object[]>('corpcustkycentshhld'),
    PUT_AUTH_SIGNATORY: record('corpcustkycentauthsign'),
    PUT_KYC_ENTITY_OTHER_INFO: record('corpcustkycentotherinfo'),
  },
  KycIndividual: {
    SAVE_CORPCUST_KYCIND_BASIC_DTLS: record('corpcustkycindbasicdtls'),
    SAVE_CORPCUST_KYCIND_BANK_DTLS: record('corpcustkycindbankdtls'),
    SAVE_CORPCUST_KYCIND_Acc_Act_DTLS: record('corpcustkycindaccactdtls'),
    SAVE_CORPCUST_KYCIND_ADDL_INFO: record('corpcustkycindaddlinfo'),
    SAVE_CORPCUST_KYCIND_OTHER_INFO: record('corpcustkycindotherinfo'),
  },
  OnlineBanking: {
    USER_ID_FREE: at<unknown, ExistenceValidationRequest>('/applications/{0}/user-id'),
    GET_REGISTRATION: at<{ corpcustibbasic?: Record<string, string>; corpcustibform?: Record<string, Record<string, unknown>> }>(
      '/applications/{0}/forms/SMF_CREATE_QOVA_DIRECT',
    ),
    REGISTRATION: record('corpcustibbasic'),
    /** Finds the application behind an account. */
    REGISTER: at<{ appRefNo: string }, { accountNumber: string; emiratesId: string }>('/registrations'),
  },
} as const;

export const OCR = { CONTEXT: at<Record<string, string>, FormData>('/readings') } as const;

/** Fills "{0}", "{1}" and so on; a hole without a value stays. */
export const format = <Template extends string>(template: Template, ...values: readonly string[]): Template =>
  template.replace(/\{(\d+)\}/g, (hole, index) => values[index] ?? hole) as Template;

/* The names and codes that the screens, their texts and the onboarding service agree on. */

export const DocumentTypeConstant = {
  TRADE_LICENSE: 'TRADE_LICENSE',
  VISA: 'VISA',
  RESIDENCE_VISA: 'RESIDENCE_VISA',
  ADDRESS_PROOF: 'ADDRESS_PROOF',
  /** The card's front. */
  EMIRATES_ID: 'EMIRATES_ID',
  POWER_OF_ATTORNEY: 'POA',
  MOAAOA: 'MOAAOA',
  PASSPORT: 'PP',
  SIGNATURE: 'SIGNATURE',
  SECOND_PASSPORT: 'PP2',
  COMPANY_ADDRESS: 'COMPANY_ADDRESS',
  EMIRATES_ID_BACK: 'EIB',
  SELFIE: 'SELFIE',
  SUPPORTING_DOCS: 'SUPPORTING_DOCS',
  CHAMBER_OF_COMMERCE: 'COC',
  SERVICE_AGENCY_CONTRACT: 'SAC',
  PHOTO: 'PHOTO',
} as const;

export const DefaultValue = {
  EMPTY: '',
  COUNTRY: 'AE',
  ACCOUNT_TYPE_REQUESTED: 'CUR',
  ACCOUNT_CLASS_CODE: '318',
  SOURCE_OF_RELATIONSHIP: '109',
  PREFERRED_LANGUAGE: 'EN',
  CURRENCY: 'AED',
  PEP_STATUS: '',
  SALUTATION: '1',
  RESIDENT_STATUS: '1',
  ID_TYPE: '3',
  EDUCATIONLEVEL: '1',
  VALUEOFREMITT: '1',
  SOURCEOFINITIALDEPOSIT: '',
  SOURCE_OF_WEALTH: '',
  PURPOSE_OF_OPENING_ACCOUNT: '1',
  IND_PURPOSE_OF_OPENING_ACCOUNT: '2',
  OWNSERSHIP_STRUCTURE: '1',
  IAM_OCCUPATION: '5',
  SIGNER: '1',
} as const;

/** The service's names of the forms. */
export const ParamFormName = {
  AECB_FORM: 'SMF_CREATE_SM_AECB',
  INDEMNITY_FORM: 'SMF_CREATE_INDEMNITY',
  KYC_ENITY_FORM: 'SMF_KYC_ENTITY',
  QOVA_DIRECT_FORM: 'SMF_CREATE_QOVA_DIRECT',
  ACC_OPEN_FORM: 'SMF_CREATE_ACC_OPEN',
  SMF_CREATE_SM_KYC_IND: 'SMF_CREATE_SM_KYC_IND',
  REGISTER_QOVA_FORM: 'SMF_CREATE_REGISTER_QOVA',
} as const;

export enum TABNumber {
  TAB1,
  TAB2,
  TAB3,
  TAB4,
  TAB5,
  TAB6,
}

export enum PERSONALINFO_DROPDOWN {
  PASSPORT_COUNTRY,
  GENDER,
  COUNTRY_OF_RESIDENCE,
  COUNTRY_OF_BIRTH,
  PEP_STATUS,
  TTLE_OF_AUTHORIZED_SIGNATOR,
  CURRENT_COUNTRY,
  EMIRATE,
}

export enum MANAGEMENTPERSONS_DROPDOWN {
  MANAGEMENTPERSONS_PEP_STATUS,
  MANAGEMENTPERSONS_COUNTRY_RESIDENCE,
}

export enum SHAREHOLDER_DROPDOWN {
  SHAREHOLDER_COUNTRY_OF_BIRTH,
  SHAREHOLDER_COUNTRY_OF_RESIDENCE,
  SHAREHOLDER_PEP_STATUS,
}

/** The classes of the tax self-certification: non-financial entities, active and passive, and financial institutions. */
export enum EntityType {
  ACTIVE_NFE_1_A,
  ACTIVE_NFE_1_B,
  ACTIVE_NFE_1_C,
  ACTIVE_NFE_1_D,
  PASSIVE_NFE_1_A,
  FINANCIAL_INSTITUTION_1_A,
  FINANCIAL_INSTITUTION_1_B,
}

export const Placeholders = { DATEPICKER: 'DD MMM YYYY', DROPDOWN: 'Please Select' } as const;

export const ApiDateFormat = {
  DATEFOMRAT: 'DD MMM YYYY',
  NEWDATEFORMAT: 'YYYY-MM-DD',
  API_SEND_DATE_FORMAT: 'YYYY-MM-DD',
  DATEFOMRAT1: 'dd/MM/YYYY',
  API_SEND_FORMAT: 'YYYY-MM-DD',
  APIDATEFOMRAT: 'DD-MM-YYYY',
  CURRENT_TIME_STAMP: 'MM/dd/yyyy h:mm:ss a z',
} as const;

/** The least age of a signatory, in years. */
export const FieldValidation = { DATE_OF_BIRTH: 19 } as const;

/** Why a case is opened with the bank's staff; "{0}" is the document's name. */
export const CreateCrmReason = {
  WRONG_OTP_SMS: 'Reached maximum number of retry for OTP',
  WRONG_OTP_MAIL: 'Reached maximum number of retry for EMAIL OTP',
  UPLOAD_EXCEED: 'Reached maximum number of retry for {0} upload',
  EID_UPLOAD_EXCEED: 'Reached maximum number of retry for {0} upload',
} as const;

/** New customers, existing ones, whose documents the bank holds, and those whom a customer sent. */
export const ApplicationContext = { NTB: 'NTB', ETB: 'ETB', REFERRAL: 'REFERRAL' } as const;
export type ApplicationContext = keyof typeof ApplicationContext;

/** Stages that the service is told of; it finds out the others by what it holds. */
export const ScreenCode = { OTHER_DOCS: 'OTHER_DOCS' } as const;
export const StageId = { DTC: 'DTC' } as const;
export type StageId = keyof typeof StageId;

export const UploadFileMethod = { SELECT_METHOD: 'SELECT', SCAN_METHOD: 'SCAN' } as const;
export type UploadFileMethod = (typeof UploadFileMethod)[keyof typeof UploadFileMethod];

export const VerificationChannel = { EMAIL: 'EMAIL', MOBILE: 'MOBILE' } as const;
export type VerificationChannel = keyof typeof VerificationChannel;

export const EventLog = { Email_Otp_Requested: 'EMAIL_OTP_REQUESTED', NFC_FAILURE: 'NFC_FAILURE', OCR_Failed: 'OCR_FAILED' } as const;
export type EventLog = (typeof EventLog)[keyof typeof EventLog];

/** The codes of the service's option lists. */
export const FormLovList = {
  COUNTRY: 'COUNTRY',
  SALUTATION: 'SALUTATION',
  DIR_SER_TYPE: 'DIR_SER_TYPE',
  DIRECT_REQ_TYPE: 'DIRECT_REQ_TYPE',
  DIR_USR_PROFILE: 'DIR_USR_PROFILE',
  DIRECT_ACCESS_TYPE: 'DIRECT_ACCESS_TYPE',
  DIR_PAYMENT_PROFILE: 'DIR_PAYMENT_PROFILE',
  CURRENCY: 'CURRENCY',
  CITY: 'CITY',
  FATCA_STATUS: 'FATCA_STATUS',
  ACC_OPEN_PURPOSE: 'ACC_OPEN_PURPOSE',
  REMITTANCE_PURPOSE: 'REMITTANCE_PURPOSE',
  REMITTANCE_VALUE: 'REMITTANCE_VALUE',
  EDUCATION_LEVEL: 'EDUCATION_LEVEL',
  OCCUPATION: 'OCCUPATION',
  OTHER_SERVICES: 'OTHER_SERVICES',
  RESIDENT_STATUS: 'RESIDENT_STATUS',
  RESIDENT_TYPE: 'RESIDENT_TYPE',
  STAFF_STRENGTH: 'STAFF_STRENGTH',
  ID_TYPE: 'ID_TYPE',
  NO_TIN_REASON: 'NO_TIN_REASON',
  PEP_STATUS: 'PEP_STATUS',
  SIGNER: 'SIGNER',
  INDICATOR: 'INDICATOR',
  RIM_CLASS: 'RIM_CLASS',
  LANGUAGE: 'LANGUAGE',
  INTRODUCER: 'INTRODUCER',
  ACCOUNT_CLASS: 'ACCOUNT_CLASS',
  ACCOUNT_TYPE: 'ACCOUNT_TYPE',
  RELATIONSHIP_SOURCE: 'RELATIONSHIP_SOURCE',
  OWNERSHIP: 'OWNERSHIP',
  APPLICANT_TYPE: 'APPLICANT_TYPE',
  NATURE_OF_BUSINESS: 'NATURE_OF_BUSINESS',
  ENTITY_TYPE: 'ENTITY_TYPE',
  ISSUING_AUTHORITY: 'ISSUING_AUTHORITY',
  SOURCE_OF_DEPOSIT: 'SOURCE_OF_DEPOSIT',
  SOURCE_OF_WEALTH: 'SOURCE_OF_WEALTH',
  GENDER: 'GENDER',
  BRANCH: 'BRANCH',
} as const;
export type FormLovList = keyof typeof FormLovList;

/** The forms whose option lists are fetched together. */
export const FormType = {
  KYC_INDIVIDUAL_FORM: 'KYC_INDIVIDUAL_FORM',
  KYC_ENTITY_FORM: 'KYC_ENTITY_FORM',
  ACC_OPEN_FORM: 'ACC_OPEN_FORM',
  QOVA_DIRECT_FORM: 'QOVA_DIRECT_FORM',
} as const;
export type FormType = keyof typeof FormType;

export const ID_TYPE_KYC_IND_DROPDOWN = { EMIRATES_ID: '3', PASSPORT: '2', OTHERS: '1' } as const;

/** Window widths in pixels: the widest phone, the widest tablet, and the narrowest large desktop. */
export const ScreenSize = { MOBILE: 767, TABLET: 1024, DESKTOP_LG: 1440 } as const;

/** Milliseconds. */
export const AutoPlayInterval = { landingPageInterval: 5000 } as const;

/** The app's own documents, under assets/documents. */
export const PDFDownloadFIleName = {
  SCHUDULE_OF_CHARGES: 'schedule-of-charges.en.pdf',
  SCHUDULE_OF_CHARGES_AR: 'schedule-of-charges.ar.pdf',
  QOVA_ACCOUNTS_KFS: 'key-facts.en.pdf',
  QOVA_ACCOUNTS_KFS_AR: 'key-facts.ar.pdf',
  QOVA_AGREEMENT: 'agreement.en.pdf',
  QOVA_AGREEMENT_AR: 'agreement.ar.pdf',
  DEFINITIONS: 'definitions.pdf',
  /** The same document as an address for a plain link. */
  DEFINITIONS_WEB: 'assets/documents/definitions.pdf',
} as const;
export type PDFDownloadFIleName = (typeof PDFDownloadFIleName)[keyof typeof PDFDownloadFIleName];

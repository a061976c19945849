import type { ApplicationContext } from './constants';

/** One row of an option list. Screens read its code and text under whichever pair of names they know. */
export interface OptionRow {
  lov: string;
  id: string;
  text: string;
  VALUE: string;
  ELABORATED_VALUE: string;
  /** The text in Arabic. */
  textAr?: string;
  KEY_1?: string;
  KEY_2?: string;
  countryCode?: string;
  cityCode?: string;
  description?: string;
}
export interface ListReply {
  Data?: readonly OptionRow[] | { Data?: readonly OptionRow[] } | null;
  country?: readonly OptionRow[] | null;
}

/** The service may answer a list of one as its only record, and an empty list as nothing. */
export const listOf = <Row>(answer: readonly Row[] | Row | null | undefined): readonly Row[] =>
  Array.isArray(answer) ? answer : answer ? [answer as Row] : [];

/** The service's yes and no. */
export type Flag = '0' | '1';

export interface BasicDetails {
  name: string;
  /** Nine digits, without the country's code. */
  mobile: string;
  email: string;
  companyName: string;
  tradeLicenseNumber: string;
  keyFeaturesAgreement1?: Flag;
  keyFeaturesAgreement2?: Flag;
  keyFeaturesAgreement3?: Flag;
  context?: ApplicationContext;
}

/** Numbers arrive as numbers or as their text. */
export interface Summary {
  completionPercentage: string | number;
  pendingStages: string | number;
  completionStageSl: string | number;
  currentStageSl: string | number;
  /** The `ScreenId` key of the open step. */
  currentStage?: string;
}

/** What a look-up tells about an application before any code was accepted. */
export interface ApplicationRow {
  appRefNo: string;
  BIOMETRIC: 'true' | 'false';
  STAGE_ID: string;
  STATUS: string;
  /** "0" while the e-mail address still has to be confirmed. */
  EMAIL_CONFIRMED?: Flag;
}

/** Where a code went, with most of the address hidden. */
export interface CodeSent {
  mobile: string;
  email: string;
  attemptsLeft: number;
}

export interface DocumentRecord {
  /** "No Data Found" when nothing is stored. */
  ResponseMessage?: string;
  /** There once a document is stored; "1" once the applicant confirmed it. */
  corpcustdocdtls?: { checkBoxEnabled?: Flag };
  ocrResp?: readonly { text: string; value: string }[];
  /** `fileContent` is a data URL. */
  documentdownload?: readonly { fileContent: string; fileName: string }[];
}
export const isStored = (record: DocumentRecord | undefined): record is DocumentRecord =>
  !!record?.corpcustdocdtls && record.ResponseMessage !== 'No Data Found' && !!record.documentdownload?.length;

export interface UploadReply {
  message?: string;
}

export interface PickedDocument<Content = readonly File[]> {
  documentType: string;
  documentTitle: string;
  document: Content;
}

export interface ChecklistItem {
  ICON: string;
  ELABORATED_VALUE: string;
  VALUE: string;
  statusupload: boolean;
  DOC_MANDATORY: string;
  ENTITY_TYPE: string;
  APPREFID: string;
  KEY_1: string;
  KEY_2: string;
  IMAGEPATH: string;
}

export interface EntityDocument {
  doctype: string;
  mandatory: Flag;
  /** The document's name, and its name in Arabic. */
  text?: string;
  textAr?: string;
  statusupload?: Flag;
  /** "0" until the applicant has confirmed what the bank read. */
  checkBoxEnabled?: Flag;
}
/** A document counts once its data was checked. */
export const stateOfDocument = ({ statusupload, checkBoxEnabled }: EntityDocument): 'GIVEN' | 'UNCHECKED' | 'MISSING' =>
  statusupload !== '1' ? 'MISSING' : checkBoxEnabled === '0' ? 'UNCHECKED' : 'GIVEN';

export interface TradeLicenseDetails {
  pidNumber?: string;
  entityName?: string;
  entityType?: string;
  issueDate?: string;
  expiryDate?: string;
  issuingAuthority?: string;
}

/** The company's name as its licence has it. Applicants often write it shorter when they begin. */
export const legalNameOf = (saved: {
  corpcustotherissuer?: Pick<TradeLicenseDetails, 'entityName'>;
  corpcustbasicdtls?: Pick<Partial<BasicDetails>, 'companyName'>;
}): string => saved.corpcustotherissuer?.entityName ?? saved.corpcustbasicdtls?.companyName ?? '';

/** What the registry of trade licences holds about the company. */
export const emptyRegistryRecord = {
  referenceNum: '',
  Corp_Name: '',
  Entity_Type: '',
  Incorporation_date: '',
  Expiry_Date: '',
  Issuing_Authority: '',
  TL: '',
  MOAAOA: '',
  POA: '',
  BR: '',
  CR: '',
  LC: '',
  ID: '',
  TC: '',
  TD: '',
  NBCall: '',
};
export type RegistryRecord = typeof emptyRegistryRecord;

/** What was read from an identity document; the dates are six digits, year first, as the chip reader takes them. */
export interface CardReading {
  documentImageFront?: string;
  documentImageBack?: string;
  identityCardNumber?: string;
  dateOfExpiry?: string;
  dateOfBirth?: string;
  eidtype?: string;
  [field: string]: string | undefined;
}

export class AppRefNoRequest {
  appRefNo = '';

  clear(): void {
    this.appRefNo = '';
  }
}

/** Asks whether a value, such as a user ID, is taken. */
export class ExistenceValidationModel {
  validationType = 'USERID';
  validationValue = '';

  clear(): void {
    Object.assign(this, new ExistenceValidationModel());
  }
}

export class ExistenceValidationRequest {
  corpuseriddedupe: ExistenceValidationModel | null = null;

  clear(): void {
    this.corpuseriddedupe = null;
  }
}

export interface LicenceReading {
  COMPANYNAME?: string;
  ISSUEDATE?: string;
  TLNO?: string;
  VALIDITY?: string;
  ENTITY_TYPE?: string;
  ISSUING_AUTHORITY?: string;
}

export class OCRInfoModel {
  readonly COMPANY_NAME: string;
  readonly ISSUEDATE: string;
  readonly TLNO: string;
  readonly VALIDITY: string;
  readonly ENTITY_TYPE: string;
  readonly ISSUING_AUTHORITY: string;

  constructor(reading: LicenceReading) {
    this.COMPANY_NAME = reading.COMPANYNAME ?? '';
    this.ISSUEDATE = reading.ISSUEDATE ?? '';
    this.TLNO = reading.TLNO ?? '';
    this.VALIDITY = reading.VALIDITY ?? '';
    this.ENTITY_TYPE = reading.ENTITY_TYPE ?? '';
    this.ISSUING_AUTHORITY = reading.ISSUING_AUTHORITY ?? '';
  }
}

export class DeviceInfoModel {
  deviceId = '';
  deviceName = '';
  os = '';
  osVer = '';
  browser = '';
  appVer = '';
  isMobile = '';
  deviceType = '';
  manufacturer = '';
  browserVer = '';
}

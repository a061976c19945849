import { DocumentTypeConstant, Message, type PopupRecord, type ScreenKey } from '../core/models';

const {
  TRADE_LICENSE,
  EMIRATES_ID,
  EMIRATES_ID_BACK,
  PASSPORT,
  SECOND_PASSPORT,
  ADDRESS_PROOF,
  COMPANY_ADDRESS,
  RESIDENCE_VISA,
  PHOTO,
  MOAAOA,
  POWER_OF_ATTORNEY,
} = DocumentTypeConstant;

/** What has happened since the page opened. */
export interface Visit {
  /** The applicant came from the list of documents. */
  fromList: boolean;
  phone: boolean;
  /** Something was sent. */
  changed: boolean;
  /** The documents were confirmed before this visit's last step. */
  wasConfirmed: boolean;
}

interface PageDocument {
  type: string;
  /** Text key of its tab, where a page has two. */
  tab?: string;
}

/** The rules of one upload page. All pages look and work alike; only these differ. */
export interface DocumentPage {
  documents: readonly PageDocument[];
  /** Text keys, shown in one line: what to give, and what to do once it is there. */
  ask?: readonly string[];
  check?: readonly string[];
  /** The screen on which the phone itself reads the document. Others are photographed. */
  scan?: ScreenKey;
  /** A reading that went wrong can be done again in one step. */
  canRetry?: boolean;
  /** Once confirmed, a document can no longer be replaced or deleted. */
  isFinal?: boolean;
  /** What the bank misread can be corrected here. After a trade licence, a form of its own asks for that. */
  canCorrect?: boolean;
  /** The applicant must tick that the data is right. */
  acknowledge?: boolean;
  /** What the session keeps as "trade-preview" once the document is there, and while it is not. */
  preview?: { there: 'true'; missing?: 'false' };
  /** Which documents must be there, by the types that the bank demands. By default each one. */
  needs?: (given: (type: string) => boolean, mandatory: (type: string) => boolean) => boolean;
  /** The popup that leads on; without one the list of documents opens. */
  leave?: (visit: Visit) => PopupRecord | undefined;
}

/** The request for a document by its name. */
export const pleaseUpload = (title: string) => ['UploadDocument.PLEASE_UPLOAD_YOUR', title, 'UploadDocument.DOCUMENT_TO_CONTINUE'];

const received = ({ changed }: Visit) => (changed ? Message.detConfirmAck : undefined);

export const tradeLicense: DocumentPage = {
  documents: [{ type: TRADE_LICENSE }],
  ask: ['TradeLicense.TRADE_INFO_WARNING'],
  check: ['UploadDocumentInfoBox.TRADE_LICENSE_SUBTITLE'],
  scan: 'TRADE_LICENSE_MOBILE',
  isFinal: true,
  acknowledge: true,
  preview: { there: 'true', missing: 'false' },
  leave: ({ fromList, phone }) => (fromList ? undefined : phone ? Message.detConfirmAckMobileTL : Message.detConfirmAckTL),
};

export const idCard: DocumentPage = {
  documents: [
    { type: EMIRATES_ID, tab: 'UploadDocumentInfoBox.EMIRATE_LABEL1' },
    { type: EMIRATES_ID_BACK, tab: 'UploadDocumentInfoBox.EMIRATE_LABEL2' },
  ],
  ask: ['UploadDocumentInfoBox.EMIRATES_ID_ASK'],
  check: ['UploadDocumentInfoBox.EMIRATES_ID_SUBTITLE'],
  scan: 'EMIRATES_ID_MOBILE',
  canRetry: true,
  canCorrect: true,
  preview: { there: 'true' },
  isFinal: true,
  leave: ({ fromList, phone }) => (fromList ? undefined : phone ? Message.onOkayNavigatetoPhoto : Message.detSTck),
};

export const passports: DocumentPage = {
  documents: [
    { type: PASSPORT, tab: 'UploadDocumentInfoBox.PASSPORT_LABEL1' },
    { type: SECOND_PASSPORT, tab: 'UploadDocumentInfoBox.PASSPORT_LABEL2' },
  ],
  ask: ['UploadDocumentInfoBox.PASSPORT_SUBTITLE', ...pleaseUpload('DocumentSubmission.PASSPORT')],
  scan: 'PASSPORT_MOBILE',
  canCorrect: true,
  needs: (given) => given(PASSPORT),
  leave: received,
};

export const addressProofs: DocumentPage = {
  documents: [
    { type: ADDRESS_PROOF, tab: 'UploadDocumentInfoBox.ADDRESS_LABEL1' },
    { type: COMPANY_ADDRESS, tab: 'UploadDocumentInfoBox.ADDRESS_LABEL2' },
  ],
  ask: ['UploadDocumentInfoBox.ADDRESS_ASK'],
  needs: (given, mandatory) => {
    const types = [ADDRESS_PROOF, COMPANY_ADDRESS];
    return types.some(given) && types.filter(mandatory).every(given);
  },
};

export const residenceVisa: DocumentPage = {
  documents: [{ type: RESIDENCE_VISA }],
  scan: 'VISA_MOBILE',
  canCorrect: true,
  isFinal: true,
  leave: ({ changed, wasConfirmed }) => (changed || !wasConfirmed ? Message.detConfirmAck : undefined),
};

export const photo: DocumentPage = { documents: [{ type: PHOTO }], ask: ['UploadDocument.PHOTO_HINT'], scan: 'SELFIE' };

/** The memorandum or the power of attorney, one at a time. */
export function supporting(type: string): DocumentPage {
  const label = `DocumentSubmission.${type}`;
  return {
    documents: [{ type }],
    ask: ['UploadDocumentInfoBox.PLEASE_UPLOAD', label, 'UploadDocumentInfoBox.TO_CONTINUE_APPLICATION'],
    leave: received,
  };
}

/** Any document that has no page of its own. */
export const other = (type: string): DocumentPage => ({ documents: [{ type }], isFinal: true, leave: received });

/** Pages that stand on the road themselves, or open from the list by their own name. */
const pages: Partial<Record<ScreenKey, DocumentPage>> = {
  TRADE_LICENSE: tradeLicense,
  EMIRATES_ID: idCard,
  PHOTO: photo,
  PASSPORT: passports,
  VISA: residenceVisa,
  ADDRESS_PROOF: addressProofs,
};

/** The page that takes a type of document. */
export function pageOf(type: string): { screen: ScreenKey; scan?: ScreenKey } {
  if (type === MOAAOA || type === POWER_OF_ATTORNEY) return { screen: 'SUPPORTING_DOCS' };
  const takes = ({ documents }: DocumentPage) => documents.some((document) => document.type === type);
  const screen = (Object.keys(pages) as ScreenKey[]).find((key) => takes(pages[key]!)) ?? 'OTHER_DOC';
  return { screen, scan: pages[screen]?.scan };
}

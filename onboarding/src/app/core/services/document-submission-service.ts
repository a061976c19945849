/*
 * Holds the documents picked or captured for one application and talks to the backend about
 * uploading, reading, confirming and deleting them. Signals with read-only views stand next to
 * plain fields that notify nobody. Files and base64 text are kept in separate lists, and the
 * upload methods touch neither: callers add, send and remove by themselves. Stored documents are
 * read back through one private helper that fills the address and drops empty rows. Some requests
 * start without waiting for a subscriber, so not every call here is lazy.
 */
import { inject, Injectable, signal } from '@angular/core';
import { BehaviorSubject, map, type Observable, ReplaySubject, switchMap } from 'rxjs';
import {
  type CardReading,
  type ChecklistItem,
  DocumentTypeConstant,
  type DocumentRecord,
  emptyRegistryRecord,
  type EntityDocument,
  type LicenceReading,
  type ListReply,
  Message,
  OCRInfoModel,
  type PickedDocument,
  type RegistryRecord,
  ScreenCode,
  UploadFileMethod,
  type UploadReply,
} from '../models';
import { AboutYouService } from './about-you-service';
import { APIUrl, type Endpoint, format } from './api-url';
import { CommonUtilsService } from './common-utils-service';
import { fileOf } from './files';
import { MessageService } from './message-service';
import { type Failure, NetworkService } from './network-service';
import { SpinnerService } from './spinner-service';

/**
 * Types whose corrected fields sendOCRUpdatedDataforDB encodes a second time.
 */
const identityDocuments: readonly string[] = [
  DocumentTypeConstant.EMIRATES_ID,
  DocumentTypeConstant.EMIRATES_ID_BACK,
  DocumentTypeConstant.PASSPORT,
  DocumentTypeConstant.SECOND_PASSPORT,
];

/** The documents of the application: what was picked on this phone, and the requests that store and read them. */
@Injectable({ providedIn: 'root' })
export class DocumentSubmissionService {
  private readonly network = inject(NetworkService);
  private readonly utils = inject(CommonUtilsService);
  private readonly application = inject(AboutYouService);
  private readonly messages = inject(MessageService);
  private readonly spinner = inject(SpinnerService);

  /**
   * Each change puts a new array in place, since a signal compares by identity and would not
   * notify after a push.
   */
  private readonly picked = signal<readonly PickedDocument[]>([]);
  private readonly captured = signal<readonly PickedDocument<string>[]>([]);
  private readonly locked = signal(false);
  /**
   * Empty until setNorBlocInfo fills it; getNorBlocData does not write here.
   */
  private readonly registryInfo = signal<Partial<RegistryRecord> & Pick<DocumentRecord, 'corpcustdocdtls'>>({});

  /** What was picked as files; what the phone took itself, as base64 text, stands in `getUploadedDocumentsMobile`. */
  readonly getUploadedDocuments = this.picked.asReadonly();
  readonly getUploadedDocumentsMobile = this.captured.asReadonly();
  readonly getDisableConfirmAndContinue = this.locked.asReadonly();
  readonly getNorBlocInfo = this.registryInfo.asReadonly();
  readonly selectedDocument = signal<ChecklistItem | undefined>(undefined);
  readonly getSelectedDocument = this.selectedDocument.asReadonly();
  readonly fileUploadMethod = signal<UploadFileMethod>(UploadFileMethod.SELECT_METHOD);
  /** The document that lies over the screen, as a data URL; empty for none. */
  readonly openDocumentPreview = signal('');

  /**
   * Plain fields, not signals: a computed or effect that reads them does not run again when they
   * change.
   */
  documentSubmissionList: readonly EntityDocument[] = [];
  currentDocument = '';
  /** The type that was chosen from the list of documents, until the list opens again. */
  chosenFromList = '';
  norblockData: RegistryRecord | null = null;
  entityType?: { name: string; value: string };
  emirateData?: CardReading;
  emiratesFlowPreviewClicked = false;

  /**
   * This class only holds the counts; nothing in it raises or resets them, clearDocuments
   * included.
   */
  tlUploadFailedCount = 0;
  eidUploadFailedCount = 0;
  passportUploadFailedCount = 0;
  secondPassportUploadFailedCount = 0;
  visaUploadFailedCount = 0;
  selfieTimeFailedCount = 0;

  addDocument(document: PickedDocument): void {
    // Adding does not replace: two files of one type give two entries, and removeDocumentOfType
    // drops both.
    this.picked.update((documents) => [...documents, document]);
  }

  addDocumentMobile(document: PickedDocument<string>): void {
    this.captured.update((documents) => [...documents, document]);
  }

  /** Removes what was picked for the page in front. */
  removeDocument(): void {
    // Touches only the picked files; captures need removeDocumentOfTypeMobile.
    this.removeDocumentOfType(this.currentDocument);
  }

  removeDocumentOfType(type: string): void {
    this.picked.update((documents) => documents.filter(({ documentType }) => documentType !== type));
  }

  removeDocumentOfTypeMobile(type: string): void {
    this.captured.update((documents) => documents.filter(({ documentType }) => documentType !== type));
  }

  /**
   * CommonService.clearSession calls this for a new application and at sign-out. A new field that
   * belongs to one application must be reset here too, or its value would carry over into the next
   * one.
   */
  clearDocuments(): void {
    this.picked.set([]);
    this.captured.set([]);
    this.locked.set(false);
    this.registryInfo.set({});
    this.selectedDocument.set(undefined);
    this.fileUploadMethod.set(UploadFileMethod.SELECT_METHOD);
    this.openDocumentPreview.set('');
    this.documentSubmissionList = [];
    this.currentDocument = '';
    this.chosenFromList = '';
    this.norblockData = null;
    this.entityType = undefined;
    this.emirateData = undefined;
    this.emiratesFlowPreviewClicked = false;
  }

  setCurrentDocument(type: string): void {
    this.currentDocument = type;
  }

  setDisableConfirmAndContinue(locked: boolean): void {
    this.locked.set(locked);
  }

  setNorblockData(record: RegistryRecord | null): void {
    this.norblockData = record;
  }

  setNorBlocInfo(record: Partial<RegistryRecord> & Pick<DocumentRecord, 'corpcustdocdtls'>): void {
    this.registryInfo.set(record);
  }

  setEntityType(entry: { name: string; value: string }): void {
    this.entityType = entry;
  }

  getEmirateData(): CardReading | undefined {
    return this.emirateData;
  }

  getEmiratesFlowPreviewClicked(): boolean {
    return this.emiratesFlowPreviewClicked;
  }

  /** Lays a document over the screen; an empty text takes it away. */
  setOpenDocumentPreview(dataUrl: string): void {
    this.openDocumentPreview.set(dataUrl);
  }

  getDocumentsDetails(reference: string, type: string): Observable<DocumentRecord> {
    return this.stored(APIUrl.DocumentSubmission.GET_DOCUMENT_DATA, reference, type);
  }

  getPassportDetails(reference: string, type: string): Observable<DocumentRecord> {
    const { GET_PASSPORT_DATA, GET_PASSPORT_2_DATA } = APIUrl.DocumentSubmission;
    // Each passport has an address of its own, so no type is handed on. Anything but PASSPORT
    // reads the second one.
    return this.stored(type === DocumentTypeConstant.PASSPORT ? GET_PASSPORT_DATA : GET_PASSPORT_2_DATA, reference);
  }

  getAddressPorrfDetails(reference: string, type: string): Observable<DocumentRecord> {
    const { GET_ADDR_PROOF_DATA, GET_CA_DATA } = APIUrl.DocumentSubmission;
    return this.stored(type === DocumentTypeConstant.ADDRESS_PROOF ? GET_ADDR_PROOF_DATA : GET_CA_DATA, reference);
  }

  /** Any document. Some types have an address of their own. */
  getStored(reference: string, type: string): Observable<DocumentRecord> {
    const { PASSPORT, SECOND_PASSPORT, ADDRESS_PROOF, COMPANY_ADDRESS } = DocumentTypeConstant;
    // The methods called here and on the next line choose between two addresses only, so these
    // checks keep any other type away from them.
    if (type === PASSPORT || type === SECOND_PASSPORT) return this.getPassportDetails(reference, type);
    if (type === ADDRESS_PROOF || type === COMPANY_ADDRESS) return this.getAddressPorrfDetails(reference, type);
    return this.getDocumentsDetails(reference, type);
  }

  tradeLicenseUpload(form: FormData): Observable<UploadReply> {
    return this.network.call(APIUrl.DocumentSubmission.TRADE_LICENSE, 'POST', {}, form);
  }

  emiratesIdUpload(form: FormData): Observable<UploadReply> {
    return this.network.call(APIUrl.DocumentSubmission.EMIRATES_ID, 'POST', {}, form);
  }

  passportUpload(form: FormData): Observable<UploadReply> {
    return this.network.call(APIUrl.DocumentSubmission.PASSPORT, 'POST', {}, form);
  }

  uploadOtherDocuments(form: FormData): Observable<UploadReply> {
    return this.network.call(APIUrl.DocumentSubmission.UPOLOAD_OTHER_DOCS, 'POST', {}, form);
  }

  uploadOtherDocument(form: FormData): Observable<UploadReply> {
    return this.uploadOtherDocuments(form);
  }

  uploadVisaDocument(form: FormData): Observable<UploadReply> {
    return this.network.call(APIUrl.DocumentSubmission.VISA, 'POST', {}, form);
  }

  uploadDocuments(files: readonly (readonly File[])[], type: string, reference: string, issuer: string): Observable<UploadReply> {
    return this.network.uploadDocument(APIUrl.DocumentSubmission.UPLOAD_DOCUMENTS, files, type, reference, issuer);
  }

  uploadDocumentsMobile(content: string, type: string, reference: string, issuer: string): Observable<UploadReply> {
    return this.network.uploadDocumentMobile(APIUrl.DocumentSubmission.UPLOAD_DOCUMENTS, content, type, reference, issuer);
  }

  deleteDocument(reference: string, type: string): Observable<unknown> {
    return this.network.call(format(APIUrl.DocumentSubmission.DELETE_DOCUMENT, reference, type), 'DELETE');
  }

  updateConfirmation(reference: string, type: string, record: object): Observable<unknown> {
    // format fills in the reference, while the type has a named placeholder of its own. replace
    // returns a plain string, so the cast below restores the endpoint's types.
    const url = format(APIUrl.DocumentSubmission.CONFIRM_FLAG_UPDATE, reference).replace('{documentType}', type);
    return this.network.call(url as Endpoint<unknown, object>, 'PUT', {}, record);
  }

  updatePassportConfirmation(reference: string, type: string, record: object): Observable<unknown> {
    return this.updateConfirmation(reference, type, record);
  }

  updateDTC(reference: string, record: object): Observable<unknown> {
    return this.network.call(format(APIUrl.DocumentSubmission.DTC_API_CALL, reference), 'PUT', {}, record);
  }

  /** Tells the service that the applicant has reached the other documents. */
  sendUpdateStage(): Observable<unknown> {
    const updatestage = { currentStage: ScreenCode.OTHER_DOCS };
    return this.application.put(APIUrl.Common.UPDATESTAGE, { updatestage });
  }

  sendImageAndOcrDetailsToDBMobile(docdetails: object): Observable<unknown> {
    return this.application.put(APIUrl.DocumentSubmission.MOBILE_UPLOAD_DATA_AND_OCR, { docdetails });
  }

  updateNFCData(nfc: object): Observable<unknown> {
    return this.application.put(APIUrl.DocumentSubmission.UPLOAD_NFC, { nfc });
  }

  downloadDocument(inventoryNumber: string): Observable<DocumentRecord> {
    return this.network.call(format(APIUrl.DocumentSubmission.DOWNLOAD_DOCUMENT, inventoryNumber), 'GET');
  }

  loadNorBlockData(reference: string): Observable<RegistryRecord> {
    return this.network.call(format(APIUrl.DocumentSubmission.GET_NORBLOC_DATA, reference), 'GET');
  }

  /** The registry's record of the company: empty at first, filled when the reply is there. */
  getNorBlocData(reference: string): BehaviorSubject<RegistryRecord> {
    // Each call gets its own subject with a copy of the empty record, so subscribers have a value
    // at once. The subject neither completes nor fails: after an error it keeps the empty record.
    const record = new BehaviorSubject<RegistryRecord>({ ...emptyRegistryRecord });
    this.loadNorBlockData(reference).subscribe({
      next: (reply) => {
        record.next(reply);
        // The spinner is only hidden here, in both outcomes; showing it is up to the caller.
        this.spinner.hide();
      },
      error: (failure: Failure) => {
        // Other failures, such as a lost connection, give no message from here.
        if (registryRefused(failure)) this.messages.showMessage(Message.crmDialogMessage);
        this.spinner.hide();
      },
    });
    return record;
  }

  /** Sends the fields that the applicant corrected after a document was read. */
  sendOCRUpdatedDataforDB(parameters: object | string, type: string): Observable<unknown> {
    const url = APIUrl.DocumentSubmission.GET__UPDATED_OCR_DATA;
    // A scan must hand over ready query text, because an object would turn into '[object Object]'.
    // encodeURI keeps & and =, so 'name=Al Noor&no=5' becomes 'name=Al%20Noor&no=5'. The request
    // starts at once.
    if (this.fileUploadMethod() === UploadFileMethod.SCAN_METHOD) {
      return sentAtOnce(this.network.call(format(url, encodeURI(String(parameters))), 'GET'));
    }
    // A record with the name 'Al Noor' gives 'name=Al+Noor'. For identity documents that whole
    // text is encoded once more, to 'name%3DAl%2BNoor', so it stands in the address as one value
    // instead of separate parameters. Unlike a scan, this does not go through sentAtOnce.
    const text = this.utils.constructCSParam(parameters);
    return this.network.call(format(url, identityDocuments.includes(type) ? encodeURIComponent(text) : text), 'GET');
  }

  createCaseForUploadAttempts(request: { key1: string; key2: string }): Observable<unknown> {
    return this.network.call(format(APIUrl.TradeLicense.CREATE_CASE_CRM, this.utils.constructCSParam(request)), 'GET');
  }

  uploadDocumentForOCR(files: readonly (readonly File[])[]): Observable<OCRInfoModel> {
    const url = APIUrl.GetTextDetection.GET_TEXT_DETECTION_TL;
    // The OCRInfoModel is built ahead of sentAtOnce, so late subscribers share one instance
    // instead of mapping the reply again.
    const reading = this.network.uploadDocumentForOCR(url, files, this.application.getAppRefNumber());
    return sentAtOnce(reading.pipe(map((reply) => new OCRInfoModel(reply))));
  }

  /**
   * Nothing is encoded in this method: the parameters go to format as they come.
   */
  uploadDocumentForOCRTradeLic(parameters: string): Observable<LicenceReading> {
    return sentAtOnce(this.network.call(format(APIUrl.TradeLicense.TEMP_OCR, parameters), 'GET'));
  }

  getEntityType(): Observable<ListReply> {
    return sentAtOnce(this.network.call(APIUrl.AccountOpeningForm.GET_AC_ENTITY, 'GET'));
  }

  /** Browsers draw no TIFF, so the service makes a PNG of it. */
  convertTiffForPreview(file: File): Observable<File> {
    const form = new FormData();
    form.append('file', file, file.name);
    // The reply is bare base64 text, hence the data URL prefix added below. 'licence.TIFF' comes
    // back as 'licence.png'; a name without such an ending stays as it is.
    return this.network
      .text(APIUrl.DocumentSubmission.CONVERT_TIFF, form)
      .pipe(switchMap((content) => fileOf(`data:image/png;base64,${content}`, file.name.replace(/\.tiff?$/i, '.png'))));
  }

  private stored(template: Endpoint<DocumentRecord, undefined>, reference: string, type = ''): Observable<DocumentRecord> {
    // The placeholders match in upper or lower case. Functions supply the values because in a
    // plain replacement string patterns such as $& would be interpreted. For a template without
    // DOC_TYPE the type has no effect.
    const url = template.replace(/APPREFNO/gi, () => reference).replace(/DOC_TYPE/gi, () => type);
    return this.network.call(url as Endpoint<DocumentRecord, undefined>, 'GET').pipe(map(withoutGaps));
  }
}

/** One empty row hides neither the file nor what was read from it. */
const withoutGaps = (record: DocumentRecord): DocumentRecord =>
  record && { ...record, ocrResp: record.ocrResp?.filter(Boolean), documentdownload: record.documentdownload?.filter(Boolean) };

/** The request goes out at once, also without a subscriber. One who comes later still gets the reply. */
function sentAtOnce<Reply>(request: Observable<Reply>): Observable<Reply> {
  // Keeps the reply, or the failure, for those who subscribe later, and several subscribers cause
  // only one request. A caller who unsubscribes does not cancel it, and a failure that nobody
  // listens to stays silent.
  const reply = new ReplaySubject<Reply>(1);
  request.subscribe(reply);
  return reply;
}

/** The registry's own refusals carry a status code, some of them in a reply that is not marked as JSON. */
function registryRefused({ text, error }: Failure): boolean {
  const reply = (text ? parsed(text) : error) as { Response?: { StatusCode?: string } } | null | undefined;
  // Without a Response part, as after a network failure, this is no refusal. A Response with any
  // code but '0000', or with no code at all, counts as one.
  return !!reply?.Response && reply.Response.StatusCode !== '0000';
}

/**
 * Gives null for text that is not JSON, such as an HTML error page, which registryRefused then
 * takes as no refusal.
 */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

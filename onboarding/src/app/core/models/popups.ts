/*
 * Builds popups as plain records of text keys, an image and buttons. `button` fills in defaults,
 * `popup` and `verification` derive the text keys from a name, and `message` adds a prefix and,
 * where no button is given, OK. The constants are evaluated from top to bottom when the module
 * loads, so pictures and buttons have to stand before the records that use them. What follows a
 * press is only described here, by a route or a flow; carrying it out is left to the code that
 * shows the popup.
 */
import { environment } from '../environment';
import { ScreenId, type ScreenKey } from './screen-id';

/** What a popup's button sets going when it neither closes the popup nor opens a screen: a one-time code, and what follows it. */
export type CodeFlow =
  | 'eligibility' // a new application: e-mail code, then the eligibility questions
  | 'resume' // phone code, then the open step, or first the e-mail code too
  | 'resumeEmail'
  | 'customerNumber' // terms accepted: e-mail code, then the customer number
  | 'register' // online banking: e-mail code, then its form
  | 'existingCustomer' // phone code, then the e-mail code
  | 'existingCustomerEmail'
  | 'keyFacts'; // phone code, then the checklist

export interface PopupButton {
  /** A text key. */
  text: string;
  /**
   * `button` sets "primary" unless told otherwise; of the shared buttons only Cancel is
   * "secondary".
   */
  class: 'primary' | 'secondary';
  /**
   * The default "button" keeps a press from submitting a form around it, which "submit" would do.
   */
  type: 'button' | 'submit';
  /** The screen that the button opens. */
  route?: string;
  /**
   * A shared button has a route or a flow, not both. OK, Cancel and Delete have neither.
   */
  flow?: CodeFlow;
  /**
   * No shared button carries a handler. Set on one of them, it would turn up in every popup that
   * holds the same object, so it belongs on a copy.
   */
  press?: () => void;
}

export interface PopupRecord {
  /** Text keys. */
  title: string;
  message: string;
  /**
   * In the order given, with Cancel last where there is one. The list may be empty, as in
   * `OTPverification`.
   */
  button: readonly PopupButton[];
  /**
   * The finished path from `PopupMessageImage`, not the key that `popup` takes.
   */
  image: string;
}

/**
 * The two parts are joined as they are, so a slash between them has to come from `imagePath`. The
 * path is read while the module loads; a later change to it does not reach these pictures.
 */
const picture = (file: string) => environment.imagePath + file;
/**
 * The keys are what `popup` and `message` accept as an image, so a misspelt one does not compile.
 * `oops` and `otpLimitExceed` show the same file but can be changed apart.
 */
export const PopupMessageImage = {
  confirmation: picture('confirmationsent.svg'),
  verifyConfirmation: picture('successfullyverified.svg'),
  oops: picture('otp-limit-exceed.jpg'),
  sessionExpired: picture('session-expired.svg'),
  otpLimitExceed: picture('otp-limit-exceed.jpg'),
  biometrics: picture('Fingerprint.svg'),
  scanningNFC: picture('activate-nfc.svg'),
} as const;

/**
 * `more` is spread last and so wins over the defaults: `button('CANCEL', { class: 'secondary' })`
 * gives the text "MessageButton.CANCEL", the class "secondary" and still the type "button".
 */
const button = (name: string, more: Partial<PopupButton> = {}): PopupButton => ({
  text: `MessageButton.${name}`,
  class: 'primary',
  type: 'button',
  ...more,
});
/**
 * Several buttons share the text CONTINUE and differ only in where they lead, so the text does not
 * tell which one was pressed. The objects are shared between popups, and `as const` does not
 * freeze them: a change to one at run time shows wherever it is used.
 */
export const ButtonsType = {
  OK: button('OK'),
  Cancel: button('CANCEL', { class: 'secondary' }),
  Delete: button('DELETE'),
  VerifyConfirmationContinue: button('CONTINUE'),
  SessionTimeoutOK: button('OK', { route: ScreenId.LANDING_PAGE }),
  StartNew: button('START_NEW', { route: ScreenId.BASIC_DETAILS }),
  Resume: button('RESUME', { route: ScreenId.RESUME_BACK }),
  ToTradeDetails: button('CONTINUE', { route: ScreenId.TRADE_FORM }),
  ToPhoto: button('CONTINUE', { route: ScreenId.PHOTO }),
  ToDocuments: button('CONTINUE', { route: ScreenId.OTHER_DOCS }),
  ToOnlineBanking: button('CONTINUE', { route: ScreenId.QOVA_DIR_FORM }),
  ToAccountNumber: button('CONTINUE', { route: ScreenId.ACCOUNT_NUMBER }),
  ToMissingDocuments: button('GIVE_DOCUMENTS', { route: ScreenId.OTHER_DOCS }),
  KeyFactsCode: button('SEND_CODE', { flow: 'keyFacts' }),
  TermsCode: button('SEND_CODE', { flow: 'customerNumber' }),
  ResumeEmailCode: button('SEND_CODE', { flow: 'resumeEmail' }),
  ExistingCustomerEmailCode: button('SEND_CODE', { flow: 'existingCustomerEmail' }),
} as const satisfies Record<string, PopupButton>;

/**
 * The name is the whole prefix of the text keys: "sessionTimeout" gives "sessionTimeout.TITLE" and
 * "sessionTimeout.MESSAGE". Without buttons the list stays empty; unlike `message`, it adds no OK.
 */
const popup = (name: string, image: keyof typeof PopupMessageImage, ...button: PopupButton[]): PopupRecord => ({
  title: `${name}.TITLE`,
  message: `${name}.MESSAGE`,
  button,
  image: PopupMessageImage[image],
});
/**
 * `message('offline', 'oops')` has the title "PopupMessage.offline.TITLE" and the single button
 * OK. Whoever passes buttons replaces OK, so a popup that should only offer Cancel beside its
 * action names both.
 */
const message = (name: string, image: keyof typeof PopupMessageImage, ...button: PopupButton[]) =>
  popup(`PopupMessage.${name}`, image, ...(button.length ? button : [ButtonsType.OK]));

const { Cancel } = ButtonsType;
/**
 * The text keys come from the string argument, not from the property's name. Both have to be
 * changed when a popup is renamed, and the entries in each language's texts with them.
 */
export const Message = {
  accountReady: message('accountReady', 'confirmation', ButtonsType.ToAccountNumber),
  apiCallIssue: message('apiCallIssue', 'oops'),
  bioinitialStageMessage: message('bioinitialStageMessage', 'biometrics', ButtonsType.StartNew, Cancel),
  unsignedAnswers: message('unsignedAnswers', 'oops'),
  ContinuOTPKeyfacts: message('ContinuOTPKeyfacts', 'confirmation', ButtonsType.KeyFactsCode, Cancel),
  crmDialogMessage: message('crmDialogMessage', 'oops'),
  deleteDocument: message('deleteDocument', 'oops', ButtonsType.Delete, Cancel),
  detConfirmAck: message('detConfirmAck', 'confirmation', ButtonsType.ToDocuments),
  detConfirmAckMobileTL: message('detConfirmAckMobileTL', 'confirmation', ButtonsType.ToTradeDetails),
  detConfirmAckTL: message('detConfirmAckTL', 'confirmation', ButtonsType.ToTradeDetails),
  detSTck: message('detSTck', 'confirmation', ButtonsType.ToPhoto),
  DTCotpEmailNTBToQOVADirect: message('DTCotpEmailNTBToQOVADirect', 'confirmation', ButtonsType.ToOnlineBanking),
  fileUploadBlockEventMessage: message('fileUploadBlockEventMessage', 'oops'),
  fileValidationErrorFileType: message('fileValidationErrorFileType', 'oops'),
  onOkayNavigatetoPhoto: message('onOkayNavigatetoPhoto', 'confirmation', ButtonsType.ToPhoto),
  otpConfirmMessageSentSucessMessageETB: message(
    'otpConfirmMessageSentSucessMessageETB',
    'confirmation',
    ButtonsType.ExistingCustomerEmailCode,
    Cancel,
  ),
  otpConfirmMessageSentSucessMessagePhnDTC: message(
    'otpConfirmMessageSentSucessMessagePhnDTC',
    'confirmation',
    ButtonsType.TermsCode,
    Cancel,
  ),
  otpConfirmMessageSentSucessMessageResumeBack: message(
    'otpConfirmMessageSentSucessMessageResumeBack',
    'confirmation',
    ButtonsType.ResumeEmailCode,
    Cancel,
  ),
  OTPLimitExceed: message('OTPLimitExceed', 'otpLimitExceed'),
  removeEntry: message('removeEntry', 'oops', ButtonsType.Delete, Cancel),
  resumebackSuccessJourneyMessage: message('resumebackSuccessJourneyMessage', 'confirmation'),
  signatureConfirmAck: message('signatureConfirmAck', 'confirmation'),
} as const satisfies Record<string, PopupRecord>;

/** What `showWarning` says of a failed request, by what the applicant can do about it. */
export const Warning = {
  offline: message('offline', 'oops'),
  noAnswer: message('noAnswer', 'oops'),
  signedOut: message('signedOut', 'sessionExpired', ButtonsType.Resume),
  refused: message('refused', 'oops'),
  tooLarge: message('tooLarge', 'oops'),
  documentsMissing: message('documentsMissing', 'oops', ButtonsType.ToMissingDocuments, Cancel),
} as const satisfies Record<string, PopupRecord>;

/** Leads to what the bank still has to know before it opens the account. */
export const formMissing = (screen: ScreenKey): PopupRecord =>
  message('formMissing', 'oops', button('CONTINUE', { route: ScreenId[screen] }), Cancel);
/** Leads to a form that was corrected, but not sent again. */
export const formChanged = (screen: ScreenKey): PopupRecord =>
  message('formChanged', 'oops', button('CONTINUE', { route: ScreenId[screen] }), Cancel);

/**
 * These texts end in VERIFY_TITLE and VERIFY_DESCRIPTION, so `popup` cannot build them. Without a
 * button the record offers nothing to press, and whoever shows it has to take it away again.
 */
const verification = (name: string, ...button: PopupButton[]): PopupRecord => ({
  title: `${name}.VERIFY_TITLE`,
  message: `${name}.VERIFY_DESCRIPTION`,
  button,
  image: PopupMessageImage.verifyConfirmation,
});
/**
 * `OTPverification` and `OTPverificationKfs` have equal contents but are two objects: a comparison
 * by identity tells them apart, one by content does not. `SessionTimeout` goes through `popup`, so
 * its keys lack the prefix "PopupMessage.".
 */
export const verifyConfirmation = {
  verification: verification('VerificationMessage', ButtonsType.VerifyConfirmationContinue),
  OTPverification: verification('OtpVerficationMobile'),
  SessionTimeout: popup('sessionTimeout', 'sessionExpired', ButtonsType.SessionTimeoutOK),
  Emailverification: verification('EmailVerficationMobile'),
  OTPverificationKfs: verification('OtpVerficationMobile'),
} as const satisfies Record<string, PopupRecord>;

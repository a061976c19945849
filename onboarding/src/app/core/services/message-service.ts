import { Injectable, signal } from '@angular/core';
import { formMissing, Message, type PopupRecord, type ScreenKey, Warning } from '../models';
import { type Failure, isRefusal } from './network-service';

/** The popups that lie over every screen; the root shows what stands here. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  readonly message = signal<PopupRecord | false>(false);
  readonly verification = signal<PopupRecord | false>(false);
  /** The application's open stage, as the header last read it. */
  completeStageCount: string | number = 0;

  showMessage(record: PopupRecord | false): void {
    this.message.set(record);
  }

  showVerifyConfirmation(record: PopupRecord | false): void {
    this.verification.set(record);
  }

  showWarning(failure: unknown): void {
    this.showMessage(warningFor((failure as Partial<Failure> | null) ?? {}));
  }

  /** For files of the app that come when they are needed. One that did not arrive can be asked for as often as it takes. */
  offerAgain(press: () => void): void {
    this.showMessage({ ...warningFor({ status: 0 }), button: [{ text: 'Fields.LOAD_AGAIN', class: 'primary', type: 'button', press }] });
  }
}

function warningFor({ status, error }: Partial<Failure>): PopupRecord {
  if (status === 0) return navigator.onLine ? Warning.noAnswer : Warning.offline;
  if (status === 401) return Warning.signedOut;
  if (status === 413) return Warning.tooLarge;
  const reason = error as { missingDocuments?: unknown; missingForm?: ScreenKey; Response?: unknown } | null | undefined;
  if (status === 409 && reason?.missingDocuments) return Warning.documentsMissing;
  if (status === 409 && reason?.missingForm) return formMissing(reason.missingForm);
  if (status === 403 && reason?.Response) return Message.crmDialogMessage; // the bank's staff decide
  return isRefusal({ status }) ? Warning.refused : Message.apiCallIssue;
}

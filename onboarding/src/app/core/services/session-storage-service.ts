/*
 * Hands every call straight to the browser's sessionStorage and keeps no copy, so a change made
 * there directly is seen at once. The closed list of keys lets the compiler refuse a misspelt one.
 */
import { Injectable } from '@angular/core';

/** Every key that the app keeps for the life of the tab. */
type SessionKey =
  | 'app_ref_num'
  | 'about_you_form_data'
  | 'about-you-answers'
  | 'auth-token'
  | 'draft-key'
  | 'had-application'
  | 'currentContext'
  | 'currentPage'
  | 'device_id'
  | 'device_model'
  | 'os'
  | 'docData'
  | 'key-facts-statement'
  | 'questionKeysObjflexRadioDefault'
  | 'selectedTradeLicense'
  | 'otp_flag'
  | 'resume-back'
  | 'resume-back-flow'
  | 'resume-back-email'
  | 'welcome-screen'
  | 'landing-page'
  | 'last-save'
  | 'trade-preview';

@Injectable({ providedIn: 'root' })
export class SessionStorageService {
  /**
   * Gives null for a key that is not set.
   */
  getItem(key: SessionKey): string | null {
    return sessionStorage.getItem(key);
  }

  setItem(key: SessionKey, text: string): void {
    sessionStorage.setItem(key, text);
  }

  removeItem(key: SessionKey): void {
    sessionStorage.removeItem(key);
  }
}

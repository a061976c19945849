import { Injectable } from '@angular/core';
import { PopupChannel } from './popup-channel';

/** Asks the applicant to switch on the phone's chip reading while an identity card is captured. */
@Injectable({ providedIn: 'root' })
export class EnableNfeService extends PopupChannel<object> {}

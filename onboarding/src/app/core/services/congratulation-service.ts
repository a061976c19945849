/*
 * Provides one app-wide popup channel for PopupRecord messages, with all behaviour inherited.
 */
import { Injectable } from '@angular/core';
import type { PopupRecord } from '../models';
import { PopupChannel } from './popup-channel';

@Injectable({ providedIn: 'root' })
export class CongratulationService extends PopupChannel<PopupRecord> {}

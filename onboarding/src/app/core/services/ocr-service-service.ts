/*
 * Takes the first file it is given and either posts it for reading, once somebody subscribes, or
 * turns it into a data URL without a request.
 */
import { inject, Injectable } from '@angular/core';
import { from, type Observable } from 'rxjs';
import { OCR } from './api-url';
import { dataUrlOf } from './files';
import { NetworkService } from './network-service';

/** Has the service read the text of a picture or document. */
@Injectable({ providedIn: 'root' })
export class OcrServiceService {
  private readonly network = inject(NetworkService);

  getProcessOCR(files: File | readonly File[]): Observable<Record<string, string>> {
    const file = first(files);
    const form = new FormData();
    form.append('file', file, file.name);
    // "scan.final.pdf" gives "pdf"; a name without a dot is sent whole.
    form.append('fileExtention', file.name.split('.').at(-1) ?? '');
    return this.network.call(OCR.CONTEXT, 'POST', {}, form);
  }

  /**
   * Reading starts with the call, before anybody subscribes.
   */
  fileTobase64(files: File | readonly File[]): Observable<string> {
    return from(dataUrlOf(first(files)));
  }
}

/**
 * An array must hold at least one file.
 */
const first = (files: File | readonly File[]): File => (files instanceof File ? files : files[0]);

import { Injectable } from '@angular/core';
import { defer, EMPTY, from, type Observable, switchMap } from 'rxjs';
import { DocumentReader } from './device-plugins';
import { fileOf } from './files';

@Injectable({ providedIn: 'root' })
export class ScannerService {
  /** Has the phone take a picture of a document; delivers nothing when the applicant cancels. */
  scanDoc(type = ''): Observable<File> {
    return defer(() => DocumentReader.read({ type })).pipe(
      switchMap(({ picture }) => (picture ? from(fileOf(picture, `${type || 'scan'}.${extensionOf(picture)}`)) : EMPTY)),
    );
  }
}

const extensionOf = (dataUrl: string) => /^data:\w+\/(\w+)/.exec(dataUrl)?.[1] ?? 'jpeg';

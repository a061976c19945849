/*
 * Checks which files `Picking` takes when two overlap, when the type does not fit and when the
 * size is above the limit.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { Picking } from './picking';

beforeEach(() => TestBed.configureTestingModule({ providers: [provideHttpClient(), provideTranslateService()] }));

test('a file that takes long never replaces one that was picked after it', async () => {
  // Holds the conversion open until the test lets it finish.
  const conversion = new Subject<File>();
  vi.spyOn(TestBed.inject(DocumentSubmissionService), 'convertTiffForPreview').mockReturnValue(conversion);
  const picking = TestBed.inject(Picking);
  const newer = new File(['x'], 'newer.txt', { type: 'text/plain' });

  // Not awaited, because it must still be converting when the newer file comes.
  const slow = picking.pick('PP', [new File(['x'], 'slow.tiff', { type: 'image/tiff' })]);
  expect(await picking.pick('PP', [newer])).toBe(true);
  conversion.next(new File(['x'], 'slow.txt', { type: 'text/plain' }));
  conversion.complete();
  expect(await slow).toBe(false);
  expect(picking.waiting('PP')).toEqual([newer]);
  // Plain text is an accepted type, so it is `prepare` that refuses it here.
  expect(await picking.pick('SIGNATURE', [newer]), 'a signature is a picture').toBe(false);
});

test('a scan above the limit on show is taken as it is', async () => {
  const picking = TestBed.inject(Picking);
  const scan = new File([new Uint8Array(2)], 'scan.txt', { type: 'text/plain' });
  // The limit is in megabytes: 1 / 1024 / 1024 comes to 1 byte, and the scan has 2. Only PNG and
  // JPEG pictures are shrunk.
  expect(await picking.pick('MOAAOA', [scan], 1 / 1024 / 1024)).toBe(true);
  expect(picking.waiting('MOAAOA')).toEqual([scan]);
});

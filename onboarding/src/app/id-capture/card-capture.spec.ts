/*
 * Tests which card data survives a scan, with the real CardCapture and DocumentSubmissionService
 * and a reader that answers at once with a fixed reading. Data is put into the documents service,
 * a side is scanned, and the same service is then asked what it holds.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { type CardReading, DocumentTypeConstant } from '../core/models';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { RegulaOcrService } from '../core/services/regula-ocr-service';
import { CardCapture } from './card-capture';

const { EMIRATES_ID, EMIRATES_ID_BACK } = DocumentTypeConstant;

function started(reading: CardReading) {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideTranslateService(), { provide: RegulaOcrService, useValue: { getOcr: () => of(reading) } }],
  });
  return { capture: TestBed.inject(CardCapture), documents: TestBed.inject(DocumentSubmissionService) };
}

// With the front on hand, scanning the back counts as the second side and keeps 784. Scanning the
// front again counts as a new card, so the earlier data is cleared first.
test.each([
  ['the second side of a card keeps what was read of the first', EMIRATES_ID_BACK, '784'],
  ['another card doesn’t get the number of the one before', EMIRATES_ID, undefined],
] as const)('%s', async (_, side, number) => {
  // The empty number matters: scan() has to skip it instead of overwriting 784 with it.
  const { capture, documents } = started({ identityCardNumber: '' });
  documents.emirateData = { identityCardNumber: '784' };
  documents.addDocument({ documentType: EMIRATES_ID, documentTitle: EMIRATES_ID, document: [new File([], 'front.png')] });
  await capture.scan(side);
  expect(documents.getEmirateData()?.identityCardNumber).toBe(number);
});

test('a card that is read only after the applicant has left gives its number to no other one', async () => {
  const { capture, documents } = started({ identityCardNumber: '784' });
  // The stub is destroyed from the start, but scan() looks at it only after the reader has
  // answered, so it returns before the number is stored.
  await capture.scan(EMIRATES_ID, { destroyed: true, onDestroy: () => () => undefined });
  expect(documents.getEmirateData()).toBeUndefined();
});

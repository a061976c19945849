import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { DocumentTypeConstant } from '../core/models';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { RegulaOcrService } from '../core/services/regula-ocr-service';
import { CardCapture } from './card-capture';

const { EMIRATES_ID, EMIRATES_ID_BACK } = DocumentTypeConstant;

test.each([
  ['the second side of a card keeps what was read of the first', EMIRATES_ID_BACK, '784'],
  ['another card doesn’t get the number of the one before', EMIRATES_ID, undefined],
] as const)('%s', async (_, side, number) => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideTranslateService(), { provide: RegulaOcrService, useValue: { getOcr: () => of({}) } }],
  });
  const documents = TestBed.inject(DocumentSubmissionService);
  documents.emirateData = { identityCardNumber: '784' };
  documents.addDocument({ documentType: EMIRATES_ID, documentTitle: EMIRATES_ID, document: [new File([], 'front.png')] });
  await TestBed.inject(CardCapture).scan(side);
  expect(documents.getEmirateData()?.identityCardNumber).toBe(number);
});

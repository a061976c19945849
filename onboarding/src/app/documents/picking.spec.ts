import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { MessageService } from '../core/services/message-service';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { Picking } from './picking';

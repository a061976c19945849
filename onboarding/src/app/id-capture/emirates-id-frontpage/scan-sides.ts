/*
 * Two thin route components that show the same scan prompt, each with a fixed side, since the
 * prompt requires its side as an input.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ScanPromptComponent } from './scan-prompt.component';

@Component({
  selector: 'onb-scan-front-side',
  imports: [ScanPromptComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-scan-prompt side="front" />',
})
export class ScanFrontSideComponent {}

@Component({
  selector: 'onb-scan-back-side',
  imports: [ScanPromptComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-scan-prompt side="back" />',
})
export class ScanBackSideComponent {}

/*
 * Puts one common wrapper around the pages routed below it, without state or logic of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';

@Component({
  selector: 'app-supporting',
  imports: [RouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<div class="document-submission-component"><router-outlet /></div>',
})
export class SupportingComponent {}

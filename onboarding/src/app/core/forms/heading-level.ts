import { InjectionToken } from '@angular/core';

/** The level of the headings inside a form: 2 below the screen's title; a tab has a title of its own above them. */
export const headingLevel = new InjectionToken<2 | 3>('headingLevel', { factory: () => 2 });

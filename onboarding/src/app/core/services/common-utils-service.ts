import { inject, Injectable } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { Router } from '@angular/router';
import { showDate } from '../forms/show-date';
import type { OptionRow } from '../models';

@Injectable({ providedIn: 'root' })
export class CommonUtilsService {
  private readonly router = inject(Router);

  /** Opens a screen by its `ScreenId` value, with or without a leading "/". */
  navigateToPage(path: string): void {
    void this.router.navigateByUrl(`/${path.replace(/^\//, '')}`);
  }

  /** A request record, or one value, as the text that fills "{0}" of an address. */
  constructCSParam(value: object | string | number): string {
    if (typeof value !== 'object') return encodeURIComponent(value);
    return new URLSearchParams(Object.entries(value).filter(([, part]) => part != null && typeof part !== 'function')).toString();
  }

  /** The date as the fields show it, "05 Mar 2024". */
  formateDate(date: Date): string {
    return showDate(date);
  }

  /** Puts a saved code into a list field: a code that its list has lost gives the default. */
  resetInvalidDropdownValue(
    saved: string | number | null | undefined,
    control: AbstractControl,
    rows: readonly Partial<OptionRow>[] | null | undefined,
    lock = false,
    fallback = '',
  ): void {
    if (saved == null || saved === '' || !rows) return;
    const known = rows.some(({ VALUE }) => VALUE === String(saved));
    control.setValue(known ? saved : fallback);
    if (!known) control.enable();
    else if (lock) control.disable();
  }
}

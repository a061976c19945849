import { Pipe, type PipeTransform } from '@angular/core';
import type { Option } from './options';

/** A second nationality is another than the first: the countries without the one already chosen. */
@Pipe({ name: 'alternateNationalityFilter' })
export class AlternateNationalityFilter implements PipeTransform {
  transform(countries: readonly Option[], chosen: unknown): readonly Option[] {
    return chosen ? countries.filter(({ value }) => value !== chosen) : countries;
  }
}

import { Pipe, type PipeTransform } from '@angular/core';

/** A second nationality is another than the first: the countries without the one already chosen. */
@Pipe({ name: 'alternateNationalityFilter' })
export class AlternateNationalityFilter implements PipeTransform {
  transform<Country extends { countryCode: string }, List extends readonly Country[] | null | undefined>(countries: List, chosen?: string) {
    return chosen && countries ? countries.filter(({ countryCode }) => countryCode !== chosen) : countries;
  }
}

import type { Person } from './companies';

const cities: Record<string, [city: string, province: string, country: string, code: string]> = {
  CEDAR: ['Hamburg', 'Hamburg', 'DE', '20457'],
  HARBOUR: ['Liverpool', 'Merseyside', 'GB', 'L3 1HU'],
};

/** How the bank reaches a user, by the names of the form for it. */
export function contactOf({ id, gcif }: Person): Record<string, string> {
  const [CITY, PROVINCE, COUNTRY, ZIPCODE] = cities[gcif];
  return {
    CUST_REF: `${gcif}-${id}`,
    ADDR1: 'Quay 12',
    ADDR2: '',
    RESAREA: 'Harbour',
    CITY,
    PROVINCE,
    COUNTRY,
    ZIPCODE,
    EMAILID: `${id.toLowerCase()}@${gcif.toLowerCase()}.example`,
    MOBILE: '+49 151 5550100',
    OFFPH: '+49 40 5550100',
    RESPH: '',
    FAX: '',
  };
}

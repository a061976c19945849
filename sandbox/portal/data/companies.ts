import { words, type Language, type Words } from '../words';

export type Right = 'make' | 'approve';

export interface Person {
  id: string;
  gcif: string;
  name: Words;
  rights: readonly Right[];
  language: Language;
}

export const companies: Record<string, Words> = {
  CEDAR: words('Cedar Trading', 'الأرز للتجارة'),
  HARBOUR: words('Harbour Foods', 'الميناء للأغذية'),
};

/** The companies' addresses, which payments abroad give with the payer's name. */
export const addresses: Record<string, string> = {
  CEDAR: '4 Hafenstrasse\n20457 Hamburg, Germany',
  HARBOUR: '11 Quay Road\nHull HU1 2AB, United Kingdom',
};

/** Each company has a maker and two approvers; one of them may also make, but not approve what they made. */
export const people: readonly Person[] = [
  { id: 'AMIRA', gcif: 'CEDAR', name: words('Amira Haddad', 'أميرة حداد'), rights: ['make'], language: 'en_US' },
  { id: 'KARIM', gcif: 'CEDAR', name: words('Karim Nasser', 'كريم ناصر'), rights: ['approve'], language: 'en_US' },
  { id: 'LAYLA', gcif: 'CEDAR', name: words('Layla Mansour', 'ليلى منصور'), rights: ['make', 'approve'], language: 'ar_SA' },
  { id: 'BEN', gcif: 'HARBOUR', name: words('Ben Carter', 'بن كارتر'), rights: ['make'], language: 'en_US' },
  { id: 'DANA', gcif: 'HARBOUR', name: words('Dana Weiss', 'دانا فايس'), rights: ['approve'], language: 'en_US' },
  { id: 'SAMI', gcif: 'HARBOUR', name: words('Sami Rahal', 'سامي رحال'), rights: ['make', 'approve'], language: 'en_US' },
];

export const questions = [
  { rawKey: 'SCHOOL', rawValue: words('What was the name of your first school?', 'ما اسم مدرستك الأولى؟') },
  { rawKey: 'CITY', rawValue: words('In which city were you born?', 'في أي مدينة ولدت؟') },
  { rawKey: 'PET', rawValue: words('What was your first pet called?', 'ما اسم أول حيوان أليف لديك؟') },
];

/** The same for everyone, and for every question: the sandbox guards nothing. */
export const demoSecrets = { password: 'Demo-1234', answer: 'cedar', oneTimePassword: '123456' };

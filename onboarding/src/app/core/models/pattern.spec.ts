import { pattern } from './pattern';

it.each(['Zoë D’Arcy', "Sean O'Brien", '’t Hooft', '‘Abd al-Rahman', 'محمد بن راشد', 'Suharto', 'Jean-Luc St. John'])(
  '%s is a name',
  (name) => {
    expect([pattern.formNameRegex.test(name), pattern.nameRegex.test(name)]).toEqual([true, true]);
  },
);

/*
 * Follows the dotted text keys of the constant popups and buttons through the English and the
 * Arabic texts. The keys that lead to no string are collected, so a failure lists them by name.
 */
import ar from '../../../../i18n/core.ar.json';
import en from '../../../../i18n/core.en.json';
import { ButtonsType, Message, verifyConfirmation, Warning } from './popups';

test.each(Object.entries({ en, ar }))('every popup has its texts in %s', (_, texts) => {
  const popups = Object.values({ ...Message, ...Warning, ...verifyConfirmation });
  const keys = [...popups.flatMap(({ title, message }) => [title, message]), ...Object.values(ButtonsType).map(({ text }) => text)];
  const text = (key: string) =>
    key.split('.').reduce<unknown>((part, name) => (part as Record<string, unknown> | undefined)?.[name], texts);
  expect(keys.filter((key) => typeof text(key) !== 'string')).toEqual([]);
});

/*
 * Holds the guide to the source: each quoted snippet must stand, letter for letter, in the file
 * named before it.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const guide = readFileSync('docs/adding-a-form.md', 'utf8');
const examples = [...guide.matchAll(/`([\w/.-]+\.ts)`(?:(?!```)[^])*?```ts\n([^]*?)```/g)].map(([, file, code]) => [file, code] as const);

test.each(examples)('the guide shows %s as it is', (file, code) => expect(readFileSync(file, 'utf8')).toContain(code));

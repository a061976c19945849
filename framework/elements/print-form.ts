import type { FormManager } from '../forms/manager';

/** Few users print, so the code for it loads when they do. */
export async function printForm(fm: FormManager, title = fm.formTitle): Promise<void> {
  const [{ print }, { printedForm }] = await Promise.all([import('./widgets/run-tool'), import('./fields/print-form')]);
  await print(title, printedForm(fm.getFormView()));
}

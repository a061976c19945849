import { expect, type Locator, type Page } from '@playwright/test';

/** On a phone: opens a row's menu and chooses from it. */
export async function choose(page: Page, row: string, item: string): Promise<void> {
  await page.locator(`.vq-menu[aria-label$="${row}"]`).first().tap();
  await page.getByRole('dialog').getByText(item, { exact: true }).tap();
}

/** For three seconds after a press, the form's buttons ignore others. What the press opens may also cover them. */
export const press = (from: Locator, name: string | RegExp, done: () => Promise<void>): Promise<void> =>
  expect(async () => {
    await from
      .getByRole('button', { name, exact: true })
      .tap({ timeout: 1000 })
      .catch(() => {});
    await done();
  }).toPass();
export const seen = (what: Locator) => () => expect(what).toBeVisible({ timeout: 1500 });

/** A widget in the portal for computers. */
export const widget = (page: Page, name: string): Locator => page.locator('.column').getByRole('region', { name });

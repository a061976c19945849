/*
 * Measures the portal on a phone: script sizes, the home page, opening forms and a long list. The
 * script of the login page and of onboarding is counted in fresh pages without a login; the rest
 * shares one logged-in page, which `measureHome` slows down after counting its script. Times are
 * taken inside the page where possible, to leave out the test driver's own delays.
 */
import type { Browser, Page } from '@playwright/test';
import { logIn, openWorkspace } from '../../tests/portal-login';
import { countScript, emptyCache, memory, middle, newPage, report, slowDown, timeHome, watchPauses } from './tools';

async function measureScript(browser: Browser, baseURL: string): Promise<void> {
  const page = await newPage(browser, baseURL);
  const login = countScript(page);
  await page.goto('/login.html', { waitUntil: 'networkidle' });
  report('Script of the login page', await login(), 40, 'kB');

  const onboarding = await newPage(browser, baseURL);
  const first = countScript(onboarding);
  await onboarding.goto('/onboarding/', { waitUntil: 'networkidle' });
  report("Script of onboarding's first screen", await first(), 150, 'kB');
}

const firstRow = '.vq-row';

async function measureHome(page: Page): Promise<void> {
  await emptyCache(page);
  const script = countScript(page);
  await page.reload();
  await page.locator(firstRow).first().waitFor();
  report('Script of the home page up to its first list', await script(), 130, 'kB');

  await slowDown(page);
  report('Home page, from opening to the first rows', await timeHome(page, firstRow), 400, 'ms');
}

/** From the tap on a menu's item to the drawn form, as the page itself sees it. */
async function openForm(page: Page): Promise<number> {
  await page.getByRole('row').getByRole('button').last().tap();
  const item = page.getByRole('menuitem', { name: 'Submit at once' });
  await item.waitFor();
  // Not awaited here: the promise settles only after the tap below, so waiting for it now would
  // hang.
  const opened = page.evaluate(
    () =>
      new Promise<number>((done) => {
        // Capturing on the window runs this before the handlers of the elements inside, so the
        // clock starts ahead of the page's own work. `once` keeps listeners from piling up over
        // the repeated openings.
        addEventListener(
          'pointerup',
          () => {
            const start = performance.now();
            const looking = setInterval(() => {
              if (!document.querySelector('.form-part input')) return;
              clearInterval(looking);
              done(performance.now() - start);
            }, 4);
          },
          { capture: true, once: true },
        );
      }),
  );
  await item.tap();
  return opened;
}

/**
 * Waits until the form is really gone. An input left in the page would make the next `openForm`
 * stop its clock at once.
 */
async function closeForm(page: Page): Promise<void> {
  await page.locator('.form-page .panel-back').tap();
  await page.locator('.form-page').waitFor({ state: 'detached' });
}

async function measureForms(page: Page): Promise<void> {
  await openWorkspace(page, 'Form gallery');
  // An untimed first opening, so the reported one doesn't include what is loaded or set up only
  // once.
  await openForm(page);
  await closeForm(page);
  report("Opening a form from a row's menu, second time", await openForm(page), 200, 'ms');
  await closeForm(page);

  let early = 0;
  for (let times = 1; times <= 50; times++) {
    await openForm(page);
    await closeForm(page);
    // The baseline comes after five openings; the remaining 45 may add 1,500 kB to it.
    if (times === 5) early = await memory(page);
  }
  // Compiled code and caches settle on the way; a leaked form would weigh far more.
  report('Memory after 50 openings of a form', (await memory(page)) * 1000, early * 1000 + 1500, 'kB');
}

async function measureList(page: Page): Promise<void> {
  await openWorkspace(page, 'Lists');
  await page.getByRole('tab', { name: 'Statement' }).tap();
  const rows = page.locator('.vq-row');
  const more = page.getByRole('button', { name: 'Show more' });
  // Looking a button up by its role takes longer than the page itself does, and more with every row.
  const button = await more.elementHandle();
  const longest = await watchPauses(page);
  const times: number[] = [];
  // Loads page after page until the button disappears with the last one.
  while (await button.isVisible()) {
    times.push(
      await button.evaluate(
        (more) =>
          new Promise<number>((done) => {
            const start = performance.now();
            // Told by the browser: to count thousands of rows would take a good part of what is measured.
            const drawn = new MutationObserver(() => {
              // The first change inside the table ends the measurement, and later ones are
              // ignored.
              drawn.disconnect();
              done(performance.now() - start);
            });
            drawn.observe(document.querySelector('.vq-row')!.closest('[role=table]')!, { childList: true, subtree: true });
            // The click must follow `observe`, since an observer doesn't report changes made
            // before it.
            (more as HTMLElement).click();
          }),
      ),
    );
  }
  report(`Longest pause while ${await rows.count()} rows come in`, await longest(), 100, 'ms');
  // Shows whether adding rows gets slower as the list grows. If the first ten pages have a middle
  // value of 20 ms, the last ten may have 30 ms.
  report('The last pages of them, against the first', middle(times.slice(-10)), middle(times.slice(0, 10)) * 1.5, 'ms');
}

/**
 * The forms and the list are measured after `measureHome`, and so on the page it has slowed down.
 */
export async function measurePhone(browser: Browser, baseURL: string): Promise<void> {
  await measureScript(browser, baseURL);
  const page = await newPage(browser, baseURL);
  await logIn(page);
  await measureHome(page);
  await measureForms(page);
  await measureList(page);
}

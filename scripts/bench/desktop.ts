/*
 * Measures the desktop portal in one logged-in page: loading the home page, changing workspaces
 * and dragging a widget. Each figure goes to `report` with its budget and unit. The steps share
 * the page and build on each other, so their order matters: the home page is loaded before the
 * processor is slowed, and the workspaces end on the first tab, where the dragging starts.
 */
import type { Browser, Page } from '@playwright/test';
import { logIn } from '../../tests/portal-login';
import { countScript, emptyCache, memory, newPage, report, rest, slowDown, timeHome, watchPauses } from './tools';

const firstRow = 'vaadin-grid .amount';

async function measureHome(page: Page): Promise<void> {
  await emptyCache(page);
  // Counting starts before the reload so that no script is missed.
  const script = countScript(page);
  await page.reload();
  await page.locator(firstRow).first().waitFor();
  report('Script of the desktop up to its first list', await script(), 200, 'kB');

  await slowDown(page);
  // A good third of it is the grid's own drawing. On a processor that isn't slowed down all of it takes a sixth of a second.
  report('Desktop, from opening to the first rows', await timeHome(page, firstRow), 600, 'ms');
}

/** From the press on a workspace's name to its widgets' frames. */
const change = (page: Page, workspaceId: string): Promise<number> =>
  page.evaluate(
    (id) =>
      new Promise<number>((done) => {
        // Timed inside the page, so the test driver's own round trips don't count.
        const start = performance.now();
        document.getElementById(`${id}_CHILD_LIST`)!.click();
        // Looks every four milliseconds, so the result can be late by about that much.
        const looking = setInterval(() => {
          if (!document.querySelector(`#${id}_LAYOUT_CONTAINER vyr-widget`)) return;
          clearInterval(looking);
          done(performance.now() - start);
        }, 4);
      }),
    workspaceId,
  );

async function measureWorkspaces(page: Page): Promise<void> {
  const ids = await page
    .locator('#CONTENT_DIV > .tabs > [role=tablist] > [role=tab]')
    .evaluateAll((tabs) => tabs.slice(0, 4).map(({ id }) => id.replace('_CHILD_LIST', '')));
  // An untimed first round, so that the second one measures workspaces already visited.
  for (const id of ids) await change(page, id);
  const times: number[] = [];
  for (const id of ids) times.push(await change(page, id));
  report('Changing the workspace, second time', Math.max(...times), 200, 'ms');

  let early = 0;
  for (let times = 1; times <= 50; times++) {
    // With four workspaces the loop begins at the second, as the round before ended on the fourth.
    // Each turn is thus a real change.
    await change(page, ids[times % ids.length]);
    // The baseline is taken after ten changes, when first-time costs have been paid.
    if (times !== 10) continue;
    await rest(page);
    early = await memory(page);
  }
  await rest(page);
  // Allows 1,500 kB of growth over the baseline: 30 MB early gives a budget of 31,500 kB.
  report('Memory after 50 changes of the workspace', (await memory(page)) * 1000, early * 1000 + 1500, 'kB');
  await change(page, ids[0]);
}

async function measureDragging(page: Page): Promise<void> {
  await page.locator(firstRow).first().waitFor();
  await rest(page);
  const headers = page.locator('.column > vyr-widget > .widget-header');
  const [from, to] = [await headers.first().boundingBox(), await headers.last().boundingBox()];
  const longest = await watchPauses(page);
  await page.mouse.move(from!.x + 30, from!.y + 15);
  await page.mouse.down();
  await page.mouse.move(to!.x + 30, to!.y + 15, { steps: 30 });
  await rest(page);
  // Read while the button is still down, so the drop has no part in it.
  report('Longest pause while a widget is dragged', await longest(), 50, 'ms');
  await page.mouse.up();
  await rest(page);
  report('Longest pause when it is dropped', await longest(), 100, 'ms');
}

export async function measureDesktop(browser: Browser, baseURL: string): Promise<void> {
  const page = await newPage(browser, baseURL, 'Desktop Chrome');
  await logIn(page);
  await measureHome(page);
  await measureWorkspaces(page);
  await measureDragging(page);
}

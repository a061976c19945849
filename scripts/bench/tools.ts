import { devices, type Browser, type Page } from '@playwright/test';

const SLOWDOWN = 4;
let isWithin = true;

export const areAllWithin = (): boolean => isWithin;

export function report(what: string, measured: number, budget: number, unit: string): void {
  const verdict = measured <= budget ? '✓' : '✗';
  isWithin &&= measured <= budget;
  console.log(`${verdict} ${what}: ${Math.round(measured)} ${unit} (at most ${Math.round(budget)})`);
}

/** A visitor with an empty cache. */
export async function newPage(browser: Browser, baseURL: string, device: keyof typeof devices = 'Pixel 7'): Promise<Page> {
  const context = await browser.newContext({ ...devices[device], baseURL });
  return context.newPage();
}

export async function slowDown(page: Page): Promise<void> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
}

/** The next visit is like a first one. */
export async function emptyCache(page: Page): Promise<void> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Network.clearBrowserCache');
}

/** Kilobytes of compressed script that reach a page from now on. */
export function countScript(page: Page): () => Promise<number> {
  const sizes: Promise<number>[] = [];
  page.on('requestfinished', (request) => {
    if (request.resourceType() === 'script') sizes.push(request.sizes().then(({ responseBodySize }) => responseBodySize));
  });
  return async () => (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0) / 1000;
}

export const middle = (some: readonly number[]): number => some.toSorted((one, other) => one - other)[Math.floor(some.length / 2)];

/** Answers how many milliseconds the home page takes from opening to the first element of the selector, as the page itself sees it. */
export async function watchHome(page: Page, selector: string): Promise<() => Promise<number>> {
  // A test tool that waits in it would take a good part of the slow processor.
  await page.addInitScript((awaited) => {
    new MutationObserver((_, watch) => {
      if (!document.querySelector(awaited)) return;
      watch.disconnect();
      requestAnimationFrame(() => console.log('first rows', performance.now()));
    }).observe(document, { childList: true, subtree: true });
  }, selector);
  return async () => {
    // As from the login, a small page. The clock runs while the page before is taken down: a portal full of lists would count as well.
    await page.goto('/UnderConstruction.html', { waitUntil: 'networkidle' });
    const [line] = await Promise.all([
      page.waitForEvent('console', (each) => each.text().startsWith('first rows')),
      page.goto('/VQHome.html', { waitUntil: 'commit' }),
    ]);
    return Number(line.text().slice(11));
  };
}

/** The usual time of several openings: a single one may meet a pause of the machine. */
export async function timeHome(page: Page, selector: string): Promise<number> {
  const open = await watchHome(page, selector);
  const times: number[] = [];
  while (times.length < 7) times.push(await open());
  return middle(times);
}

/** Lists that still come in or are being drawn would count for what is measured next. */
export const rest = (page: Page): Promise<void> => page.waitForTimeout(2500);

export async function memory(page: Page): Promise<number> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await tools.send('Runtime.getHeapUsage');
  return usedSize / 1e6;
}

/** Milliseconds that the page could not answer at the longest, from now on. */
export async function watchPauses(page: Page): Promise<() => Promise<number>> {
  await page.evaluate(() => {
    const pauses: number[] = ((globalThis as { pauses?: number[] }).pauses = []);
    new PerformanceObserver((list) => pauses.push(...list.getEntries().map(({ duration }) => duration))).observe({ type: 'longtask' });
  });
  return () => page.evaluate(() => Math.max(0, ...(globalThis as { pauses?: number[] }).pauses!));
}

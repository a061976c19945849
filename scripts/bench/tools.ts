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

/** Milliseconds from opening the page to the first element of the selector, as the page itself sees it. */
export async function watchFor(page: Page, selector: string): Promise<() => Promise<number>> {
  // A test tool that waits in it would take a good part of the slow processor.
  await page.addInitScript((awaited) => {
    new MutationObserver((_, watch) => {
      if (!document.querySelector(awaited)) return;
      watch.disconnect();
      requestAnimationFrame(() => console.log('first rows', performance.now()));
    }).observe(document, { childList: true, subtree: true });
  }, selector);
  return async () => {
    const line = await page.waitForEvent('console', (each) => each.text().startsWith('first rows'));
    return Number(line.text().slice(11));
  };
}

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

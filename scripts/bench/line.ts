import type { Browser } from '@playwright/test';
import { logIn } from '../../tests/portal-login';
import { emptyCache, newPage, report, watchFor } from './tools';

const bytes = 1_600_000 / 8;
const slow = { offline: false, latency: 150, downloadThroughput: bytes, uploadThroughput: bytes };

/** The home page over a slow line: with nothing in the browser's cache, and with what the first visit left there. */
export async function measureSlowLine(browser: Browser, baseURL: string): Promise<void> {
  for (const [device, firstRow, first, second] of [['Pixel 7', '.vq-row', 4000, 2000], ['Desktop Chrome', 'vaadin-grid .amount', 5000, 2500]] as const) {
    const page = await newPage(browser, baseURL, device);
    await logIn(page);
    const tools = await page.context().newCDPSession(page);
    await tools.send('Network.emulateNetworkConditions', slow);
    const shown = await watchFor(page, firstRow);
    await emptyCache(page);
    for (const [visit, budget] of [['first', first], ['second', second]] as const) {
      const [time] = await Promise.all([shown(), page.goto('/VQHome.html')]);
      report(`Slow line, ${device}, ${visit} visit, to the first rows`, time, budget, 'ms');
    }
  }
}

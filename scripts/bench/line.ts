import type { Browser } from '@playwright/test';
import { logIn } from '../../tests/portal-login';
import { emptyCache, newPage, report, watchHome } from './tools';

const bytes = 1_600_000 / 8;
const slow = { offline: false, latency: 150, downloadThroughput: bytes, uploadThroughput: bytes };

/** The home page over a slow line: with nothing in the browser's cache, and with what the first visit left there. */
export async function measureSlowLine(browser: Browser, baseURL: string): Promise<void> {
  for (const [device, firstRow, first] of [
    ['Pixel 7', '.vq-row', 4000],
    ['Desktop Chrome', 'vaadin-grid .amount', 5000],
  ] as const) {
    const page = await newPage(browser, baseURL, device);
    await logIn(page);
    const tools = await page.context().newCDPSession(page);
    await tools.send('Network.emulateNetworkConditions', slow);
    const open = await watchHome(page, firstRow);
    await emptyCache(page);
    for (const [visit, budget] of [
      ['first', first],
      ['second', 1200],
    ] as const)
      report(`Slow line, ${device}, ${visit} visit, to the first rows`, await open(), budget, 'ms');
  }
}

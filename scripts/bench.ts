// Measures the built pages against their budgets, in a browser on a processor slowed four times. Run it on an idle machine.
import { serve } from '@hono/node-server';
import { chromium, devices, type Browser, type Page } from '@playwright/test';
import { Hono } from 'hono';
import { compress } from 'hono/compress';
import { execSync } from 'node:child_process';
import type { AddressInfo } from 'node:net';
import { bank } from '../sandbox/bank';
import { logIn, openWorkspace } from '../tests/portal-login';

const SLOWDOWN = 4;
let isWithin = true;

function report(what: string, measured: number, budget: number, unit: string): void {
  const verdict = measured <= budget ? '✓' : '✗';
  isWithin &&= measured <= budget;
  console.log(`${verdict} ${what}: ${Math.round(measured)} ${unit} (at most ${Math.round(budget)})`);
}

async function newPage(browser: Browser): Promise<Page> {
  const context = await browser.newContext({ ...devices['Pixel 7'], baseURL });
  return context.newPage();
}

async function slowDown(page: Page): Promise<void> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
}

/** Kilobytes of compressed script that reach a page from now on. */
function countScript(page: Page): () => Promise<number> {
  const sizes: Promise<number>[] = [];
  page.on('requestfinished', (request) => {
    if (request.resourceType() === 'script') sizes.push(request.sizes().then(({ responseBodySize }) => responseBodySize));
  });
  return async () => (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0) / 1000;
}

async function measureScript(browser: Browser): Promise<void> {
  const page = await newPage(browser);
  const login = countScript(page);
  await page.goto('/login.html', { waitUntil: 'networkidle' });
  report('Script of the login page', await login(), 40, 'kB');

  const onboarding = await newPage(browser);
  const first = countScript(onboarding);
  await onboarding.goto('/onboarding/', { waitUntil: 'networkidle' });
  report("Script of onboarding's first screen", await first(), 150, 'kB');
}

const firstRow = (page: Page) => page.locator('.vq-row').first();

async function measureHome(page: Page): Promise<void> {
  const script = countScript(page);
  await page.reload();
  await firstRow(page).waitFor();
  report('Script of the home page up to its first list', await script(), 130, 'kB');

  await slowDown(page);
  // The page watches itself: a test tool that waits in it would take a good part of the slow processor.
  await page.addInitScript(() => {
    new MutationObserver((_, watch) => {
      if (!document.querySelector('.vq-row')) return;
      watch.disconnect();
      requestAnimationFrame(() => console.log('first rows', performance.now()));
    }).observe(document, { childList: true, subtree: true });
  });
  const shown = new Promise<string>((done) => {
    page.on('console', (line) => line.text().startsWith('first rows') && done(line.text().slice(11)));
  });
  await page.reload();
  report('Home page, from opening to the first rows', Number(await shown), 800, 'ms');
}

/** From the tap on a menu's item to the drawn form, as the page itself sees it. */
async function openForm(page: Page): Promise<number> {
  await page.getByRole('row').getByRole('button').last().tap();
  const item = page.getByRole('menuitem', { name: 'Submit at once' });
  await item.waitFor();
  const opened = page.evaluate(() => new Promise<number>((done) => {
    addEventListener('pointerup', () => {
      const start = performance.now();
      const looking = setInterval(() => {
        if (!document.querySelector('.form-part input')) return;
        clearInterval(looking);
        done(performance.now() - start);
      }, 4);
    }, { capture: true, once: true });
  }));
  await item.tap();
  return opened;
}

async function closeForm(page: Page): Promise<void> {
  await page.locator('.form-page .panel-back').tap();
  await page.getByRole('button', { name: 'Yes' }).tap();
  await page.locator('.form-page').waitFor({ state: 'detached' });
}

async function memory(page: Page): Promise<number> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await tools.send('Runtime.getHeapUsage');
  return usedSize / 1e6;
}

async function measureForms(page: Page): Promise<void> {
  await openWorkspace(page, 'Form gallery');
  await openForm(page);
  await closeForm(page);
  report("Opening a form from a row's menu, second time", await openForm(page), 200, 'ms');
  await closeForm(page);

  let early = 0;
  for (let times = 1; times <= 50; times++) {
    await openForm(page);
    await closeForm(page);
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
  const button = (await more.elementHandle())!;
  await page.evaluate(() => {
    const pauses: number[] = ((globalThis as { pauses?: number[] }).pauses = []);
    new PerformanceObserver((list) => pauses.push(...list.getEntries().map(({ duration }) => duration))).observe({ type: 'longtask' });
  });
  const times: number[] = [];
  while (await button.isVisible()) {
    times.push(await button.evaluate((more) => new Promise<number>((done) => {
      const drawn = document.getElementsByClassName('vq-row');
      const before = drawn.length;
      const start = performance.now();
      (more as HTMLElement).click();
      const looking = setInterval(() => {
        if (drawn.length === before) return;
        clearInterval(looking);
        done(performance.now() - start);
      }, 4);
    })));
  }
  const longest = await page.evaluate(() => Math.max(0, ...(globalThis as { pauses?: number[] }).pauses!));
  report(`Longest pause while ${await rows.count()} rows come in`, longest, 100, 'ms');
  const middle = (some: number[]) => some.sort((a, b) => a - b)[Math.floor(some.length / 2)];
  report('The last pages of them, against the first', middle(times.slice(-10)), middle(times.slice(0, 10)) * 1.5, 'ms');
}

const server = serve({ fetch: new Hono().use(compress()).route('/', bank()).fetch, port: 0, hostname: '127.0.0.1' });
if (!server.listening) await new Promise((done) => server.once('listening', done));
const baseURL = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
const browser = await chromium.launch({ executablePath: execSync('command -v chromium', { encoding: 'utf8' }).trim() });
try {
  await measureScript(browser);
  const page = await newPage(browser);
  await logIn(page);
  await measureHome(page);
  await measureForms(page);
  await measureList(page);
} finally {
  await browser.close();
  server.close();
}
process.exitCode = isWithin ? 0 : 1;

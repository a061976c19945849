/*
 * Walks the journey through the real router, one step forward and one step back from the same
 * screen, for several contexts. The cases cover steps that a context leaves out, a start on such a
 * step, and the way back from the first screen, which leads to the landing page.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Journey } from './journey';
import { ScreenId, type ScreenKey } from './models';

/**
 * Stands in for every screen: the wildcard route accepts any path, as only the address matters
 * here.
 */
@Component({ template: '' })
class Screen {}

describe('the journey', () => {
  test.each([
    ['NTB', 'KEY_FACTS', 'ISSUING_AUTHORITY', 'ELIG'],
    ['REFERRAL', 'KEY_FACTS', 'EMIRATES_ID', 'ELIG'],
    ['ETB', 'KEY_FACTS', 'AOCHKLIST', 'ELIG'],
    ['ETB', 'ISSUING_AUTHORITY', 'AOCHKLIST', 'KEY_FACTS'], // reached although it is left out
    ['NTB', 'BASIC_DETAILS', 'ELIG', 'LANDING_PAGE'],
  ] as const)('%s: from %s on to %s, or back to %s', async (context, here, next, back) => {
    TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', component: Screen }])] });
    const router = TestBed.inject(Router);
    const journey = TestBed.inject(Journey);
    journey.context.set(context);
    // Opens the starting screen anew for each direction. The query is there because the current
    // screen must be found from the path alone.
    const take = async (step: 'next' | 'back'): Promise<ScreenKey | undefined> => {
      await router.navigateByUrl(`/${ScreenId[here]}?fromPage=x`);
      journey[step]();
      // Navigation is asynchronous, so the new screen can be read only once the old one has gone.
      await vi.waitFor(() => expect(journey.current()).not.toBe(here));
      return journey.current();
    };
    // The two steps run one after the other, as both use the same router.
    expect([await take('next'), await take('back')]).toEqual([next, back]);
  });
});

/*
 * Drives the rating form in a real browser page, and checks it from outside: by the actions it
 * dispatches and by its calls to a mocked `navigateBack`. Each test opens the form through `open`,
 * which sets up the providers, starts recording actions and only then creates the component. The
 * tests dispatch the answer to a save themselves.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { RouterService } from '@app/core/routing/router.service';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { enterPage, leavePage, pressBack } from '@testing/page-life';
import { RatingFormPage } from './rating-form.page';

describe('RatingFormPage, as a page', () => {
  const navigateBack = vi.fn();
  let actions: Action[];

  async function open(inputs = {}) {
    // Route parameters are text, and the form turns this one into the number 5 that the tests
    // expect.
    const paramMap = convertToParamMap({ eventId: '5' });
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ lang: 'en' }),
        provideIonicAngular({ animated: false }),
        { provide: ActivatedRoute, useValue: { snapshot: { paramMap } } },
        { provide: NavController, useValue: { navigateBack } },
        { provide: RouterService, useValue: {} },
      ],
    });
    actions = recordActions();
    const fixture = TestBed.createComponent(RatingFormPage);
    // The inputs have to be there before the first change detection, because the form copies the
    // held rating in `ngOnInit` only.
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    const host = fixture.nativeElement as HTMLElement;
    host.style = 'position: fixed; inset: 0; display: flex; flex-direction: column';
    await fixture.whenStable();
    return fixture;
  }
  // The mock is shared by the tests, so calls left from one would be counted in the next.
  beforeEach(() => navigateBack.mockClear());

  const send = () => page.getByRole('button', { name: 'performance.rating.form.send' }).click();

  it('asks for the stars before it sends anything', async () => {
    await open();
    await send();
    await page.getByRole('button', { name: 'OK' }).click();
    expect(actions).toEqual([]);

    // `nth` counts from zero, so this is the fifth star and gives a rating of 5.
    await page.getByRole('radio').nth(4).click();
    await send();
    const rating = { eventId: 5, rating: 5, comment: '', locale: 'en' };
    await expect.poll(() => actions).toEqual([RatingActions.addRating({ rating, eventId: 5 })]);
  });

  it('leads to the event once a change is saved, and before with the back button', async () => {
    const held = { id: 7, eventId: 5, rating: 2, comment: 'Long' };
    const form = await open({ rating: held });
    enterPage(form);
    pressBack();
    leavePage(form);
    pressBack();
    // Two presses make one call, since the form doesn't react to the back button after the page
    // was left.
    expect(navigateBack.mock.calls).toEqual([[['/app/home/performances', 5]]]);
    enterPage(form);

    await send();
    const rating = { ...held, locale: 'en' };
    await expect.poll(() => actions).toEqual([RatingActions.editRating({ rating })]);

    TestBed.inject(Store).dispatch(RatingActions.editRatingSuccess({ rating }));
    await expect.poll(() => navigateBack.mock.calls.length).toBe(2);
    // The form stopped listening at the first answer, so a second one must not navigate again.
    TestBed.inject(Store).dispatch(RatingActions.editRatingSuccess({ rating }));
    expect(navigateBack).toHaveBeenCalledTimes(2);
  });
});

/*
 * Runs the rating teaser through its life with no, one and eight ratings: the fetch on creation,
 * the display after the answer, and the tap that opens the full page in a modal. Ratings are put
 * in by dispatching the success action, so the real store and its selectors take part.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { RatingPage } from '../rating/rating.page';
import { EventRatingComponent } from './event-rating.component';

it.each([
  { count: 0, row: 'performance.rating.noratings', slides: [] },
  { count: 1, row: 'A1', slides: [] },
  { count: 8, slides: ['A8', 'A7', 'A6', 'A5', 'A4', 'A3'] },
])('shows the newest of $count ratings, and leads to all of them', async ({ count, row, slides }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const actions = recordActions();
  const fixture = TestBed.createComponent(EventRatingComponent);
  fixture.componentRef.setInput('eventId', 5);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const texts = (selector: string) =>
    [...element.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  // Emptying the list with splice leaves only later actions for the check at the end.
  expect(actions.splice(0)).toEqual([RatingActions.fetch({ eventId: 5 })]);
  // Nobody is asked for the first rating before it is known that there is none.
  expect(texts('ion-item')).toEqual(['performance.comments']);

  // Ids and dates rise together, oldest first: a count of 8 ends with A8 on 2030-01-08. The
  // expected slides A8 to A3 thus prove both the reversed order and the limit of six.
  const ratings = Array.from({ length: count }, (_, index) => {
    const id = index + 1;
    return { id, eventId: 5, rating: 4, user: `A${id}`, ratingDate: `2030-01-0${id}` };
  });
  const ratingResponse = { ratings, addingAllowed: true };
  TestBed.inject(Store).dispatch(RatingActions.fetchSuccess({ eventId: 5, ratingResponse }));
  await fixture.whenStable();
  expect(texts('ion-item')).toEqual(['performance.comments', ...(row ? [row] : [])]);
  expect(texts('swiper-slide')).toEqual(slides);

  element.querySelector<HTMLElement>(slides.length ? 'swiper-slide' : 'ion-item:last-of-type')!.click();
  const componentProps = { eventId: 5, isModal: true };
  await expect
    .poll(() => actions.at(-1))
    .toEqual(ModalActions.create({ options: { component: RatingPage, componentProps } }));
});

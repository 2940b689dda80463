/*
 * Checks both forms of the teaser, and that a click on either hands the whole review to the modal.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { EventPressreviewModalComponent } from '../event-pressreview-modal/event-pressreview-modal.component';
import { EventPressreviewComponent } from './event-pressreview.component';

// A quote replaces the review and brings its source as a second child. Without both, the review's
// 500 characters are cut to 180 and ' ...', and no source element is left.
it.each([
  { pressQuote: 'Great!', pressSource: 'Daily', teaser: ['Great!', 'Daily'] },
  { pressQuote: undefined, pressSource: undefined, teaser: [`${'x'.repeat(180)} ...`] },
])('quotes the press ($pressQuote), and leads to all of it', async ({ teaser, ...press }) => {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const actions = recordActions();
  const fixture = TestBed.createComponent(EventPressreviewComponent);
  const pressReview = `<p>${'x'.repeat(500)}</p>`;
  for (const [name, value] of Object.entries({ pressReview, ...press })) {
    fixture.componentRef.setInput(name, value);
  }
  await fixture.whenStable();
  const quote = (fixture.nativeElement as HTMLElement).querySelector('blockquote')!;
  expect([...quote.children].map(({ textContent }) => textContent)).toEqual(teaser);

  quote.click();
  // The modal gets the markup uncut, whatever the teaser shows.
  const options = { component: EventPressreviewModalComponent, componentProps: { pressReview } };
  await expect.poll(() => actions).toEqual([ModalActions.create({ options })]);
});

/*
 * Tables of open pages, oldest first and the current one last, each with the number of pages to go
 * back. The first table is for returning to the page that asked for a membership, the second for
 * returning to its list of steps after a donation.
 */
import { expect, it } from 'vitest';
import { pagesToLeave, pagesToSteps } from './way-back';

const BOOKING = '/app/home/booking/918/91801';
const SEATS = '/seatplan/919/91901?promotionId=65';
const STEPS = '/subscription-info/12/quota/71/event/919/performance/91901';

// Event 941 against purchase 940: the sale page at index 1 is the asker, so 3 - 1 - 1 = 1. When
// 941 itself was bought, only the booking at index 0 is left, which gives 2. With no asker the
// index is -1, and the result is the full length of the trail.
it.each<{ trail: string[]; hasStepsLeft?: boolean; pages: number }>([
  { trail: [BOOKING, '/subscription-sign-up/11'], pages: 1 },
  { trail: [BOOKING, '/app/home/subscription-options', '/subscription-sign-up/11'], pages: 2 },
  { trail: [SEATS, STEPS, '/subscription-sign-up/10'], hasStepsLeft: true, pages: 1 },
  { trail: [SEATS, STEPS, '/subscription-sign-up/10'], pages: 2 },
  { trail: [SEATS, STEPS, '/finishedorder-subscription/940'], hasStepsLeft: true, pages: 1 },
  { trail: [BOOKING, '/app/home/subscription-info/event/941', '/payment/checkout/941/94101'], pages: 2 },
  // The sign-up only made the purchase possible.
  { trail: [BOOKING, '/subscription-info/event/941', '/subscription-sign-up/11'], pages: 1 },
  { trail: [BOOKING, '/subscription-info/event/941', '/app/home/subscription-options'], pages: 1 },
  { trail: [BOOKING, '/subscription-info/event/941', '/finishedorder-subscription/940'], pages: 1 },
  { trail: [BOOKING, '/subscription-info/event/941', '/finishedorder-subscription/941'], pages: 2 },
  // Opened by its address: there is no page to return to.
  { trail: ['/subscription-options', '/subscription-sign-up/11'], pages: 2 },
])('from $trail it is $pages back', ({ trail, hasStepsLeft = false, pages }) => {
  expect(pagesToLeave(trail, hasStepsLeft)).toBe(pages);
});

// Only the last page that is not part of a donation counts. In the first row that is the list of
// steps at index 1, so 4 - 1 - 1 = 2; in the third it is the seat plan, so 0.
it.each<{ trail: string[]; pages: number }>([
  { trail: [SEATS, STEPS, '/contribution-option/85', '/finishedorder?contributionOptionIds=85'], pages: 2 },
  { trail: ['/app/user', '/contribution-option/81', '/finishedorder?contributionOptionIds=81'], pages: 0 },
  { trail: [STEPS, SEATS, '/finishedorder?eventId=919'], pages: 0 },
  { trail: ['/finishedorder?contributionOptionIds=85'], pages: 0 },
])('from $trail the steps are $pages back', ({ trail, pages }) => {
  expect(pagesToSteps(trail)).toBe(pages);
});

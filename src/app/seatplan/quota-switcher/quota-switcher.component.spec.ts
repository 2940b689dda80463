/*
 * Renders the quota switcher with made-up performances and checks its title, the buttons that it
 * offers and the choices that it emits. render() sets the inputs and hands back helpers that read
 * the page afresh, so a test can change inputs or click and then look again. The table covers
 * which seats are left; the last test covers a choice that the parent doesn't take over.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { Performance, Quota } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import type { QuotaChoice } from '../quota-choice';
import { QuotaSwitcherComponent } from './quota-switcher.component';

const REGULAR = 'quotas.default.title';
const [friends, members] = [
  { id: 71, label: 'Friends' },
  { id: 72, label: 'Members' },
] as Quota[];

async function render(inputs: {
  quotas?: Quota[];
  selectedQuota?: Quota;
  /**
   * Ids of quotas without seats; -1 stands for the regular seats, as it does in an emitted choice.
   */
  soldOut?: number[];
  fetching?: boolean;
}) {
  TestBed.configureTestingModule({ providers: [provideTestApp()] });
  const fixture = TestBed.createComponent(QuotaSwitcherComponent);
  const host = fixture.nativeElement as HTMLElement;
  const choices: QuotaChoice[] = [];
  fixture.componentInstance.selectQuota.subscribe((choice) => choices.push(choice));
  // The performance is built anew at each call, so leaving out soldOut makes all seats available
  // again. Other inputs that aren't named keep their values.
  const set = async ({ soldOut = [], ...others }: Parameters<typeof render>[0]) => {
    const performance = {
      id: '7',
      nonQuotaSeatState: soldOut.includes(-1) ? 'FULL' : 'LOW',
      quotaSeatStates: soldOut.map((quotaId) => ({ quotaId, seatState: 'FULL' })),
    } as Performance;
    for (const [name, value] of Object.entries({ eventId: 1, performance, ...others })) {
      fixture.componentRef.setInput(name, value);
    }
    await fixture.whenStable();
  };
  await set({ quotas: [friends, members], ...inputs });
  return {
    set,
    choices,
    choose: async (label: string) => {
      [...host.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === label)!.click();
      await fixture.whenStable();
    },
    title: () => host.querySelector('summary, p')?.textContent.trim(),
    offers: () => [...host.querySelectorAll('button')].map(({ textContent }) => textContent.trim()),
  };
}

// Without a chosen quota, a title needs something to switch to. With -1 and 71 sold out, 72 is
// left, so the regular title stands over Members; with 71 and 72 sold out, nothing is left and
// there is no title.
it.each([
  { case: 'regular seats and all quotas', inputs: {}, title: REGULAR, offers: ['Friends', 'Members'] },
  {
    case: 'a chosen quota',
    inputs: { selectedQuota: friends },
    title: 'Friends',
    offers: [REGULAR, 'Members'],
  },
  {
    case: 'no regular seats',
    inputs: { selectedQuota: friends, soldOut: [-1] },
    title: 'Friends',
    offers: ['Members'],
  },
  {
    case: 'one quota and nothing else',
    inputs: { selectedQuota: members, soldOut: [-1, 71] },
    title: 'Members',
    offers: [],
  },
  {
    case: 'one quota in place of the regular seats',
    inputs: { soldOut: [-1, 71] },
    title: REGULAR,
    offers: ['Members'],
  },
  {
    case: 'regular seats in place of the chosen quota',
    inputs: { selectedQuota: friends, soldOut: [71, 72] },
    title: 'Friends',
    offers: [REGULAR],
  },
  { case: 'sold-out quotas', inputs: { soldOut: [71, 72] }, title: undefined, offers: [] },
  { case: 'no quotas', inputs: { quotas: [] }, title: undefined, offers: [] },
])('with $case offers $offers under $title', async ({ inputs, title, offers }) => {
  const switcher = await render(inputs);
  expect(switcher.title()).toBe(title);
  expect(switcher.offers()).toEqual(offers);
});

it('shows a choice at once, and goes back when it is refused', async () => {
  const { set, choose, choices, title } = await render({ selectedQuota: friends });
  await choose('Members');
  // selectedQuota stays at Friends throughout, so the title Members can only come from the click.
  // It holds while fetching and is dropped when fetching ends without a new quota.
  await set({ fetching: true });
  expect(title()).toBe('Members');
  await set({ fetching: false });
  expect(title(), 'the member has no access').toBe('Friends');

  await choose(REGULAR);
  // The refused choice was emitted too.
  expect(choices.map(({ quotaId }) => quotaId)).toEqual([72, -1]);
});

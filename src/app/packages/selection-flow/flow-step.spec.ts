/*
 * Walks forward along a road of pages and then back, comparing the page after each step back. An
 * undefined page stands for the modal closing.
 */
import { expect, it } from 'vitest';
import type { FlowPage } from './flow-step';
import { stepBack, stepForward } from './flow-step';

const from = (page: FlowPage) => ({ page });
/**
 * The first page is the starting point, so a road of one page has no previous one.
 */
const go = (...pages: FlowPage[]) =>
  pages.slice(1).reduce((step, page) => stepForward(step, page), from(pages[0]));

it.each<{ road: FlowPage[]; hasNewEvents?: boolean; back: (FlowPage | undefined)[] }>([
  { road: ['select-events'], back: [undefined] },
  { road: ['select-seats'], back: [undefined] },
  { road: ['select-events', 'select-date'], back: ['select-events', undefined] },
  { road: ['select-events', 'select-date', 'select-seats'], back: ['select-date', undefined] },
  { road: ['select-date', 'best-seat'], hasNewEvents: false, back: ['select-date', undefined] },
  // From the events of a filter to the filters.
  { road: ['select-events', 'select-events'], back: ['select-events', undefined] },
  { road: ['select-events', 'select-date'], hasNewEvents: false, back: [undefined] },
])('goes back from $road', ({ road, hasNewEvents = true, back }) => {
  let step: ReturnType<typeof stepBack> = go(...road);
  for (const page of back) {
    // Only one page is remembered: after three pages, the first step back gives the second page
    // and the next one closes.
    step = step && stepBack(step, hasNewEvents);
    expect(step?.page).toBe(page);
  }
});

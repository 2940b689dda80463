/*
 * Renders the carousel inside a small host page and checks it through the DOM, its getters and its
 * commands. The host page keeps what a test varies in signals, so a test sets one, lets Angular
 * settle and reads the result. `render` waits for the first stable state, so Swiper already runs
 * when a test goes on, except where the page starts hidden. A speed of 0 drops the transition,
 * which lets a test read the new index right after a command.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { SwiperOptions } from 'swiper/types';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { waitFor } from '@testing/wait';
import { STEP_BY_STEP } from './step-by-step';
import { SwiperComponent } from './swiper.component';

interface Ticket {
  ticketId: string;
}

@Component({
  imports: [SwiperComponent],
  template: `
    <div style="width: 300px" [hidden]="hidden()">
      <qz-swiper
        trackBy="ticketId"
        [swiperOptions]="options"
        [slidesData]="tickets()"
        [slideToIndex]="index()"
        (slideChange)="changes.set(changes() + 1)"
      >
        <ng-template #slideStart>start</ng-template>
        <ng-template #slide let-ticket let-index="index">{{ index }}:{{ ticket?.ticketId }}</ng-template>
        <ng-template #slide let-index="index">{{ index }}</ng-template>
        <ng-template #slideEnd>end</ng-template>
      </qz-swiper>
    </div>
  `,
})
class PageComponent {
  /**
   * A plain field will do, because the carousel copies its options only once. A test that needs
   * others replaces them in `prepare`.
   */
  options: SwiperOptions = { speed: 0 };
  readonly hidden = signal(false);
  readonly tickets = signal<Ticket[]>([{ ticketId: 'a' }, { ticketId: 'b' }, { ticketId: 'c' }]);
  readonly index = signal(0);
  readonly changes = signal(0);
  readonly carousel = viewChild.required<SwiperComponent<Ticket>>(SwiperComponent);
}

/**
 * `prepare` runs before the first change detection, so the carousel starts with whatever it sets.
 */
async function render(prepare: (page: PageComponent) => void = () => undefined) {
  const fixture = TestBed.createComponent(PageComponent);
  const page = fixture.componentInstance;
  prepare(page);
  await fixture.whenStable();
  const slides = () =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll('swiper-slide')].map(
      (slide) => slide.textContent,
    );
  return { fixture, page, carousel: page.carousel(), slides };
}

describe('SwiperComponent', () => {
  afterEach(() => vi.useRealTimers());

  it('makes a slide of every record, or else of every template', async () => {
    const { fixture, page, carousel, slides } = await render();
    expect(slides()).toEqual(['start', '0:a', '1:b', '2:c', 'end']);
    // Three records and the two outer templates make 5.
    expect(carousel.numberOfSlides).toBe(5);

    page.tickets.set([]);
    await fixture.whenStable();
    // An empty list has a length of 0, so the two `#slide` templates count instead: 2 + 1 + 1 = 4.
    // The first one gets no record, which leaves nothing after its colon.
    expect(slides()).toEqual(['start', '0:', '1', 'end']);
    expect(carousel.numberOfSlides).toBe(4);
  });

  it('moves on command, unless it is locked', async () => {
    const { page, carousel } = await render();
    expect([carousel.isBeginning, carousel.isEnd]).toEqual([true, false]);

    carousel.slideTo(4);
    expect([carousel.isBeginning, carousel.isEnd, page.changes()]).toEqual([false, true, 1]);

    carousel.lock();
    carousel.slidePrev();
    expect(carousel.activeIndex).toBe(4);

    carousel.unlock();
    carousel.slidePrev();
    expect(carousel.activeIndex).toBe(3);
  });

  it('stays at its step, wherever the focus goes', async () => {
    const { fixture, carousel } = await render((page) => (page.options = { ...STEP_BY_STEP, speed: 0 }));
    carousel.slideTo(2);
    // At first, Swiper doesn't look at the focus.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 1000 });
    const stepBefore = (fixture.nativeElement as HTMLElement).querySelectorAll('swiper-slide')[1];
    // A slide takes the focus from a script only with a tabindex.
    stepBefore.tabIndex = -1;
    // Without `preventScroll` the browser itself could scroll to the slide, and the test would no
    // longer show what Swiper does.
    stepBefore.focus({ preventScroll: true });
    await new Promise(requestAnimationFrame);
    expect(carousel.activeIndex).toBe(2);
  });

  it('follows the given index after a moment, though never back to the first slide', async () => {
    const { fixture, page, carousel } = await render();
    vi.useFakeTimers({ toFake: ['setTimeout'] });

    page.index.set(2);
    fixture.detectChanges();
    // One millisecond short of the delay of 200.
    vi.advanceTimersByTime(199);
    expect(carousel.activeIndex).toBe(0);
    vi.advanceTimersByTime(1);
    expect(carousel.activeIndex).toBe(2);

    // 0 is falsy, so the effect sets no timer, however long the test waits.
    page.index.set(0);
    fixture.detectChanges();
    vi.advanceTimersByTime(1000);
    expect(carousel.activeIndex).toBe(2);
  });

  it('waits in a hidden part of the page, and starts on the given slide', async () => {
    const { fixture, page, carousel } = await render((page) => {
      page.hidden.set(true);
      page.index.set(2);
    });
    // Without a width Swiper has not started, so the command goes nowhere and there is no index.
    carousel.slideNext();
    expect(carousel.activeIndex).toBeUndefined();

    page.hidden.set(false);
    await fixture.whenStable();
    // The resize observer reports in its own time, which `whenStable` does not cover.
    await waitFor(() => expect(carousel.activeIndex).toBe(2));
  });

  it('starts again after its page was away', async () => {
    const { fixture, carousel } = await render();
    const element = fixture.nativeElement as HTMLElement;
    const parent = element.parentElement!;

    element.remove();
    carousel.slideNext();
    parent.append(element);
    // The component starts itself only after its first render, so a page that comes back has to
    // call this. The new instance begins at 0, and one step leads to 1.
    carousel.init();
    carousel.slideNext();

    expect(carousel.activeIndex).toBe(1);
  });
});

/*
 * Puts a carousel of three entries on a real page and checks when it turns by itself. Only the
 * interval is driven by hand, while scrolling into view and hovering are left to the browser.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { SwiperContainer } from 'swiper/element';
import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { waitFor } from '@testing/wait';
import { TeaserCarouselComponent } from './teaser-carousel.component';

@Component({
  imports: [TeaserCarouselComponent],
  template: `
    <p>Beside it</p>
    <qz-teaser-carousel [entries]="[{ id: 1 }, { id: 2 }, { id: 3 }]" [template]="entry" />
    <ng-template #entry let-entry>{{ entry.id }}</ng-template>
  `,
})
class PageComponent {}

it('moves on by itself while it is in view and nobody holds it', async () => {
  // Just the interval is faked. Other timers, such as `setTimeout`, keep running for real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const element = TestBed.createComponent(PageComponent).nativeElement as HTMLElement;
  element.style.cssText = 'position: fixed; inset: 0 0 auto';
  document.body.append(element);
  const shown = () => element.querySelector<SwiperContainer>('swiper-container')!.swiper.activeIndex;
  const hover = (selector: string) => userEvent.hover(element.querySelector(selector)!);
  const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);
  // Tries again until the browser has reported the change of position or pointer. Each try lets
  // one whole delay pass.
  const moves = (isMoving: boolean) =>
    waitFor(() => {
      const before = shown();
      pass(2);
      expect(shown() !== before).toBe(isMoving);
    });

  // The mouse may still lie where another spec has clicked.
  await hover('p');
  await moves(true);
  const first = shown();
  pass(2);
  expect(shown()).toBe((first + 1) % 3);
  // Two more turns make three in all, which leads around three entries to where it began: from 1
  // to 2, 0 and 1.
  pass(4);
  expect(shown()).toBe(first);

  await hover('qz-teaser-carousel');
  await moves(false);
  await hover('p');
  await moves(true);

  // Two screen heights down, the carousel is out of view although still on the page.
  element.style.top = '200vh';
  await moves(false);
});

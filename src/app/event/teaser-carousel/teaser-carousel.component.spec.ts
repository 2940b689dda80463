import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { SwiperContainer } from 'swiper/element';
import { expect, it, vi } from 'vitest';
import { waitFor } from '@testing/wait';
import { TeaserCarouselComponent } from './teaser-carousel.component';

@Component({
  imports: [TeaserCarouselComponent],
  template: `
    <div style="margin-top: var(--above, 0)">
      <qz-teaser-carousel [entries]="[{ id: 1 }, { id: 2 }, { id: 3 }]" [template]="entry" />
    </div>
    <ng-template #entry let-entry>{{ entry.id }}</ng-template>
  `,
})
class PageComponent {}

it('moves on by itself while it is in view and nobody holds it', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const fixture = TestBed.createComponent(PageComponent);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  const carousel = element.querySelector('qz-teaser-carousel')!;
  const shown = () => element.querySelector<SwiperContainer>('swiper-container')!.swiper.activeIndex;
  const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);

  await waitFor(() => expect(vi.getTimerCount()).toBe(1));
  pass(2);
  expect(shown()).toBe(1);
  pass(4);
  expect(shown()).toBe(0);

  carousel.dispatchEvent(new PointerEvent('pointerenter'));
  await fixture.whenStable();
  pass(10);
  expect(shown()).toBe(0);
  carousel.dispatchEvent(new PointerEvent('pointerleave'));
  await fixture.whenStable();
  pass(2);
  expect(shown()).toBe(1);

  element.style.setProperty('--above', '300vh');
  await waitFor(() => expect(vi.getTimerCount()).toBe(0));
});

/*
 * Shows entries in a swiper and moves on to the next one at a fixed pace. Two signals, one for
 * being in view and one for being held by a pointer, decide whether a timer runs. An effect starts
 * and clears that timer as they change, and after the last entry `showNext` returns to the first.
 */
import { NgTemplateOutlet } from '@angular/common';
import type { TemplateRef } from '@angular/core';
import { Component, DestroyRef, effect, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';

/**
 * Counted anew after each interruption: somebody who lets go sees the entry for the full two
 * seconds.
 */
const DELAY_MS = 2000;

/**
 * A few entries of a longer list, one after the other. Nothing in it takes the focus, and screen readers pass it by: the
 * heading above it leads to the whole list.
 */
@Component({
  selector: 'qz-teaser-carousel',
  imports: [NgTemplateOutlet, SwiperComponent],
  template: `
    <qz-swiper trackBy="id" [swiperOptions]="{ pagination: true }" [slidesData]="entries()">
      <ng-template #slide let-entry>
        <div class="entry">
          <ng-container [ngTemplateOutlet]="template()" [ngTemplateOutletContext]="{ $implicit: entry }" />
        </div>
      </ng-template>
    </qz-swiper>
  `,
  styles: `
    :host {
      display: block;
      cursor: pointer;
    }

    /* Leaves room for the marks below. */
    .entry {
      padding: 0 var(--qz-platform-spacing) 20px;
    }
  `,
  host: {
    'aria-hidden': 'true',
    '(pointerenter)': 'isHeld.set(true)',
    '(pointerleave)': 'isHeld.set(false)',
  },
})
export class TeaserCarouselComponent<T extends { id?: number }> {
  readonly entries = input.required<readonly T[]>();
  /** Draws an entry. */
  readonly template = input.required<TemplateRef<{ $implicit: T }>>();

  /**
   * Read only when the timer fires, not in the constructor, where the view doesn't exist yet and a
   * required query would throw.
   */
  private readonly carousel = viewChild.required<SwiperComponent<T>>(SwiperComponent);
  private readonly isInView = signal(false);
  /** Under a finger or the mouse. */
  protected readonly isHeld = signal(false);

  constructor() {
    // Several changes can arrive in one call, oldest first, and only the last tells the present
    // state.
    const observer = new IntersectionObserver((changes) => this.isInView.set(changes.at(-1)!.isIntersecting));
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());

    // Looked up once, on creation. Whoever prefers less motion gets no effect, and so no timer.
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    effect((onCleanup) => {
      // While it is out of view, `isHeld` isn't even read. Coming into view runs the effect again,
      // which then follows both signals.
      if (!this.isInView() || this.isHeld()) return;
      const timer = setInterval(() => this.showNext(), DELAY_MS);
      // Runs before the effect does so again and when the component is destroyed, so two timers
      // never overlap.
      onCleanup(() => clearInterval(timer));
    });
  }

  private showNext(): void {
    const carousel = this.carousel();
    // With three entries the order is 0, 1, 2 and 0 again.
    if (carousel.isEnd) carousel.slideTo(0);
    else carousel.slideNext();
  }
}

import { NgTemplateOutlet } from '@angular/common';
import type { AfterViewInit, ElementRef } from '@angular/core';
import {
  afterNextRender,
  Component,
  computed,
  contentChild,
  contentChildren,
  CUSTOM_ELEMENTS_SCHEMA,
  effect,
  input,
  output,
  TemplateRef,
  viewChild,
} from '@angular/core';
import type { SwiperContainer } from 'swiper/element';
import { register } from 'swiper/element';
import { A11y, Autoplay, FreeMode, Pagination } from 'swiper/modules';
import type { Swiper, SwiperOptions } from 'swiper/types';
import { paginationStyles } from './pagination-styles';

/** How long a page gets to draw its slides before the carousel moves to one of them. */
const SLIDE_TO_DELAY = 200;

const DEFAULTS: SwiperOptions & Pick<SwiperContainer, 'injectStyles'> = {
  modules: [A11y, Autoplay, FreeMode, Pagination],
  // A script or the keyboard could scroll what is merely hidden, and shift all slides.
  injectStyles: ['.swiper { overflow: clip; }', paginationStyles],
  // The labels are numbers, which every language reads.
  a11y: { paginationBulletMessage: '{{index}}', wrapperLiveRegion: false },
};

/**
 * A carousel. The caller brings its slides as templates: one `#slide` for all of `slidesData`, or a `#slide` for each
 * slide, and a `#slideStart` and a `#slideEnd` around them.
 */
@Component({
  selector: 'qz-swiper',
  imports: [NgTemplateOutlet],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  templateUrl: './swiper.component.html',
  styleUrl: './swiper.component.css',
  host: {
    '[class.one-by-one]': 'stopsAtEachSlide()',
    '[class.auto-width]': 'swiperOptions()?.slidesPerView === "auto"',
  },
})
export class SwiperComponent<T> implements AfterViewInit {
  /** Options that hold from the start; later changes of the record are not looked at. */
  readonly swiperOptions = input<SwiperOptions>();
  readonly slidesData = input<readonly T[]>();
  /** Name of the field that identifies a record. */
  readonly trackBy = input<keyof T>();
  readonly slideToIndex = input<number>();

  readonly slideChange = output();
  readonly slideWillChange = output();

  protected readonly slideStart = contentChild('slideStart', { read: TemplateRef, descendants: false });
  protected readonly slides = contentChildren('slide', { read: TemplateRef });
  protected readonly slideEnd = contentChild('slideEnd', { read: TemplateRef, descendants: false });
  private readonly container = viewChild<ElementRef<SwiperContainer>>('container');

  /**
   * Swiper measures its slides when it starts. Without a size yet, in a hidden tab or a page that is still being put
   * together, it would take the last slide for the current one, so the start waits for a size.
   */
  private readonly whenShown = new ResizeObserver(() => {
    this.init();
    this.slideTo(this.slideToIndex() ?? 0);
  });

  protected readonly stopsAtEachSlide = computed(() => {
    const { cssMode, slidesPerView = 1 } = this.swiperOptions() ?? {};
    return !!cssMode && slidesPerView === 1;
  });

  constructor() {
    register();
    afterNextRender(() => this.init());
    effect(() => {
      const index = this.slideToIndex();
      if (index) setTimeout(() => this.slideTo(index), SLIDE_TO_DELAY);
    });
  }

  ngAfterViewInit(): void {
    Object.assign(this.container()!.nativeElement, DEFAULTS, this.swiperOptions());
  }

  /** Starts Swiper, unless it runs. It destroys itself whenever the page is taken out of the document. */
  init(): void {
    const container = this.container()?.nativeElement;
    if (!container || this.swiper) return;
    if (container.offsetWidth) {
      this.whenShown.disconnect();
      container.initialize();
    } else {
      this.whenShown.observe(container);
    }
  }

  slideTo(index: number): void {
    this.swiper?.slideTo(index);
  }

  slidePrev(): void {
    this.swiper?.slidePrev();
  }

  slideNext(): void {
    this.swiper?.slideNext();
  }

  lock(): void {
    this.allowSliding(false);
  }

  unlock(): void {
    this.allowSliding(true);
  }

  /** The running Swiper instance, for whatever this component doesn't wrap. */
  get swiper(): Swiper | undefined {
    const swiper = this.container()?.nativeElement.swiper;
    return swiper?.destroyed ? undefined : swiper;
  }

  get isBeginning(): boolean | undefined {
    return this.swiper?.isBeginning;
  }

  get isEnd(): boolean {
    return this.activeIndex === this.numberOfSlides - 1;
  }

  get activeIndex(): number | undefined {
    return this.swiper?.activeIndex;
  }

  get numberOfSlides(): number {
    return (
      (this.slidesData()?.length || this.slides().length) +
      Number(!!this.slideStart()) +
      Number(!!this.slideEnd())
    );
  }

  protected identify(record: T): unknown {
    const field = this.trackBy();
    return field === undefined ? record : record[field];
  }

  private allowSliding(isAllowed: boolean): void {
    if (this.swiper) Object.assign(this.swiper, { allowSlidePrev: isAllowed, allowSlideNext: isAllowed });
  }
}

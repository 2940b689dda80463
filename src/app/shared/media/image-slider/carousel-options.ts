import { A11y, Autoplay, Pagination, Virtual } from 'swiper/modules';
import type { SwiperOptions } from 'swiper/types';

const AUTOPLAY_DELAY = 5000;

/** How many slides stand side by side at most, and how many more are drawn on each side of them. */
const LAYOUTS = [
  { from: 1024, slidesPerView: 3, extraSlides: 2 },
  { from: 576, slidesPerView: 2, extraSlides: 1 },
  { from: 0, slidesPerView: 1, extraSlides: 0 },
];

export function carouselOptions(slideCount: number, width: number, reducedMotion: boolean): SwiperOptions {
  const { slidesPerView, extraSlides } = LAYOUTS.find(({ from }) => width >= from)!;
  const moves = slideCount > 1;
  return {
    modules: [A11y, Autoplay, Pagination, Virtual],
    // Fewer share the whole width.
    slidesPerView: Math.min(slidesPerView, slideCount),
    watchSlidesProgress: true,
    allowTouchMove: moves,
    // A swipe may begin on a play button, even on one that has the focus.
    focusableElements: 'input',
    pagination: moves && { clickable: true },
    autoplay: moves && !reducedMotion && { delay: AUTOPLAY_DELAY, disableOnInteraction: false },
    // Swiper would number only the slides that are drawn.
    a11y: { slideLabelMessage: '', paginationBulletMessage: '{{index}}', wrapperLiveRegion: false },
    virtual: { enabled: true, addSlidesBefore: extraSlides, addSlidesAfter: extraSlides },
  };
}

/*
 * Pins down the carousel's options at the edges of its layouts and for the cases in which it may
 * move. The function under test gets slide count, width and motion preference as plain arguments,
 * so no window or Swiper instance is needed.
 */
import { describe, expect, it } from 'vitest';
import { carouselOptions } from './carousel-options';

describe('carouselOptions', () => {
  it.each([
    { width: 1180, slidesPerView: 3, extraSlides: 2 },
    { width: 1024, slidesPerView: 3, extraSlides: 2 },
    { width: 1023, slidesPerView: 2, extraSlides: 1 },
    { width: 576, slidesPerView: 2, extraSlides: 1 },
    { width: 575, slidesPerView: 1, extraSlides: 0 },
  ])('shows $slidesPerView slides at once at $width px', ({ width, slidesPerView, extraSlides }) => {
    // Four slides are more than any layout shows at once, so the count doesn't cap the result. At
    // 1023 px the layout from 1024 fails and the one from 576 applies.
    expect(carouselOptions(4, width, false)).toMatchObject({
      slidesPerView,
      virtual: { addSlidesBefore: extraSlides, addSlidesAfter: extraSlides },
    });
  });

  it('leaves no gap where there are fewer slides than places', () => {
    // The width alone would give three places; the smaller slide count wins.
    expect(carouselOptions(2, 1440, false).slidesPerView).toBe(2);
  });

  it.each([
    { slides: 1, reducedMotion: false, moves: false, autoplay: false },
    { slides: 2, reducedMotion: false, moves: true, autoplay: { delay: 5000, disableOnInteraction: false } },
    { slides: 2, reducedMotion: true, moves: true, autoplay: false },
  ])(
    'moves $slides slides by hand: $moves, by itself: $autoplay',
    ({ slides, reducedMotion, moves, autoplay }) => {
      const options = carouselOptions(slides, 360, reducedMotion);
      // Pagination is either false or an options object, so it is reduced to a boolean here.
      // Autoplay is compared whole, including its delay.
      expect([options.allowTouchMove, !!options.pagination, options.autoplay]).toEqual([
        moves,
        moves,
        autoplay,
      ]);
    },
  );
});

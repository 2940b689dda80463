import type { SwiperOptions } from 'swiper/types';

/** Only the caller moves the slides. A finger that slips on a button still taps it. */
export const STEP_BY_STEP: SwiperOptions = {
  allowTouchMove: false,
  simulateTouch: false,
  preventClicks: false,
  preventClicksPropagation: false,
  // What has the focus in the step before would take everybody back there.
  a11y: { scrollOnFocus: false, wrapperLiveRegion: false },
};

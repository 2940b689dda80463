const PHASE = 150;
const SLIDE = 300;

/** Paging with a tap: the old days step aside and fade, then the new ones come in from where the user is going. */
export function turnPage(leaving: HTMLElement, arriving: HTMLElement, direction: -1 | 1): void {
  const shift = (percent: number) => `translateX(${percent * direction}%)`;
  // The old days already stand beside the new ones: they are drawn a full width back, in their old place.
  animate(leaving, [{ transform: shift(100) }, { transform: shift(97), opacity: 0 }], { duration: PHASE });
  animate(arriving, [{ transform: shift(3), opacity: 0 }, {}], {
    duration: PHASE,
    delay: PHASE,
    fill: 'backwards',
  });
}

/** Lets the panes glide from where the finger left them to their place. */
export function slideIntoPlace(panes: HTMLElement, distance: number): void {
  animate(panes, [{ transform: `translateX(${distance}px)` }, {}], { duration: SLIDE, easing: 'ease-out' });
}

/** Keeps what stands below from jumping when the new days need more or less room. */
export function easeHeight(element: HTMLElement, from: number): void {
  const to = element.offsetHeight;
  if (from !== to) {
    animate(element, [{ height: `${from}px` }, { height: `${to}px` }], {
      duration: SLIDE,
      easing: 'ease-out',
    });
  }
}

export function fadeIn(
  element: HTMLElement | undefined,
  options: KeyframeAnimationOptions = { duration: SLIDE },
): void {
  animate(element, [{ opacity: 0 }, {}], options);
}

function animate(
  element: HTMLElement | undefined,
  keyframes: Keyframe[],
  options: KeyframeAnimationOptions,
): void {
  if (!matchMedia('(prefers-reduced-motion: reduce)').matches) element?.animate(keyframes, options);
}

interface SmoothScrollOptions {
  /** In milliseconds. */
  duration?: number;
  /** Leaves the animation to the web view. */
  native?: boolean;
}

/** Scrolls a row sideways and returns a function that stops it on its way. */
export function smoothScroll(
  element: HTMLElement,
  left: number,
  { duration = 300, native = false }: SmoothScrollOptions = {},
): () => void {
  let frame = 0;
  if (duration <= 0 || prefersReducedMotion()) {
    element.scrollLeft = left;
  } else if (native) {
    element.scrollTo({ left, behavior: 'smooth' });
  } else {
    const from = element.scrollLeft;
    let start: number | undefined;
    const step = (now: number) => {
      start ??= now;
      const progress = Math.min(1, (now - start) / duration);
      element.scrollLeft = from + easeInOut(progress) * (left - from);
      if (progress < 1) frame = requestAnimationFrame(step);
    };
    frame = requestAnimationFrame(step);
  }
  return () => cancelAnimationFrame(frame);
}

export function prefersReducedMotion(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches;
}

function easeInOut(progress: number): number {
  return progress < 0.5 ? 4 * progress ** 3 : 1 - 4 * (1 - progress) ** 3;
}

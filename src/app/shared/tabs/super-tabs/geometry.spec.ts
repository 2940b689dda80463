/*
 * Checks the pure functions behind the swipeable tabs with tables of plain numbers. Many rows come
 * in pairs that sit on either side of a limit.
 */
import { describe, expect, it } from 'vitest';
import { findIndicatorSpan, findNextTab, isDrag, isInSideMenuZone } from './geometry';
import type { SuperTabsConfig } from './super-tabs-config';
import { DEFAULT_CONFIG } from './super-tabs-config';

const point = (clientX: number, clientY: number) => ({ clientX, clientY });

// The default angle is 40 degrees, with a cosine of about 0.7660. A move by (100, 83) has the
// ratio 100 / 129.96 = 0.7695 and passes; (100, 84) has 0.7657 and fails. Without any movement the
// ratio is 0 / 0, and a comparison with NaN is false.
describe('isDrag', () => {
  it.each([
    { name: 'far enough', to: [20, 0], expected: true },
    { name: 'to the left', to: [-20, 0], expected: true },
    { name: 'too near', to: [19, 0], expected: false },
    { name: 'up and down', to: [0, 200], expected: false },
    { name: 'below the angle', to: [100, 83], expected: true },
    { name: 'above the angle', to: [100, 84], expected: false },
    { name: 'at the angle', to: [100, 100], maxDragAngle: 45, expected: false },
    { name: 'nowhere', to: [0, 0], dragThreshold: 0, expected: false },
  ])('$name: $expected', ({ to: [x, y], expected, ...config }) => {
    // What is left of a row, such as `maxDragAngle`, overrides the defaults.
    expect(isDrag(point(50, 50), point(50 + x, 50 + y), { ...DEFAULT_CONFIG, ...config })).toBe(expected);
  });
});

describe('isInSideMenuZone', () => {
  // The answers are for x = 49, 50 and 341 in a width of 390. With the default threshold of 50,
  // the left zone ends below 50 and the right one begins above 340, so 50 is in neither.
  const cases: [SuperTabsConfig, boolean[]][] = [
    [{}, [false, false, false]],
    [{ sideMenu: 'left' }, [true, false, false]],
    [{ sideMenu: 'right' }, [false, false, true]],
    [{ sideMenu: 'both' }, [true, false, true]],
    [{ sideMenu: 'right', sideMenuThreshold: 400 }, [true, true, true]],
  ];
  it.each(cases)('%o', (config, expected) => {
    const settings = { ...DEFAULT_CONFIG, ...config };
    expect([49, 50, 341].map((x) => isInSideMenuZone(x, 390, settings))).toEqual(expected);
  });
});

// At position 1.1 the nearest tab is still the active one, so the direction of a short swipe
// decides: 1 - sign(-40) = 2. At 1.6 rounding already gives 2, and no further step is added.
describe('findNextTab', () => {
  it.each([
    { name: 'a long swipe of less than half a page', position: 1.4, isShort: false, expected: 1 },
    { name: 'a long swipe of more than half a page', position: 1.6, isShort: false, expected: 2 },
    { name: 'a short swipe to the left', position: 1.1, isShort: true, expected: 2 },
    { name: 'a short swipe to the right', position: 0.9, distance: 40, isShort: true, expected: 0 },
    { name: 'a short swipe over half a page', position: 1.6, isShort: true, expected: 2 },
    { name: 'a short swipe back to its start', position: 1, distance: 0, isShort: true, expected: 1 },
    { name: 'beyond the first tab', activeIndex: 0, position: 0, distance: 40, isShort: true, expected: 0 },
    { name: 'beyond the last tab', activeIndex: 2, position: 2, isShort: true, expected: 2 },
  ])('$name leads to tab $expected', ({ activeIndex = 1, distance = -40, position, isShort, expected }) => {
    expect(findNextTab({ activeIndex, distance, position, isShort }, 3)).toBe(expected);
  });
});

describe('findIndicatorSpan', () => {
  const buttons = [
    { left: 16, width: 60 },
    { left: 88, width: 100 },
  ];
  // Halfway, left is 16 + 0.5 * 72 = 52 and width is 60 + 0.5 * 40 = 80. At 1.5 there is no button
  // 2 to lean on.
  it.each([
    [0, { left: 16, width: 60 }],
    [0.5, { left: 52, width: 80 }],
    [1, { left: 88, width: 100 }],
    [1.5, undefined],
  ])('at %s', (index, expected) => {
    expect(findIndicatorSpan(buttons, index)).toEqual(expected);
  });
});

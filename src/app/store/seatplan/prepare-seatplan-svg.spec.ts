/*
 * Checks that a drawing gets the zoom group and the light grey, that one which already has the
 * group is not wrapped twice, and that a missing drawing becomes an empty string.
 */
import { expect, it } from 'vitest';
import { prepareSeatplanSvg } from './prepare-seatplan-svg';

it.each([
  [
    '<?xml version="1.0"?><svg\n width="9"><rect fill="#c8c8cf"/></svg>',
    '<?xml version="1.0"?><svg\n width="9"><g id="zoomLayer"><rect fill="#e0e0e0"/></g></svg>',
  ],
  [
    '<svg width="9"><g id="zoomLayer"><path stroke="#c0c0c0" fill="#c8c8c8"/></g></svg>',
    '<svg width="9"><g id="zoomLayer"><path stroke="#e0e0e0" fill="#e0e0e0"/></g></svg>',
  ],
  [undefined, ''],
])('prepares %s', (svg, expected) => {
  expect(prepareSeatplanSvg(svg)).toBe(expected);
});

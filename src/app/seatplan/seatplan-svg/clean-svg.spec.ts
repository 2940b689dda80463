/*
 * Feeds one drawing with scripts, links, foreign references and page-wide styles to cleanSvg, and
 * compares what is left in two steps: first the style sheet, then the markup.
 */
import { expect, it } from 'vitest';
import { cleanSvg } from './clean-svg';

it('keeps the drawing of a house and nothing that acts', () => {
  const container = document.createElement('div');
  container.append(
    cleanSvg(`<?xml version="1.0"?>
      <svg viewBox="0 0 9 9" onload="alert(1)">
        <style>
          @import "https://elsewhere.example/a.css";
          .row, text { fill: red }
          body { display: none }
        </style>
        <script>alert(1)</script>
        <clipPath id="hall"><use xlink:href="#floor" /></clipPath>
        <g id="floor" class="row" style="opacity: 0.5" data-sectionid="7" onclick="alert(1)"><text>Row 1</text></g>
        <a href="javascript:alert(1)"><path id="box" d="M0 0h9" /></a>
        <image href="data:image/png;base64,AA==" /><use href="#box" />
        <use href="https://elsewhere.example/a.svg#b" />
        <foreignObject><iframe src="https://elsewhere.example"></iframe></foreignObject>
      </svg>`),
  );
  // The import is gone, being no style rule, and :is() holds a selector list together, so that the
  // container's id applies to "text" as well as to ".row".
  const style = container.querySelector('style')!;
  expect(style.textContent).toBe(
    '#seatplanSvgContainer :is(.row, text) { fill: red; }\n#seatplanSvgContainer :is(body) { display: none; }',
  );
  // Taken out once checked, so that the rest can be compared as one string, without the line
  // breaks and indentation of the input.
  style.remove();
  expect(container.innerHTML.replace(/\s*\n\s*/g, '')).toBe(
    '<svg viewBox="0 0 9 9">' +
      '<clipPath id="hall"><use xlink:href="#floor"></use></clipPath>' +
      '<g id="floor" class="row" style="opacity: 0.5" data-sectionid="7"><text>Row 1</text></g>' +
      '<path id="box" d="M0 0h9"></path>' +
      '<image href="data:image/png;base64,AA=="></image><use href="#box"></use>' +
      '</svg>',
  );
});

import DOMPurify from 'dompurify';
import { PLAN_CONTAINER } from '../drawing/plan-elements';

/**
 * The drawing of a house, without anything that runs code or leads out of the app. Pictures and fonts from elsewhere are
 * the business of the page's Content-Security-Policy.
 */
export function cleanSvg(svg: string): DocumentFragment {
  const drawing = DOMPurify.sanitize(svg, {
    USE_PROFILES: { svg: true },
    // Drawing programs cut out shapes with it.
    ADD_TAGS: ['use'],
    FORBID_TAGS: ['a'],
    RETURN_DOM_FRAGMENT: true,
  })!;
  for (const copy of drawing.querySelectorAll('use')) {
    if (!copy.href.baseVal.startsWith('#')) copy.remove();
  }
  for (const style of drawing.querySelectorAll('style')) style.textContent = keepInside(style.textContent);
  return drawing;
}

/** Without this, the styles of a drawing would hold for the whole page. */
function keepInside(css: string): string {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  const rules = [...sheet.cssRules].filter((rule) => rule instanceof CSSStyleRule);
  return rules
    .map(({ selectorText, style }) => `#${PLAN_CONTAINER} :is(${selectorText}) { ${style.cssText} }`)
    .join('\n');
}

/*
 * Checks what is left of a text's markup after the pipe. The cases cover formatting and links that
 * must stay, places that get another attribute, wide tables, and elements, handlers and addresses
 * that must go.
 */
import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { describe, expect, it } from 'vitest';
import { SafeHtmlPipe } from './safe-html.pipe';

describe('SafeHtmlPipe', () => {
  // The pipe returns a wrapped value. Sanitising it for the HTML context unwraps it without
  // another change, so the tests see just the markup the pipe made.
  function clean(html: string | undefined): string | null {
    const pipe = TestBed.runInInjectionContext(() => new SafeHtmlPipe());
    return TestBed.inject(DomSanitizer).sanitize(SecurityContext.HTML, pipe.transform(html));
  }

  it.each([
    'Für dich &amp; <b>alle</b><br><strong>anderen</strong>',
    '<a href="/app/home" target="_blank">Start</a> <a href="mailto:kasse@example.test">E-Mail</a>',
    '<span class="link" style="color: red; font-family: &quot;DM Sans&quot;">Karten</span>',
    '<h2>Besetzung</h2><ul><li><i>Tosca</i></li></ul><img src="https://images.example.test/a.jpg" alt="a">',
  ])('keeps %s', (html) => {
    expect(clean(html)).toBe(html);
  });

  it('keeps the places that links in the text lead to', () => {
    expect(clean('<a href="#b">Teil 2</a><h2 id="b">Teil 2</h2><a name="c"></a>')).toBe(
      '<a href="#b">Teil 2</a><h2 data-place="b">Teil 2</h2><a data-place="c"></a>',
    );
  });

  it('lets a wide table scroll in a page that keeps its width', () => {
    const page = document.createElement('div');
    page.style.cssText = 'width: 300px; overflow-wrap: anywhere';
    const row = `<tr>${'<td>Vorstellung</td>'.repeat(9)}</tr>`;
    page.innerHTML = clean(`<p>Preise</p><table><tbody>${row}</tbody></table>`)!;
    // Widths are only measured for elements in the document; detached, they would all be 0.
    document.body.append(page);
    const { clientWidth, scrollWidth } = page.querySelector('table')!.parentElement!;
    // The table's parent is the scrolling frame. It stays as wide as the page and takes up the
    // overflow, so the page itself has nothing to scroll.
    expect([page.scrollWidth, clientWidth]).toEqual([300, 300]);
    // The page would let words break anywhere, which could squeeze the nine columns into 300 px.
    // More than 500 px shows that the words stayed whole.
    expect(scrollWidth).toBeGreaterThan(500);
    page.remove();
  });

  it.each([
    ['a script', 'Eins<script>alert(1)</script>', 'Eins'],
    ['a style sheet', '<style>b { color: red }</style>Eins', 'Eins'],
    ['a frame', '<iframe src="https://example.test">Zwei</iframe>Eins', 'Eins'],
    ['an embedded object', '<object data="a.swf"><p>Zwei</p></object>Eins', 'Eins'],
    [
      'an event handler',
      '<b onclick="alert(1)" style="color: red">Eins</b>',
      '<b style="color: red">Eins</b>',
    ],
    ['all of an absent text', undefined, ''],
  ])('removes %s', (_, html, expected) => {
    expect(clean(html)).toBe(expected);
  });

  // Upper case, a leading space, a line break and a character reference don't keep a browser from
  // reading the address as a script.
  it.each([
    'javascript:alert(1)',
    ' JavaScript:alert(1)',
    'java\nscript:alert(1)',
    '&#106;avascript:alert(1)',
  ])('never leads to %s', (href) => {
    expect(clean(`<a href="${href}">Eins</a><img src="${href}">`)).toBe('<a>Eins</a><img>');
  });
});

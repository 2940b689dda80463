import type { PipeTransform } from '@angular/core';
import { inject, Pipe, SecurityContext } from '@angular/core';
import type { SafeHtml } from '@angular/platform-browser';
import { DomSanitizer } from '@angular/platform-browser';

/** Attributes of table cells that Angular's sanitiser lets pass and that no text uses. */
const STYLE_IN_DISGUISE = 'abbr';
const PLACE_IN_DISGUISE = 'axis';

/** Texts of the back end and the dictionaries, with their markup but without anything that runs code. */
@Pipe({ name: 'safeHtml' })
export class SafeHtmlPipe implements PipeTransform {
  private readonly sanitizer = inject(DomSanitizer);

  transform(html: string | null | undefined): SafeHtml {
    // Most titles are plain text, and a feed is full of them.
    const safe = html?.includes('<') ? this.sanitize(html) : (html ?? '');
    return this.sanitizer.bypassSecurityTrustHtml(safe);
  }

  /**
   * Angular's sanitiser would also drop the colours and sizes that editors give their texts, and the places that links
   * in the same text lead to. Such a place is named in `data-place`, as its id could be one of the app's own.
   */
  private sanitize(html: string): string {
    const dirty = parse(html);
    dirty.content.querySelectorAll('iframe, object, embed').forEach((element) => element.remove());
    renameAttribute(dirty, 'style', STYLE_IN_DISGUISE);
    renameAttribute(dirty, 'name', PLACE_IN_DISGUISE);
    renameAttribute(dirty, 'id', PLACE_IN_DISGUISE);

    const clean = parse(this.sanitizer.sanitize(SecurityContext.HTML, dirty.innerHTML) ?? '');
    renameAttribute(clean, STYLE_IN_DISGUISE, 'style');
    renameAttribute(clean, PLACE_IN_DISGUISE, 'data-place');
    // Angular's sanitiser only prefixes addresses that would run a script with "unsafe:".
    clean.content.querySelectorAll('[href^="unsafe:"]').forEach((link) => link.removeAttribute('href'));
    clean.content.querySelectorAll('[src^="unsafe:"]').forEach((image) => image.removeAttribute('src'));
    clean.content.querySelectorAll('table:not(table table)').forEach(letScroll);
    return clean.innerHTML;
  }
}

/** Inside a template nothing runs and nothing loads. */
function parse(html: string): HTMLTemplateElement {
  const template = document.createElement('template');
  template.innerHTML = html;
  return template;
}

/** Lets a wide table scroll by itself, as the page would cut it off. No word is broken to make it narrower. */
function letScroll(table: Element): void {
  const frame = document.createElement('div');
  frame.style.cssText = 'overflow-x: auto; overflow-wrap: break-word';
  table.replaceWith(frame);
  frame.append(table);
}

function renameAttribute({ content }: HTMLTemplateElement, from: string, to: string): void {
  for (const element of content.querySelectorAll(`[${from}]`)) {
    element.setAttribute(to, element.getAttribute(from) ?? '');
    element.removeAttribute(from);
  }
}

/*
 * Clicks links in a piece of HTML and checks which way each click goes: to the router, to a new
 * window, to a place in the text, nowhere, or on to the web view. `navigateByUrl` and
 * `window.open` are replaced, so the tests can read their arguments without leaving the page. A
 * listener on the window notes whether the click's default action was prevented, which tells a
 * refused link from one left to the web view.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { MockInstance } from 'vitest';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { TAPPED } from '../routes/dead-end.service';
import { LinkClickService } from './link-click.service';

describe('LinkClickService', () => {
  const navigateByUrl = vi.fn(() => Promise.resolve(true));
  let open: MockInstance<typeof window.open>;
  const text = document.createElement('div');
  let isLeftToTheWebView: boolean;

  /** Runs after the app's own handler, and keeps the test's page from going anywhere. */
  const stayHere = (click: Event) => {
    isLeftToTheWebView = !click.defaultPrevented;
    click.preventDefault();
  };

  beforeEach(() => {
    vi.clearAllMocks();
    // Keeps real windows from opening, and returns null as the browser does with `noopener`.
    open = vi.spyOn(window, 'open').mockReturnValue(null);
    // The text has to be in the document, or its clicks would not bubble up to the window.
    document.body.append(text);
    window.addEventListener('click', stayHere);
    TestBed.configureTestingModule({
      providers: [{ provide: Router, useValue: { navigateByUrl } }],
    });
    TestBed.inject(LinkClickService).overrideSystemLinkBehaviour();
  });
  afterEach(() => {
    open.mockRestore();
    text.remove();
    window.removeEventListener('click', stayHere);
  });

  it.each<{ html: string; route?: string; opened?: string; isRefused?: boolean }>([
    { html: '<a href="/app/home/faq">FAQ</a>', route: 'app/home/faq' },
    { html: '<a href="/app/home/faq"><b>FAQ</b></a>', route: 'app/home/faq' },
    {
      html: '<a href="https://host.test/?tel:" target="_blank"><b>Host</b></a>',
      opened: 'https://host.test/?tel:',
    },
    { html: '<a href="https://host.test/" target="_system">Host</a>', opened: 'https://host.test/' },
    ...['', 'target="_self"', 'target="frame"', 'download'].map((attribute) => ({
      html: `<a href="https://host.test/" ${attribute}>Host</a>`,
      opened: 'https://host.test/',
    })),
    { html: '<a href=" www.host.test/a">Host</a>', opened: 'https://www.host.test/a' },
    { html: '<a href="/app/home/faq" target="_self">FAQ</a>', route: 'app/home/faq' },
    { html: '<map><area href="https://host.test/" /></map>', opened: 'https://host.test/' },
    { html: '<a href="intent://pay#Intent;end" target="_self">Pay</a>', isRefused: true },
    { html: '<a href="sms:900" target="_blank">Text</a>', isRefused: true },
    { html: '<a href="mailto:box-office@host.test">Mail</a>' },
    { html: '<a href="tel:+4930123" target="_blank">Call</a>' },
    { html: '<a href="/ticket.pdf" download>Ticket</a>' },
    { html: '<a>No link</a>' },
    { html: '<b>No link</b>' },
  ])('follows $html', ({ html, route, opened, isRefused }) => {
    text.innerHTML = html;
    // Prefers the `<b>` inside a link, so that the click's target is a child and the link has to
    // be found from there.
    (text.querySelector('b') ?? text.querySelector<HTMLElement>('a, area'))!.click();

    // Compares the whole list of calls, so a second navigation or an unexpected one fails as well.
    expect(navigateByUrl.mock.calls).toEqual(route ? [[route, TAPPED]] : []);
    expect(open.mock.calls).toEqual(opened ? [[opened, '_blank', 'noopener']] : []);
    expect(isLeftToTheWebView).toBe(!route && !opened && !isRefused);
  });

  it('scrolls to a place in the same text, and nowhere if there is none', () => {
    const scroll = vi.spyOn(Element.prototype, 'scrollIntoView').mockReturnValue();
    text.innerHTML = '<a href="#b">2</a><a href="#c">3</a><h2 data-place="b">2</h2>';
    text.querySelectorAll('a').forEach((link) => link.click());

    // `contexts` holds the element that each call was made on. `#b` finds the heading by its
    // `data-place`, while `#c` finds nothing and adds no entry.
    expect(scroll.mock.contexts).toEqual([text.querySelector('h2')]);
    expect(navigateByUrl).not.toHaveBeenCalled();
    // Holds the result of the last click, the one on `#c`: a link without a place is also kept
    // from the web view.
    expect(isLeftToTheWebView).toBe(false);
  });

  it('closes the modal from which a link leads to a page', () => {
    text.innerHTML = '<ion-modal><a href="/app/home/faq">FAQ</a></ion-modal>';
    const dismiss = vi.fn();
    // Gives the element a `dismiss` of its own to count, so the test needs no working modal.
    Object.assign(text.querySelector('ion-modal')!, { dismiss });
    text.querySelector('a')!.click();

    expect(dismiss).toHaveBeenCalledOnce();
    expect(navigateByUrl).toHaveBeenCalledOnce();
  });

  it('leaves a click alone that somebody has dealt with', () => {
    text.innerHTML = '<a href="/app/home/faq">FAQ</a>';
    const link = text.querySelector('a')!;
    // Runs on the link itself, before the click bubbles up to handlers further out, which then
    // find its default already prevented.
    link.addEventListener('click', (click) => click.preventDefault());
    link.click();

    expect(navigateByUrl).not.toHaveBeenCalled();
  });
});

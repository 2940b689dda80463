import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import { LinkClickService } from './link-click.service';

describe('LinkClickService', () => {
  const navigateByUrl = vi.fn(() => Promise.resolve(true));
  const open = vi.fn(() => Promise.resolve());
  const text = document.createElement('div');
  let isLeftToTheWebView: boolean;

  /** Runs after the app's own handler, and keeps the test's page from going anywhere. */
  const stayHere = (click: Event) => {
    isLeftToTheWebView = !click.defaultPrevented;
    click.preventDefault();
  };

  beforeEach(() => {
    vi.clearAllMocks();
    document.body.append(text);
    window.addEventListener('click', stayHere);
    TestBed.configureTestingModule({
      providers: [
        { provide: Router, useValue: { navigateByUrl } },
        { provide: SystemBrowserPort, useValue: { open } },
      ],
    });
    TestBed.inject(LinkClickService).overrideSystemLinkBehaviour();
  });
  afterEach(() => {
    text.remove();
    window.removeEventListener('click', stayHere);
  });

  it.each([
    { html: '<a href="/app/home/faq">FAQ</a>', route: 'app/home/faq' },
    { html: '<a href="/app/home/faq"><b>FAQ</b></a>', route: 'app/home/faq' },
    {
      html: '<a href="https://host.test/?tel:" target="_blank"><b>Host</b></a>',
      opened: 'https://host.test/?tel:',
    },
    { html: '<a href="https://host.test/" target="_system">Host</a>', opened: 'https://host.test/' },
    { html: '<a href="https://host.test/" target="frame">Host</a>' },
    { html: '<a href="mailto:box-office@host.test">Mail</a>' },
    { html: '<a href="tel:+4930123" target="_blank">Call</a>' },
    { html: '<a href="/ticket.pdf" download>Ticket</a>' },
    { html: '<a>No link</a>' },
    { html: '<b>No link</b>' },
  ])('follows $html', ({ html, route, opened }) => {
    text.innerHTML = html;
    (text.querySelector('b') ?? text.querySelector('a'))!.click();

    expect(navigateByUrl.mock.calls).toEqual(route ? [[route]] : []);
    expect(open.mock.calls).toEqual(opened ? [[opened]] : []);
    expect(isLeftToTheWebView).toBe(!route && !opened);
  });

  it('leaves a click alone that somebody has dealt with', () => {
    text.innerHTML = '<a href="/app/home/faq">FAQ</a>';
    const link = text.querySelector('a')!;
    link.addEventListener('click', (click) => click.preventDefault());
    link.click();

    expect(navigateByUrl).not.toHaveBeenCalled();
  });
});

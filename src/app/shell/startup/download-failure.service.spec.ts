/*
 * Lets a lazy route fail to load and checks whether the service starts the app anew or just shows
 * a toast. What `ask` returns in place of `fetch` decides this: it is the server's answer to the
 * question whether the running main script still exists. The setup puts such a script into the
 * document and starts `watch` before a test navigates or dispatches anything.
 */
import { Location } from '@angular/common';
import { provideLocationMocks } from '@angular/common/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { RUNTIME } from '@app/core/platform/runtime';
import { WebViewPort } from '@app/core/platform/web-view.port';
import { showToast } from '@app/store/overlays/toast.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { DownloadFailureService } from './download-failure.service';

const PAGE = '<!doctype html>';
/**
 * The content type matters here, not the body: the service takes an HTML answer to mean that the
 * script is gone, even with status 200.
 */
const page = (status: number) => new Response(PAGE, { status, headers: { 'Content-Type': 'text/html' } });
const script = () => new Response('', { headers: { 'Content-Type': 'text/javascript' } });

describe('DownloadFailureService', () => {
  const reload = vi.fn();
  const ask = vi.fn<typeof fetch>();
  const runtime = { isNative: false, platform: 'android', isTablet: false };

  beforeEach(() => {
    vi.clearAllMocks();
    // The service notes here which main script it has already replaced. A leftover entry would
    // keep the next test from reloading.
    sessionStorage.clear();
    runtime.isNative = false;
    vi.stubGlobal('fetch', ask);
    const main = document.body.appendChild(document.createElement('script'));
    // Set before `src`, so that the browser takes the element for data and doesn't try to load the
    // script.
    main.type = 'text/plain';
    main.setAttribute('src', 'main-old.js');
    onTestFinished(() => {
      main.remove();
      vi.unstubAllGlobals();
    });

    // The service recognises a failed import by the error's type and by words in its message, so
    // both have to match what a browser throws.
    const loadComponent = () =>
      Promise.reject(new TypeError('Failed to fetch dynamically imported module: chunk-old.js'));
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        provideRouter([{ path: 'events/:id', loadComponent }]),
        provideLocationMocks(),
        { provide: RUNTIME, useValue: runtime },
        { provide: WebViewPort, useValue: { reload } },
      ],
    });
    TestBed.inject(DownloadFailureService).watch();
  });

  // The navigation's promise rejects when the route can't load. The service learns of it from the
  // router's event, so the rejection can be dropped here.
  const openPage = () =>
    TestBed.inject(Router)
      .navigateByUrl('/events/5?from=feed')
      .catch(() => undefined);
  /** Long enough for what follows from an answer. */
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  it.each([
    { server: 'has lost the script', answer: () => page(404) },
    { server: 'has the start page in its place', answer: () => page(200) },
  ])('opens the page in the new release, once, if the server $server', async ({ answer }) => {
    ask.mockImplementation(() => Promise.resolve(answer()));
    await openPage();
    await expect.poll(() => reload.mock.calls.length).toBe(1);
    expect(ask.mock.calls[0][0]).toMatch(/\/main-old\.js$/);
    // The failed navigation never reached this address. The service sets it before the reload, so
    // that the app starts on the page the user wanted.
    expect(TestBed.inject(Location).path()).toBe('/events/5?from=feed');

    // The main script is now noted in the session storage, so a second failure no longer counts as
    // an old release.
    TestBed.inject(Store).dispatch(showToast('loading.failed'));
    await settled();
    expect(reload).toHaveBeenCalledOnce();
  });

  it('starts anew, too, where an effect says that its service could not be loaded', async () => {
    ask.mockResolvedValue(page(404));
    TestBed.inject(Store).dispatch(showToast('event.saved'));
    expect(ask).not.toHaveBeenCalled();
    TestBed.inject(Store).dispatch(showToast('loading.failed'));
    await expect.poll(() => reload.mock.calls.length).toBe(1);
  });

  // The first answer makes the check itself fail, which the service swallows. A 503 is neither 404
  // nor 410 and not ok, so it says nothing about the release. A JavaScript answer shows that the
  // main script is still there. On a phone even a 404 must not matter.
  it.each([
    { reason: 'the network is gone', answer: () => Promise.reject(new TypeError('Failed to fetch')) },
    { reason: 'the server is overrun', answer: () => Promise.resolve(page(503)) },
    { reason: 'only that file is missing', answer: () => Promise.resolve(script()) },
    { reason: 'the files lie on the phone', answer: () => Promise.resolve(page(404)), isNative: true },
  ])('only says so if $reason', async ({ answer, isNative = false }) => {
    runtime.isNative = isNative;
    ask.mockImplementation(answer);
    const actions = recordActions();
    await openPage();
    await settled();

    expect(actions).toEqual([showToast('loading.failed')]);
    expect(reload).not.toHaveBeenCalled();
  });
});

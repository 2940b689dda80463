/*
 * Runs the file provider against a faked HTTP back end and checks what is written to the device,
 * which headers go out and how failures surface. The outer beforeEach builds a fresh Android setup
 * for each test; a test that needs another platform or configuration calls start again, which
 * replaces both files and http. A download sends its request before it returns its promise, so a
 * test starts it, answers the request and only then awaits the result.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Directory } from '@capacitor/filesystem';
import { Filesystem } from '@capacitor/filesystem';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ANSWER_TIMEOUT_MS } from '@app/core/http/api';
import { RUNTIME } from '@app/core/platform/runtime';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { provideTestApp } from '@testing/app';
import type { TestConfig } from '@testing/saleschannel-config';
import { FileProvider } from './file.provider';

const PASS = 'https://api.example.test/rest/order/external/1/2/3/wallet';

describe('FileProvider', () => {
  let files: FileProvider;
  let http: HttpTestingController;

  function start(config?: TestConfig, platform = 'android'): void {
    // The beforeEach has already injected from a module, and Angular refuses to configure one that
    // is in use.
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config }),
        { provide: RUNTIME, useValue: { isNative: true, platform, isTablet: false } },
      ],
    });
    files = TestBed.inject(FileProvider);
    http = TestBed.inject(HttpTestingController);
  }
  const signIn = () => {
    const cookies = { MARVAL_COOKIE: 'session', SECURITY_REMEMBER_ME_COOKIE: 'token' };
    TestBed.inject<Store>(Store).dispatch(CookiesActions.setCookies({ cookies }));
  };
  // Fails unless exactly one request to this address is open, so it also proves that nothing was
  // asked for twice.
  const answer = (url: string, content: string) => http.expectOne(url).flush(new Blob([content]));
  // Without an encoding, readFile gives base64. Decoding it to one character per byte lets binary
  // content be compared.
  const read = async (path: string, directory: string) =>
    atob((await Filesystem.readFile({ path, directory: directory as Directory })).data as string);

  beforeEach(() => start());

  it.each([
    ['ios', 'DOCUMENTS'],
    ['android', 'EXTERNAL_CACHE'],
  ])('replaces the file of the last download on %s', async (platform, directory) => {
    start({}, platform);
    // The second pass has 8 bytes and the first 25, so remains of the first would show if the file
    // were not replaced as a whole. The zero byte would reveal content that is treated as text.
    for (const content of ['the first and longer pass', 'pass \u0000 2']) {
      const download = files.download(PASS, 'ticket.pkpass');
      answer(PASS, content);
      expect(await download).toEqual({ nativeURL: `/${directory}/ticket.pkpass` });
    }
    expect(await read('ticket.pkpass', directory)).toBe('pass \u0000 2');
  });

  it('gives several files in the order of the list, whichever arrives first', async () => {
    const list = ['a', 'b'].map((name) => ({ url: `https://files.test/${name}`, name: `${name}.pdf` }));
    const download = files.downloadMulti(list);
    // Answered against the order of the list: the result has to follow the list and not the
    // arrival.
    answer('https://files.test/b', 'B');
    answer('https://files.test/a', 'A');
    const addresses = (await download).map(({ nativeURL }) => nativeURL);
    expect(addresses).toEqual(['/EXTERNAL_CACHE/a.pdf', '/EXTERNAL_CACHE/b.pdf']);
  });

  // Both kinds of slash separate folders, whatever the platform: '../../settings/x.pdf' is split
  // into four parts, of which only the last, 'x.pdf', is kept.
  it.each(['../../settings/x.pdf', '..\\x.pdf', '/x.pdf'])(
    'leaves the folder of "%s" aside',
    async (name) => {
      const download = files.download(PASS, name);
      answer(PASS, '');
      expect(await download).toEqual({ nativeURL: '/EXTERNAL_CACHE/x.pdf' });
    },
  );

  // 'tickets/' ends in an empty part and 'tickets\..' in '..', neither of which can name a file.
  it.each(['', '..', 'tickets/', 'tickets\\..'])('fetches nothing for the name "%s"', async (name) => {
    await expect(files.download(PASS, name)).rejects.toThrow('names no file');
    // The name is checked before the request is made, so none may be left open here.
    http.verify();
  });

  describe('tells who is signed in', () => {
    const headersOf = (url: string) => {
      // Nobody answers this download. The catch keeps a late failure from surfacing as an
      // unhandled rejection.
      void files.download(url, 'x').catch(() => undefined);
      const { headers } = http.expectOne(url).request;
      // Collects all headers of the request, so that one too many fails the comparison just as a
      // missing one does.
      return Object.fromEntries(headers.keys().map((name) => [name, headers.get(name)]));
    };
    const channel = { MVSALESCHANNEL: 'lk' };
    const session = { ...channel, MVAUTHSI: 'session', MVAUTHSE: 'token' };
    // Relative base addresses are resolved against the document, so both come down to the origin
    // of the page. Only origins are compared, which is why '/files/1.pdf' there counts as our own
    // though it lies under neither path.
    const local = { BASE_API_URL: '/api', BASE_WWW_URL: '/www' };

    // The last three rows look much like the API's address but have another origin: a longer host
    // name, a host that follows the user part before the '@', and http in place of https.
    it.each<[string, TestConfig, object]>([
      ['https://api.example.test/files/1.pdf', {}, session],
      ['https://www.example.test/1.pdf', { BASE_WWW_URL: 'https://www.example.test' }, session],
      ['/api/order/external/1/2/3/wallet', local, session],
      [`${location.origin}/files/1.pdf`, local, session],
      ['https://files.example.test/1.pdf', {}, channel],
      ['https://api.example.test.evil.test/rest/1.pdf', {}, channel],
      ['https://api.example.test@evil.test/1.pdf', {}, channel],
      ['http://api.example.test/rest/1.pdf', {}, channel],
    ])('to our own hosts only: %s', (url, config, headers) => {
      start(config);
      // Has to follow start, which creates a new store without cookies.
      signIn();
      expect(headersOf(url)).toEqual(headers);
    });

    it('and what the back end expects of somebody without a session', () => {
      const nobody = btoa('default');
      expect(headersOf(PASS)).toEqual({ ...channel, MVAUTHSI: nobody, MVAUTHSE: nobody });
    });
  });

  it('fails with an error status, and with an answer that does not come', async () => {
    const refused = files.download(PASS, 'x');
    http.expectOne(PASS).flush(new Blob(['gone']), { status: 404, statusText: 'Not Found' });
    await expect(refused).rejects.toMatchObject({ status: 404 });

    // The fake clock must be in place before the download starts, or its timeout would run on the
    // real one.
    vi.useFakeTimers();
    // The expectation is attached before the time passes, so that the rejection finds a handler
    // when it comes.
    const silent = expect(files.download(PASS, 'x')).rejects.toThrow();
    const request = http.expectOne(PASS);
    await vi.advanceTimersByTimeAsync(ANSWER_TIMEOUT_MS);
    await silent;
    // The timeout unsubscribes from the request, which aborts it instead of leaving it open.
    expect(request.cancelled).toBe(true);
  });
});

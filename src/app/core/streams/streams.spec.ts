import type { Observable } from 'rxjs';
import { BehaviorSubject, exhaustMap, firstValueFrom, of, Subject, throwError } from 'rxjs';
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { forEachKey } from './for-each-key';
import { selectSnapshot } from './select-snapshot';
import { tapAsync } from './tap-async';
import { unlessDone } from './unless-done';
import { whenDownloadsRest } from './when-downloads-rest';

describe('selectSnapshot', () => {
  it('reads the current value, and nothing from a stream without one', () => {
    const silent = new Subject<number>();

    expect(selectSnapshot(new BehaviorSubject(3))).toBe(3);
    expect(selectSnapshot(silent)).toBeUndefined();
    expect(silent.observed).toBe(false);
  });
});

describe('forEachKey', () => {
  it('applies the rule for overlapping work to each key alone', () => {
    const requests = new Subject<{ id: number; answer$: Subject<string> }>();
    const send = (id: number) => {
      const answer$ = new Subject<string>();
      requests.next({ id, answer$ });
      return answer$;
    };
    const answers: string[] = [];
    requests
      .pipe(
        forEachKey(
          ({ id }) => id,
          exhaustMap(({ answer$ }) => answer$),
        ),
      )
      .subscribe((answer) => answers.push(answer));

    const first = send(1);
    expect(send(1).observed, 'ignored while the first is under way').toBe(false);
    send(2).next('other key');
    first.next('first');
    first.complete();
    send(1).next('later');
    expect(answers).toEqual(['other key', 'first', 'later']);
  });
});

describe('tapAsync', () => {
  it('passes a value on after its side effect, unless a newer one has come', async () => {
    const finish: (() => void)[] = [];
    const source = new Subject<string>();
    const passedOn: string[] = [];
    source
      .pipe(tapAsync(() => new Promise<void>((resolve) => finish.push(resolve))))
      .subscribe((value) => passedOn.push(value));

    source.next('old');
    source.next('new');
    finish[0]();
    await new Promise((resolve) => setTimeout(resolve));
    expect(passedOn).toEqual([]);

    finish[1]();
    await expect.poll(() => passedOn).toEqual(['new']);
  });

  it('fails with its side effect', async () => {
    const source = new Subject<string>();
    const failure = new Promise((resolve) => {
      source.pipe(tapAsync(() => Promise.reject(new Error('disk full')))).subscribe({ error: resolve });
    });

    source.next('value');

    await expect(failure).resolves.toEqual(new Error('disk full'));
  });
});

describe('unlessDone', () => {
  const failure = new Error('answer lost');
  it.each<{ what: string; look$: Observable<string | boolean | undefined>; outcome: object }>([
    { what: 'finds what has been made', look$: of('made'), outcome: { value: 'made' } },
    { what: 'finds that it is gone', look$: of(true), outcome: { value: true } },
    { what: 'finds nothing', look$: of(undefined), outcome: { reason: failure } },
    { what: 'finds that it is still there', look$: of(false), outcome: { reason: failure } },
    { what: 'fails as well', look$: throwError(() => new Error('offline')), outcome: { reason: failure } },
  ])('takes a call for failed unless the look afterwards says otherwise: it $what', async (row) => {
    const call$ = throwError(() => failure).pipe(unlessDone(() => row.look$));
    const [outcome] = await Promise.allSettled([firstValueFrom<unknown>(call$)]);
    expect(outcome).toMatchObject(row.outcome);
  });
});

describe('whenDownloadsRest', () => {
  it('starts its wait anew with every download', () => {
    let reportDownload!: () => void;
    const disconnect = vi.fn();
    vi.useFakeTimers();
    vi.stubGlobal('PerformanceObserver', function (report: () => void) {
      reportDownload = report;
      return { observe: vi.fn(), disconnect };
    });
    onTestFinished(() => void vi.useRealTimers().unstubAllGlobals());
    const rested = vi.fn();
    whenDownloadsRest().subscribe(rested);

    vi.advanceTimersByTime(2000);
    reportDownload();
    vi.advanceTimersByTime(2999);
    expect(rested).not.toHaveBeenCalled();

    vi.advanceTimersByTime(1);
    expect(rested).toHaveBeenCalledOnce();
    expect(disconnect).toHaveBeenCalled();
  });
});

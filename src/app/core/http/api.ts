import { HttpClient, HttpParams } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import { map, tap } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { QueryResult } from '@app/core/records';
import { NetworkPort } from '../platform/network.port';
import { renewOn } from '../streams';
import { buildHttpParams } from './http-params';
import type { MediaTypeName } from './media-type';
import { contentType } from './media-type';
import { tidyAnswer } from './tidy-answer';
import { unifyIds } from './unify-ids';

/** A call without an answer fails after this time. On a weak network a browser would go on waiting for minutes. */
export const ANSWER_TIMEOUT_MS = 30_000;
/** Seats and their prices come from the organiser's own system, which can take its time. */
export const BOX_OFFICE_TIMEOUT_MS = 60_000;
/** Uploading a photo takes longer than other calls. */
export const UPLOAD_TIMEOUT_MS = 60_000;

export interface CallOptions {
  /** A record follows the rules of `buildHttpParams`; ready-made `HttpParams` are sent as they are. */
  params?: object;
  /** Adds the edition's key to the query, as `salesChannelKey`. */
  withChannel?: boolean;
  type?: MediaTypeName;
  /** The answer is not parsed, so it may hold anything. */
  unread?: boolean;
  /** What an answer without content stands for, such as an empty list. Otherwise it counts as a failure. */
  empty?: unknown;
  /** The answer is laid over records that the app holds: a field that it doesn't name stays, and null takes one away. */
  isUpdate?: boolean;
  /** In milliseconds, for calls that take longer than others. */
  timeout?: number;
  /**
   * Whether the call changes something, as all but GET calls do by default. A call that only reads is made again when
   * the phone is back online or in another network, since it may hang in the old one.
   */
  changes?: boolean;
}

/** For the option `empty` of calls that give one page of a list. */
export const EMPTY_PAGE: QueryResult<never> = { items: [], resultsCount: 0, totalCount: 0 };

/** Calls the ticketing back end. A path begins with a slash and lies under the API's address. */
@Injectable({ providedIn: 'root' })
export class Api {
  private readonly http = inject(HttpClient);
  private readonly network = inject(NetworkPort);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  /** The edition's key, for calls that carry it in their body or under another name. */
  get channel(): string {
    return this.saleschannelConfig().SALESCHANNEL;
  }

  get<Answer = unknown>(path: string, options?: CallOptions): Observable<Answer> {
    return this.call('GET', path, null, options);
  }

  /** Gets a list that has no pages. Some back ends leave out an empty list, or send no content at all. */
  getList<Item>(path: string, options?: CallOptions): Observable<{ items: Item[] }> {
    return this.get<{ items?: Item[] }>(path, { empty: {}, ...options }).pipe(
      map(({ items = [] }) => ({ items })),
    );
  }

  post<Answer = unknown>(path: string, body: unknown, options?: CallOptions): Observable<Answer> {
    return this.call('POST', path, body, options);
  }

  put<Answer = unknown>(path: string, body: unknown, options?: CallOptions): Observable<Answer> {
    return this.call('PUT', path, body, options);
  }

  patch<Answer = unknown>(path: string, body: unknown, options?: CallOptions): Observable<Answer> {
    return this.call('PATCH', path, body, options);
  }

  delete<Answer = unknown>(path: string, options?: CallOptions): Observable<Answer> {
    return this.call('DELETE', path, null, options);
  }

  private call<Answer>(
    method: string,
    path: string,
    body: unknown,
    {
      params = {},
      withChannel,
      type,
      unread,
      empty,
      isUpdate,
      timeout = ANSWER_TIMEOUT_MS,
      changes = method !== 'GET',
    }: CallOptions = {},
  ): Observable<Answer> {
    const query = params instanceof HttpParams ? params : buildHttpParams(params);
    const call$ = this.http.request(method, this.saleschannelConfig().BASE_API_URL + path, {
      body,
      params: withChannel ? query.set('salesChannelKey', this.channel) : query,
      headers: type && contentType(type),
      responseType: unread ? 'text' : 'json',
      timeout,
    }) as Observable<Answer>;
    const answer$ = changes ? call$ : call$.pipe(renewOn(this.network.backOnline$));
    if (unread) return answer$.pipe(tap((answer) => refusePage(answer)));
    return answer$.pipe(
      map((answer) => tidyAnswer(answer ?? (empty as Answer), isUpdate)),
      tap((answer) => {
        // An action that carries nothing where a record belongs would break reducers, and with them the whole store.
        if (answer === undefined) throw new Error('The back end has answered nothing.');
        unifyIds(answer);
        const isPage =
          empty === EMPTY_PAGE || (answer && typeof answer === 'object' && 'resultsCount' in answer);
        if (isPage) completePage(answer as Partial<QueryResult<unknown>>);
      }),
    );
  }
}

/** During maintenance, a server in front of the back end may answer each call with a page, as if it had succeeded. */
function refusePage(answer: unknown): void {
  if (/^\s*<(!doctype|html)/i.test(String(answer))) throw new Error('A web page is no answer.');
}

/** Some back ends leave out a list that is empty, and some its counts, too. */
function completePage(page: Partial<QueryResult<unknown>>): void {
  page.items ??= [];
  page.resultsCount ??= page.items.length;
  if (!page.items.length) page.totalCount ??= 0;
}

/** Makes a call fail when its answer lacks a field that the app can't do without. The call can then be tried again. */
export const refuseWithout = <Answer extends object>(field: keyof Answer): MonoTypeOperatorFunction<Answer> =>
  tap((answer) => {
    if (answer[field] === undefined) throw new Error(`The back end has answered without "${String(field)}".`);
  });

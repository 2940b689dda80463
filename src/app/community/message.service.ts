/*
 * Reads, counts and updates the customer's messages through the shared Api, each method being a
 * single request. Nothing is kept here: callers get the answer as an observable and hold the state
 * themselves.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { Api, EMPTY_PAGE } from '@app/core/http/api';
import type { IsoDate, Message, MessageId, MessageType, QueryResult } from '@app/core/records';

interface MessageQuery {
  /** Only messages since then. */
  fromDate?: IsoDate;
  pageIndex?: number;
  pageSize?: number;
  types?: readonly MessageType[];
}

/**
 * Names one message and what changes about it.
 */
interface MessageUpdate {
  messageId: MessageId;
  clicked?: boolean;
  archived?: boolean;
}

/** The customer's inbox. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly api = inject(Api);

  /**
   * Leaves archived messages out, whatever the caller asks for.
   */
  fetchMessages$({ fromDate, pageIndex, pageSize, types }: MessageQuery): Observable<QueryResult<Message>> {
    return this.api.get('/messages', {
      params: { fromDate, pageIndex, pageSize, types, archived: false },
      type: 'appticketprice',
      withChannel: true,
      empty: EMPTY_PAGE,
    });
  }

  /**
   * New means not clicked yet. The caller gets only the count, not the items.
   */
  countNewMessages$({
    types,
  }: Pick<MessageQuery, 'types'>): Observable<Pick<QueryResult<Message>, 'resultsCount'>> {
    return this.api.get('/messages/count', {
      params: { clicked: false, minimal: true, types },
      type: 'appticketprice',
      withChannel: true,
      empty: EMPTY_PAGE,
    });
  }

  /**
   * The id goes into the path, and only the two flags into the body.
   */
  updateMessage$({ messageId, clicked, archived }: MessageUpdate): Observable<Message> {
    return this.api.patch(`/messages/${messageId}`, { clicked, archived }, { type: 'appticketprice' });
  }
}

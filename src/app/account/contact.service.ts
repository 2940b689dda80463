/*
 * Reads and changes the customer's saved contacts through the shared Api, one request per call.
 * Only deleting takes a second look: when it fails, the current list can still show that the
 * contact is gone.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import { Api } from '@app/core/http/api';
import type { Contact } from '@app/core/records';
import { unlessDone } from '@app/core/streams';

const PATH = '/v1/shop/contacts';

/** The people whose data the customer has given for a ticket. */
@Injectable({ providedIn: 'root' })
export class ContactService {
  private readonly api = inject(Api);

  getContacts$(): Observable<Contact[]> {
    return this.api.getList<Contact>(PATH).pipe(map(({ items }) => items));
  }

  create$(contact: Contact): Observable<Contact> {
    return this.api.post<Contact>(PATH, contact);
  }

  get$(id: number): Observable<Contact> {
    return this.api.get<Contact>(`${PATH}/${id}`);
  }

  updateContact$(id: number, contact: Contact): Observable<Contact> {
    return this.api.put<Contact>(`${PATH}/${id}`, contact);
  }

  delete$(id: number): Observable<unknown> {
    // Emits true when no listed contact has this id: with 3 and 7 in the list, 7 gives false and 5
    // gives true. The list is requested only once this is subscribed to.
    const isGone$ = this.getContacts$().pipe(map((contacts) => !contacts.some((each) => each.id === id)));
    return this.api.delete(`${PATH}/${id}`, { unread: true }).pipe(unlessDone(() => isGone$));
  }
}

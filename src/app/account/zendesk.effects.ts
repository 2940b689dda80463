/*
 * Turns the form's actions into calls to the desk and the outcome into overlays. With attachments,
 * the files are uploaded first and their tokens put into the ticket, which then takes the same
 * path as one without files. Success closes the form and shows a toast; failure shows an alert and
 * leaves the form open. Both sending effects present the loading overlay with this class as its
 * owner, and `sendTicket$` dismisses it once for both.
 */
import { inject, Injectable } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import type { Observable } from 'rxjs';
import {
  catchError,
  delayWhen,
  exhaustMap,
  filter,
  firstValueFrom,
  from,
  map,
  merge,
  mergeMap,
  of,
  take,
  tap,
} from 'rxjs';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { SupportTicket } from '@app/core/records';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { ZendeskActions } from '@app/store/user/zendesk.actions';
import { ZendeskProvider } from './zendesk.provider';

/** Requests to the support desk. One goes out at a time, however often its button is tapped. */
@Injectable()
export class ZendeskEffects {
  private readonly actions$ = inject(Actions);
  private readonly zendeskProvider = inject(ZendeskProvider);
  private readonly loadingProvider = inject(LoadingProvider);

  /** The overlay stays until the request itself has ended. */
  readonly uploadAttachmentsAndCreateTicket$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ZendeskActions.uploadAttachmentsAndCreateTicket),
      exhaustMap(({ ticket, attachments }) => {
        void this.loadingProvider.present({}, this);
        // The alert's stream is listed first so that it already listens when the ticket is sent.
        // It also keeps this inner stream open until the request has ended, so `exhaustMap`
        // ignores further taps until then.
        return from(this.upload(attachments)).pipe(
          mergeMap(({ uploads, missing }) =>
            merge(this.nameMissing$(missing), of(ZendeskActions.sendTicket(withUploads(ticket, uploads)))),
          ),
        );
      }),
    ),
  );

  readonly sendTicket$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ZendeskActions.sendTicket),
      exhaustMap(({ supportFormType, data }) => {
        void this.loadingProvider.present({}, this);
        // `delayWhen` holds back values but not errors, so a failure dismisses the overlay in its
        // own step. Catching the error in here keeps the effect alive for the next attempt.
        return this.zendeskProvider.sendTicket$(data).pipe(
          tap({ error: () => void this.loadingProvider.dismiss(this) }),
          // Were the overlay to close together with the form, Ionic would keep the page hidden from screen readers.
          delayWhen(() => this.loadingProvider.dismiss(this)),
          map(() => ZendeskActions.sendTicketSuccess({ supportFormType })),
          catchError(() => of(ZendeskActions.sendTicketError({ supportFormType }))),
        );
      }),
    ),
  );

  /**
   * The form closes before the toast appears, in the order of the list.
   */
  readonly sendTicketSuccess$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ZendeskActions.sendTicketSuccess),
      mergeMap(({ supportFormType }) => [
        ModalActions.dismiss({ success: true }),
        showToast(`support-form.${supportFormType}.success`, { duration: 2000 }),
      ]),
    ),
  );

  readonly sendTicketError$ = createEffect(() =>
    this.actions$.pipe(
      ofType(ZendeskActions.sendTicketError),
      map(({ supportFormType }) =>
        AlertActions.create({
          options: {
            message: `support-form.${supportFormType}.error`,
            buttons: [{ text: 'Ok', role: 'cancel' }],
          },
        }),
      ),
    ),
  );

  /**
   * Uploads one file after the other. A file that can't be read, such as one that has left the phone's cloud storage,
   * ends the uploads.
   */
  private async upload(files: File[]): Promise<{ uploads: string[]; missing: File[] }> {
    // Tokens of the accepted files, in the order in which they were chosen.
    const uploads: string[] = [];
    const missing: File[] = [];
    for (const [index, file] of files.entries()) {
      const content = await file.arrayBuffer().catch(() => undefined);
      // This file and all after it count as missing, behind those refused earlier. With a, b and
      // c, where b can't be read, the result is the token of a, and b and c as missing. An empty
      // file still has a buffer and is uploaded.
      if (!content) return { uploads, missing: [...missing, ...files.slice(index)] };

      // A failed call arrives as undefined instead of an error, so one refused file doesn't end
      // the loop.
      const answer = await firstValueFrom(this.zendeskProvider.uploadAttachment$(file, content));
      if (answer?.upload?.token) uploads.push(answer.upload.token);
      else missing.push(file);
    }
    return { uploads, missing };
  }

  /** Once the request is out, its sender learns which files it went without. */
  private nameMissing$(files: File[]): Observable<Action> {
    // `take` stands before `filter` so that a failure ends the wait as well. The other way round,
    // the stream would stay open after a failure and block every later upload.
    return this.actions$.pipe(
      ofType(ZendeskActions.sendTicketSuccess, ZendeskActions.sendTicketError),
      take(1),
      filter(({ type }) => files.length > 0 && type === ZendeskActions.sendTicketSuccess.type),
      map(() =>
        AlertActions.create({
          options: {
            header: 'support-form.missing-attachments.header',
            subHeader: files.map(({ name }) => name).join(', '),
            message: 'support-form.missing-attachments.message',
            buttons: [{ text: 'Ok', role: 'cancel' }],
          },
        }),
      ),
    );
  }
}

/**
 * Copies each level it changes, because the ticket belongs to an action and must not be altered.
 * The comment { body: "Hi" } becomes { body: "Hi", uploads: ["t1"] }.
 */
function withUploads(
  { supportFormType, data: { request } }: SupportTicket,
  uploads: string[],
): SupportTicket {
  return { supportFormType, data: { request: { ...request, comment: { ...request.comment, uploads } } } };
}

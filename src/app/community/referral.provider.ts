import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Observable } from 'rxjs';
import { AsyncSubject, defaultIfEmpty, EMPTY, finalize, retry, throwError, timer } from 'rxjs';
import { apiErrorOf, ErrorProvider, isLost } from '@app/core/errors/error.provider';
import { Api } from '@app/core/http/api';
import { injectText } from '@app/core/overlays/inject-text';
import { ErrorContext } from '@app/core/records';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { injectRead } from '@app/store/inject-read';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { ReferralSelectors } from '@app/store/referral/referral.selectors';

/** The longest that a payment waits for the welcome credit. */
const CREDIT_PATIENCE_MS = 5000;
/** With the pauses between them they last for half a minute, or longer where calls hang. */
const TRIES = 5;

@Injectable({ providedIn: 'root' })
export class ReferralProvider {
  private readonly api = inject(Api);
  private readonly store = inject(Store);
  private readonly read = injectRead();
  private readonly text = injectText();
  private readonly errorProvider = inject(ErrorProvider);
  /** Completes once the welcome credit of a newcomer is booked, can't be, or takes too long. */
  credited$: Observable<never> = EMPTY;

  getReferralLinkClickId(): number | undefined {
    return this.read(ReferralSelectors.selectReferralLinkClickId);
  }

  /** Turns the click on an invitation into a welcome credit. */
  createReferralCredit$(linkClickId: number): Observable<unknown> {
    return this.post$(`create/${linkClickId}`, 'referral.creditlabel.receiver').pipe(
      retry({ delay: tryAgain }),
      defaultIfEmpty(undefined),
    );
  }

  /** Asks for the welcome credit of a new customer who came by an invitation. */
  createReferralCredit(): void {
    const linkClickId = this.getReferralLinkClickId();
    if (!linkClickId) return;
    const credited$ = new AsyncSubject<never>();
    this.credited$ = credited$;
    setTimeout(() => credited$.complete(), CREDIT_PATIENCE_MS);
    this.createReferralCredit$(linkClickId)
      .pipe(finalize(() => credited$.complete()))
      .subscribe({
        next: () => this.showCreditReceivedAlert(),
        error: (error: unknown) => void this.errorProvider.presentErrorAlert(error, ErrorContext.REFERRAL),
      });
  }

  /** Runs in the background; a failure is not shown. */
  reportFinishedOrder(): void {
    this.post$('finishedorder', 'referral.creditlabel.sender').subscribe({ error: () => undefined });
  }

  showAlreadyRegisteredAlert(): void {
    this.store.dispatch(ReferralActions.setReferralLinkClick({}));
    this.showAlert('referral.alreadyregistered.title', 'referral.alreadyregistered.message');
  }

  showCreditReceivedAlert(): void {
    this.store.dispatch(ReferralActions.setReferralLinkClick({}));
    this.store.dispatch(CreditsActions.fetch());
    this.showAlert('referral.creditsreceived.title', 'referral.creditsreceived.message');
  }

  private post$(operation: string, creditLabel: string): Observable<unknown> {
    return this.api.post(
      `/deeplinking/referral/${operation}`,
      {
        currentSalesChannelKey: this.api.channel,
        creditLabel: this.text(creditLabel),
      },
      { unread: true, type: 'referral-operation' },
    );
  }

  private showAlert(header: string, subHeader: string): void {
    this.store.dispatch(AlertActions.create({ options: { header, subHeader, buttons: ['OK'] } }));
  }
}

/** Says when to ask for a credit again. If another try is refused because the credit is there already, all is done. */
function tryAgain(error: unknown, failures: number): Observable<unknown> {
  if (failures > 1 && apiErrorOf(error).errorStatusLabel === 'ALREADYINVITED') return EMPTY;
  return isLost(error) && failures < TRIES ? timer(1000 * 2 ** failures) : throwError(() => error);
}

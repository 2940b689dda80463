import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { Observable } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { ErrorProvider } from '@app/core/errors/error.provider';
import { contentType } from '@app/core/http/media-type';
import { ErrorContext } from '@app/core/records';
import { selectSnapshot } from '@app/core/streams';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { ReferralSelectors } from '@app/store/referral/referral.selectors';

@Injectable({ providedIn: 'root' })
export class ReferralProvider {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly translate = inject(TranslateService);
  private readonly errorProvider = inject(ErrorProvider);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);

  getReferralLinkClickId(): number | undefined {
    return selectSnapshot(this.store.select(ReferralSelectors.selectReferralLinkClickId));
  }

  /** Turns the click that brought a new customer here into a welcome credit. */
  createReferralCredit(): void {
    const linkClickId = this.getReferralLinkClickId();
    if (!linkClickId) return;
    this.post$(`create/${linkClickId}`, 'referral.creditlabel.receiver').subscribe({
      next: () => this.showCreditReceivedAlert(),
      error: (error: unknown) => void this.errorProvider.presentErrorAlert(error, ErrorContext.REFERRAL),
    });
  }

  /** Nobody waits for the answer, and a failure concerns no customer. */
  reportFinishedOrder(): void {
    this.post$('finishedorder', 'referral.creditlabel.sender').subscribe({ error: () => undefined });
  }

  showAlreadyRegisteredAlert(): void {
    this.showAlert('referral.alreadyregistered.title', 'referral.alreadyregistered.message');
  }

  private showCreditReceivedAlert(): void {
    this.store.dispatch(ReferralActions.setReferralLinkClick({}));
    this.showAlert('referral.creditsreceived.title', 'referral.creditsreceived.message');
  }

  private post$(operation: string, creditLabel: string): Observable<unknown> {
    const { BASE_API_URL, SALESCHANNEL } = this.saleschannelConfig();
    return this.http.post(
      `${BASE_API_URL}/deeplinking/referral/${operation}`,
      { currentSalesChannelKey: SALESCHANNEL, creditLabel: this.translate.instant(creditLabel) as string },
      // The answer is not read, so it may hold anything.
      { responseType: 'text', headers: contentType('referral-operation') },
    );
  }

  private showAlert(header: string, subHeader: string): void {
    this.store.dispatch(AlertActions.create({ options: { header, subHeader, buttons: ['OK'] } }));
  }
}

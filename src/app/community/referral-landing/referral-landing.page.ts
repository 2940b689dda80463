import { Component, effect, ElementRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, filter, of, switchMap } from 'rxjs';
import { LoginService } from '@app/account/login.service';
import { AlertService } from '@app/core/overlays/alert.service';
import { holdBackButton } from '@app/core/overlays/hold-back-button';
import { injectText } from '@app/core/overlays/inject-text';
import type { ReferralCampaign } from '@app/core/records';
import { injectIsShown } from '@app/core/routing/is-shown';
import { RouterService } from '@app/core/routing/router.service';
import { createRunAlone } from '@app/core/streams';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { ReferralSelectors } from '@app/store/referral/referral.selectors';
import { DeepLinkProvider } from '../deep-link.provider';
import { injectCampaignTexts, injectReferralCampaign } from '../referral-campaign';
import { ReferralProvider } from '../referral.provider';

/** Above the pages that it may lie on. */
const BACK_BUTTON_PRIORITY = 8;

/** Welcomes whoever has followed an invitation, and leads to the registration that earns the credit. */
@Component({
  selector: 'qz-page-referral-landing',
  imports: [
    ContentStateComponent,
    DynamicHeaderDirective,
    FooterComponent,
    IonButton,
    IonContent,
    IonHeader,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './referral-landing.page.html',
  styleUrl: './referral-landing.page.css',
})
export class ReferralLandingPage implements ViewWillEnter {
  private readonly store = inject(Store);
  private readonly text = injectText();
  private readonly navController = inject(NavController);
  private readonly routerService = inject(RouterService);
  private readonly routerOutlet = inject(IonRouterOutlet, { optional: true });
  private readonly alerts = inject(AlertService);
  private readonly loginService = inject(LoginService);
  private readonly referralProvider = inject(ReferralProvider);
  private readonly deepLinkProvider = inject(DeepLinkProvider);
  private readonly authenticated = this.store.selectSignal(AuthSelectors.authenticated);
  /** Before the invitation was opened. */
  private readonly wasSignedIn = this.authenticated();
  private readonly isShown = injectIsShown();
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly campaign = injectReferralCampaign();
  protected readonly textsOf = injectCampaignTexts();
  /** Names who has sent the invitation. Without it, the page leaves out the text about them. */
  protected readonly link = toSignal(this.fetchLink$());
  private readonly runAlone = createRunAlone();

  constructor() {
    holdBackButton(BACK_BUTTON_PRIORITY, () => {
      if (this.routerOutlet?.canGoBack()) this.routerService.goBack(this.routerOutlet);
      else this.navigate('back');
    });
    // The login may also have been opened at the end of the onboarding, before this page.
    effect(() => {
      if (this.authenticated() && !this.wasSignedIn && this.isShown()) this.navigate('forward');
    });
  }

  ionViewWillEnter(): void {
    if (!this.wasSignedIn) return;
    this.referralProvider.showAlreadyRegisteredAlert();
    void this.navController.navigateForward('/app/home', { replaceUrl: true });
  }

  protected getCredit(): Promise<void> {
    return this.runAlone(() => this.register());
  }

  protected skip({ rewardReceiver, rewardSender }: ReferralCampaign): Promise<void> {
    return this.runAlone(async () => {
      const loser = rewardReceiver > 0 ? 'receiver' : rewardSender > 0 ? 'sender' : undefined;
      const answer = loser ? await this.warn(`referral.skipwarn.message.no-credit-${loser}`) : 'no';
      if (answer === 'yes') await this.register();
      if (answer !== 'no') return;
      this.store.dispatch(ReferralActions.skip());
      this.navigate('forward');
    });
  }

  /** Another invitation may be opened while this page is. */
  private fetchLink$() {
    return this.store.select(ReferralSelectors.selectReferralLinkClickId).pipe(
      filter(Boolean),
      switchMap((id) =>
        this.deepLinkProvider.getLinkByLinkClickId$(id).pipe(catchError(() => of(undefined))),
      ),
    );
  }

  /** Lets the user sign up, which ends this page. A new account brings the credit, and the alert that tells of it. */
  private async register(): Promise<void> {
    if (!this.referralProvider.getReferralLinkClickId()) {
      const texts = { header: 'generic.error.title', subHeader: 'referral.error.unknown' };
      await this.alerts.ask({ ...texts, buttons: ['OK'] });
      return;
    }
    if (await this.loginService.loginWithModal()) this.store.dispatch(ReferralActions.register());
  }

  /** Asks whether to sign up for the credit after all. After a tap beside the question, the user stays here. */
  private warn(subHeader: string): Promise<string | undefined> {
    const buttons = ['no', 'yes'].map((role) => ({
      text: this.text(`button.${role}`),
      role,
    }));
    return this.alerts.ask({ header: 'referral.skipwarn.title', subHeader, buttons });
  }

  /** Leads to the tab that was open last, which takes this page's place in the history. */
  private navigate(direction: 'forward' | 'back'): void {
    const tab = `/app/${this.routerService.currentTab}`;
    const extras = { replaceUrl: true };
    if (direction === 'back') void this.navController.navigateBack(tab, extras);
    else void this.navController.navigateForward(tab, extras);
  }
}

/*
 * Makes a personal link once the customer allows tracking, and lets them share it or copy the code
 * cut from its end. Where links can be made, the constructor starts one stream that runs from the
 * privacy settings over the user to `createLink` and ends in the signal `linkUrl`. The code and
 * the permission to share are computed from that signal, so they follow each new link. Sharing and
 * explaining go through the same `runAlone`, while consent given on this page returns to the
 * stream through the store.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { distinctUntilChanged, filter, map, switchMap, take } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { rollbar } from '@app/core/errors/rollbar';
import { injectText } from '@app/core/overlays/inject-text';
import { ModalController } from '@app/core/overlays/modal-controller';
import { injectWhileLoading } from '@app/core/overlays/while-loading';
import type { LinkedContent } from '@app/core/platform/attribution-links.port';
import { AttributionLinksPort } from '@app/core/platform/attribution-links.port';
import { ClipboardPort } from '@app/core/platform/clipboard.port';
import { untilBack } from '@app/core/platform/patience';
import { isChangeOfMind, SocialSharingPort } from '@app/core/platform/social-sharing.port';
import type { ReferralCampaign, User } from '@app/core/records';
import { ShareChannel } from '@app/core/records';
import { createRunAlone, filterNotNull } from '@app/core/streams';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { AsyncToggleComponent } from '@app/shared/forms/async-toggle/async-toggle.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { injectAsk } from '@app/store/inject-ask';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { BranchProvider } from '../branch.provider';
import { routeFields } from '../link-fields';
import { injectCampaignTexts, injectReferralCampaign } from '../referral-campaign';
import { ReferralInfoComponent } from '../referral-info/referral-info.component';

/**
 * The request to change the settings and its two outcomes, which `allowTracking` waits for.
 */
const { updateTrackingSettings, updateTrackingSettingsSuccess, updateTrackingSettingsError } = ProfileActions;

/** Invites friends, by a link of the customer's own or the code at its end. */
@Component({
  selector: 'qz-page-referral',
  imports: [
    AsyncToggleComponent,
    ContentStateComponent,
    FooterComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonSkeletonText,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './referral.page.html',
  styleUrl: './referral.page.css',
})
export class ReferralPage {
  private readonly store = inject(Store);
  private readonly ask = injectAsk();
  private readonly toText = injectText();
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  /**
   * The argument is the imported token, not this field of the same name.
   */
  private readonly rollbar = inject(rollbar);
  private readonly whileLoading = injectWhileLoading();
  private readonly modalController = inject(ModalController);
  private readonly branchProvider = inject(BranchProvider);
  private readonly socialSharing = inject(SocialSharingPort);
  private readonly clipboard = inject(ClipboardPort);
  private readonly toTexts = injectCampaignTexts();
  private readonly user = this.store.selectSignal(AuthSelectors.selectUser);

  /** A browser can't make links. */
  protected readonly canInvite = inject(AttributionLinksPort).isAvailable();
  protected readonly campaign = injectReferralCampaign();
  protected readonly privacySettings = this.store.selectSignal(UserSelectors.selectPrivacySettings);
  /**
   * Empty means that there is no link yet. The stream in `prepareLink` is the one writer and lets
   * no empty address through, so a link can be replaced but not lost.
   */
  private readonly linkUrl = signal('');
  protected readonly inviteCode = computed(() => this.linkUrl() && `REF-${this.linkUrl().split('/').at(-1)}`);
  /**
   * Consent is checked again beside the link, because a link outlives the withdrawal of consent.
   */
  protected readonly canShare = computed(
    () => this.campaign.hasValue() && !!this.linkUrl() && !!this.privacySettings()?.allowTracking,
  );
  private readonly runAlone = createRunAlone();

  constructor() {
    // Has to happen during construction, since `takeUntilDestroyed` without an argument needs the
    // injection context.
    if (this.canInvite) this.prepareLink();
  }

  /**
   * Picks the description by who gets how much. Equal rewards, such as 10 and 10, give `default`,
   * also when both are 0. A receiver's 5 against a sender's 10 gives `different`, and 0 against 10
   * gives `senderonly`.
   */
  protected textsOf(campaign: ReferralCampaign) {
    const { rewardReceiver, rewardSender } = campaign;
    const variant =
      rewardSender === rewardReceiver ? 'default' : rewardReceiver > 0 ? 'different' : 'senderonly';
    return { description: `referral.invite.description.${variant}`, params: this.toTexts(campaign) };
  }

  /**
   * Waits until the modal is presented, not until it is closed.
   */
  protected async explain(linkCampaign: ReferralCampaign): Promise<void> {
    await this.runAlone(async () => {
      const modal = await this.modalController.create({
        component: ReferralInfoComponent,
        componentProps: { linkCampaign },
      });
      await modal.present();
    });
  }

  /** Without tracking nobody would know who has followed an invitation. */
  protected async allowTracking(): Promise<void> {
    const change = updateTrackingSettings({ privacySettings: { allowTracking: true } });
    // Both outcomes are listed, so a failure ends the wait too. The answer isn't used here: new
    // settings reach `prepareLink` and `canShare` through the store.
    await this.whileLoading(this.ask(change, [updateTrackingSettingsSuccess, updateTrackingSettingsError]));
  }

  protected async copyInviteCode(): Promise<void> {
    if (!this.inviteCode()) return;
    // Turns a rejected write into `false`, so a failure just leaves out the toast and doesn't
    // reject this method.
    const isCopied = await this.clipboard.write(this.inviteCode()).then(
      () => true,
      () => false,
    );
    if (isCopied) this.store.dispatch(showToast('referral.copy.message', { duration: 1800 }));
  }

  protected async share(campaign: ReferralCampaign): Promise<void> {
    await this.runAlone(async () => {
      // Opened before anything is awaited, so the call still belongs to the customer's click.
      const sheet = this.socialSharing.openShareSheet(
        this.text('share.referral.subject'),
        this.writeMessage(campaign),
      );
      // Sent as soon as the sheet has been asked for, whatever comes of it, so a cancelled
      // invitation is reported as well.
      this.store.dispatch(ReferralActions.sendInvite({ shareChannel: ShareChannel.SHARESHEET }));
      // A rejection is passed to `isChangeOfMind`, whose answer becomes the result: true for a
      // cancelled sheet, which needs no alert, and false for a real failure.
      const hasWorked = await this.whileLoading(untilBack(sheet).then(() => true, isChangeOfMind));
      if (!hasWorked) this.showShareError();
    });
  }

  /**
   * Settings that aren't loaded count as no consent. While there is no link, a repeated `true`
   * passes and tries again, and `switchMap` drops the result of an attempt still running. Once
   * there is a link, consent has to go and come back before another is made. The user is taken
   * once per consent, so later changes to the user don't make new links.
   */
  private prepareLink(): void {
    this.store
      .select(UserSelectors.selectPrivacySettings)
      .pipe(
        map((settings) => settings?.allowTracking === true),
        // Another link is made only for another consent, or when there is none yet.
        distinctUntilChanged((before, now) => before === now && !!this.linkUrl()),
        filter(Boolean),
        switchMap(() => this.store.select(AuthSelectors.selectUser).pipe(filterNotNull(), take(1))),
        switchMap((user) => this.createLink(user)),
        filter(Boolean),
        takeUntilDestroyed(),
      )
      .subscribe((url) => this.linkUrl.set(url));
  }

  /** Empty when that fails. */
  private async createLink({ id: userId, firstname: name }: User): Promise<string> {
    const { SALESCHANNEL, websiteUrl = '' } = this.saleschannelConfig();
    // Without a first name the description stays empty or undefined, as its text is built around
    // the name.
    const content: LinkedContent = {
      canonicalIdentifier: `${SALESCHANNEL}/referral`,
      title: this.text('share.referral.title'),
      contentDescription: name && this.text('share.referral.contentDescription', { name }),
      contentMetadata: { userId, ...routeFields('referrallandingpage') },
    };
    // Covers both calls. An error that escaped would end the stream in `prepareLink`, and no later
    // consent could make a link; the empty result is merely filtered out.
    try {
      const object = await this.branchProvider.createBranchUniversalObject(content, true);
      return (await this.branchProvider.generateShortUrl(object, 'referral', `https://${websiteUrl}`)).url;
    } catch (error) {
      this.rollbar.warning('Referral short could not be generated', error);
      return '';
    }
  }

  /** The translated parts bring their own blanks, so they are joined without any. */
  private writeMessage(campaign: ReferralCampaign): string {
    // Copes with a missing user, and uses the email address where the first name is missing or
    // empty.
    const { firstname, email } = this.user() ?? {};
    const params = {
      ...this.toTexts(campaign),
      name: firstname || email,
      link: this.linkUrl(),
      inviteCode: this.inviteCode(),
    };
    // Parts 2 and 4 carry the reward and the code, so a campaign that gives the receiver 0 sends
    // just the greeting and the link.
    const parts = campaign.rewardReceiver ? [1, 2, 3, 4] : [1, 3];
    return parts.map((part) => this.text(`share.referral.message.${part}`, params)).join('');
  }

  private showShareError(): void {
    const options = { header: 'share.error.title', subHeader: 'share.error.subTitle', buttons: ['OK'] };
    this.store.dispatch(AlertActions.create({ options }));
  }

  /**
   * Gives the app's name to each text. The caller's params are spread last, so they would win over
   * it.
   */
  private text(key: string, params?: object): string {
    const { AppName: appName } = this.saleschannelConfig();
    return this.toText(key, { appName, ...params });
  }
}

/*
 * Embeds the student check of an outside service and turns what it reports into the next step of
 * the sign-up. After the first render the library is loaded, the frame is built into the container
 * and given the person's name, and the loading state stays until the frame reports something. A
 * failure on this way empties the container and offers a retry, which runs the same method again.
 * A reported success goes through a subject that, once per component, starts the polling for the
 * membership after a pause or as soon as the user leaves.
 */
import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  Component,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { delayWhen, race, Subject, take, timer } from 'rxjs';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import { AlertService } from '@app/core/overlays/alert.service';
import { inTime } from '@app/core/platform/patience';
import type { StudentVerificationFrame } from '@app/core/platform/student-verification.port';
import { StudentVerificationPort } from '@app/core/platform/student-verification.port';
import type { Subscription, User } from '@app/core/records';
import { VerificationMode } from '@app/core/records';
import type { ContentState } from '@app/shared/components/content-state/content-state.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { SubscriptionActions } from '@app/store/subscriptions/subscription.actions';

/** Leaves time to read the good news in the frame. */
const READING_TIME_MS = 6000;

/** The frame in which an outside service checks whether somebody is a student. */
@Component({
  selector: 'qz-sheerid-signup',
  imports: [ContentStateComponent, IonButton, TranslatePipe],
  template: `
    @if (state(); as state) {
      <qz-content-state [state]="state" (retry)="initializedSheerId()" />
    }
    <div #container></div>
    @if (verificationResult() === 'error') {
      <ion-button expand="block" fill="outline" (click)="qzDismiss.emit()">
        {{ 'button.cancel' | translate }}
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class SheerIdSignupComponent {
  private readonly store = inject(Store);
  private readonly alerts = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  private readonly studentVerification = inject(StudentVerificationPort);
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');

  readonly subscription = input.required<Subscription>();
  readonly user = input.required<User>();
  readonly qzDismiss = output();
  readonly qzSuccess = output();

  /** Absent while the frame is there to use. */
  protected readonly state = signal<ContentState | undefined>('loading');
  /**
   * Follows the latest step of the frame and is undefined for steps that are no result. The cancel
   * button shows only on 'error'.
   */
  readonly verificationResult = signal<'success' | 'error' | undefined>(undefined);
  private readonly success$ = new Subject<void>();

  constructor() {
    // The container exists only after the first render, and the required inputs are set by then.
    // The promise can stay unawaited because the method handles its own failures.
    afterNextRender(() => void this.initializedSheerId());
    // Whoever leaves before the good news have been read has passed all the same.
    const hasGone$ = new Subject<void>();
    this.destroyRef.onDestroy(() => hasGone$.next());
    // The timer starts when this is subscribed to, at the success and not here. Whichever comes
    // first ends the other, so leaving after two seconds goes on at once and the timer adds
    // nothing.
    const hasBeenRead$ = race(timer(READING_TIME_MS), hasGone$);
    // The subscription is deliberately not tied to the component's destruction, which would cut
    // off the very signal sent on leaving. A second success is dropped by take and doesn't prolong
    // the wait.
    this.success$
      .pipe(
        take(1),
        delayWhen(() => hasBeenRead$),
      )
      .subscribe(() => {
        const [subscriptionId, userId] = [this.subscription().id, this.user().id];
        this.store.dispatch(SubscriptionActions.startPolling({ subscriptionId, userId }));
        // An output throws when it emits after its component is destroyed, while the action above
        // must go out in both cases.
        if (!this.destroyRef.destroyed) this.qzSuccess.emit();
      });
  }

  protected async initializedSheerId(): Promise<void> {
    const container = this.container().nativeElement;
    this.state.set('loading');
    try {
      const library = await inTime(this.studentVerification.load());
      // The user may have left during the wait; no frame is built for a page that is gone.
      if (this.destroyRef.destroyed) return;
      const frame = library.loadInlineIframe(container, this.getAddress());
      const { firstname: firstName, lastname: lastName } = this.user();
      frame.setViewModel({ firstName, lastName });
      // The listeners are attached here, in the same turn in which the frame was created, before
      // anything else can run.
      await inTime(this.follow(frame));
      this.state.set(undefined);
    } catch {
      if (this.destroyRef.destroyed) return;
      // Removes what the failed attempt has left, so that a retry doesn't put a second frame
      // beside it.
      container.replaceChildren();
      // Set before the alert is awaited, so the retry is already there when the alert closes.
      this.state.set('failed');
      await this.alerts.show({
        header: 'network-error.title',
        message: 'network-error.message',
        buttons: ['OK'],
      });
    }
  }

  /**
   * Takes the first document that is checked by this service. User 5 with the locale de-DE and
   * subscription 11 gives locale=de, userId=5 and subscriptionId=11.
   */
  private getAddress(): string {
    const { id: subscriptionId, validIDDocuments = [] } = this.subscription();
    const type = validIDDocuments.find(
      ({ verificationMode }) => verificationMode === VerificationMode.SHEER_ID,
    );
    const { id: userId, locale } = this.user();
    return this.studentVerification.getAddress(type?.externalProgramId ?? '', {
      locale: toFrameLocale(locale),
      userId: String(userId),
      subscriptionId: String(subscriptionId),
      salesChannelKey: this.saleschannelConfig().SALESCHANNEL,
    });
  }

  /** Waits until the frame shows a sign of life. */
  private follow(frame: StudentVerificationFrame): Promise<void> {
    // The first event settles the promise, and later calls of resolve do nothing. The listeners
    // stay and keep the result up to date for as long as the frame reports.
    return new Promise((resolve) => {
      frame.on('ON_VERIFICATION_READY', () => {
        resolve();
        this.verificationResult.set(undefined);
      });
      frame.on('ON_VERIFICATION_STEP_CHANGE', ({ currentStep }) => {
        resolve();
        const isResult = currentStep === 'success' || currentStep === 'error';
        this.verificationResult.set(isResult ? currentStep : undefined);
        if (currentStep === 'success') this.success$.next();
      });
    });
  }
}

/** The service speaks of English only together with a country, and of German without one. */
function toFrameLocale(locale = 'en'): string {
  // Locales without an entry pass unchanged: 'fr' stays 'fr', while a missing one counts as 'en'
  // and becomes 'en-US'.
  return { en: 'en-US', 'de-DE': 'de' }[locale] ?? locale;
}

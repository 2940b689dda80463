/*
 * Shows newcomers a row of slides and then takes them to the home page, with or without a sign-in
 * on top. The swiper holds the current position, and the methods ask it whether to move on or to
 * leave. Both ways out run through goToHome, which notes the onboarding as shown, finishes it and
 * opens the home page, in this order.
 */
import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { arrowForward, personOutline } from 'ionicons/icons';
import { LoginService } from '@app/account/login.service';
import { OnboardingService } from '@app/account/onboarding.service';
import { focusHeading } from '@app/core/routing/keep-focus';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { LocalePipe } from '@app/shared/pipes/locale.pipe';
import { AuthSelectors } from '@app/store/auth/auth.selectors';

/** Logos of partner hosts, in the rows in which they stand. */
const HOSTS = [
  ['oper-am-muschelkai', 'philharmonie-morgenufer', 'theater-silberreiher'],
  ['ballettwerk-spindel', 'kammersaal-schilfrohr', 'opernhaus-quellgarten', 'studio-wetterfahne'],
  ['konzerthaus-bernsteinstiege', 'seebuehne-libellenwiese', 'tanzhaus-siebenruder'],
];

/** The onboarding of the edition lk: four slides on what the app is good for. */
@Component({
  selector: 'qz-intro',
  imports: [IonButton, IonContent, IonIcon, LocalePipe, SwiperComponent, TranslatePipe],
  templateUrl: './channel-intro.page.html',
  styleUrl: './channel-intro.page.css',
})
export class ChannelIntroPage {
  private readonly onboarding = inject(OnboardingService);
  private readonly loginService = inject(LoginService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly swiper = viewChild.required(SwiperComponent);

  protected readonly authenticated = inject(Store).selectSignal(AuthSelectors.authenticated);
  protected readonly slides = [1, 2, 3, 4];
  protected readonly hosts = HOSTS;
  protected readonly swiperOptions = { slidesPerView: 1, cssMode: true, pagination: { clickable: true } };

  /** On the way to the home page no further tap counts. */
  private leaving = false;

  constructor() {
    addIcons({ arrowForward, personOutline });
    this.onboarding.hideSplashScreen();
  }

  ionViewDidEnter(): void {
    // Ionic calls this hook when the transition to the page is over, and only then is the swiper
    // set up.
    this.swiper().init();
  }

  protected async continue(): Promise<void> {
    // With four slides, three taps lead from index 0 to index 3, where isEnd holds, and the fourth
    // goes home.
    if (this.swiper().isEnd) await this.goToHome();
    else this.swiper().slideNext();
  }

  /** The focus goes along, unless it is on the page marks. */
  protected focusSlide(): void {
    if (document.activeElement?.localName === 'swiper-container') return;
    const slides = this.element.nativeElement.querySelectorAll<HTMLElement>('.slide');
    // Falls back to the first slide as long as the swiper reports no index.
    focusHeading(slides[this.swiper().activeIndex ?? 0]);
  }

  protected async login(): Promise<void> {
    // goToHome has this check too, but would merely return early, and a second tap would then open
    // another sign-in.
    if (this.leaving) return;
    await this.goToHome();
    await this.loginService.loginWithModal();
  }

  protected async goToHome(): Promise<void> {
    if (this.leaving) return;
    this.leaving = true;
    try {
      await this.onboarding.markAsShown();
      this.onboarding.finish();
      await this.onboarding.openHomePage();
    } finally {
      // Also runs when a step fails, so that the buttons work again.
      this.leaving = false;
    }
  }
}

import { Component, computed, ElementRef, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonMenu } from '@ionic/angular/ion-menu';
import { MenuController } from '@ionic/angular/menu-controller';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { optionsOutline } from 'ionicons/icons';
import { iconSource } from '@app/core/config/icon-source';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventId, EventItem, Performance, PerformanceId } from '@app/core/records';
import { hidesDates } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';

/** The id of the menu beside the choice of tickets, for Ionic's `MenuController`. */
export const RESERVATION_MENU = 'reservationContextMenu';

/**
 * What surrounds the choice of tickets, with and without a seat plan: the header, and the menu at the side, into which the
 * `qz-reservation-context-menu` goes.
 */
@Component({
  selector: 'qz-reservation-frame',
  imports: [
    DateDisplayComponent,
    IonButton,
    IonContent,
    IonHeader,
    IonIcon,
    IonMenu,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './reservation-frame.component.html',
  styleUrl: './reservation-frame.component.css',
  // Ionic's transitions move what bears this class.
  host: { class: 'ion-page' },
})
export class ReservationFrameComponent {
  private readonly menuController = inject(MenuController);
  private readonly menuButton = viewChild.required<string, ElementRef<HTMLElement>>('menuButton', {
    read: ElementRef,
  });

  readonly eventId = input.required<EventId | undefined>();
  readonly performanceId = input.required<PerformanceId | undefined>();
  readonly eventItem = input<EventItem>();
  readonly performance = input<Performance>();
  /** Ionic keeps a page alive below the next one, whose menu has the same id. */
  readonly isShown = input.required<boolean>();

  protected readonly menuId = RESERVATION_MENU;
  protected readonly menuIcon =
    iconSource(inject(SALESCHANNEL_CONFIG)().APP_CONFIG.pages.reservationContextMenu?.icon) ||
    'options-outline';
  /** Tells the menu what it lies over. */
  protected readonly contentId = computed(() => `reservation-${this.performanceId()}`);
  protected readonly bookingOptionsHref = computed(
    () => `app/home/booking/${this.eventId()}/${this.performanceId()}`,
  );
  protected readonly showsDate = computed(() => !hidesDates(this.eventItem()?.basicEventInfo));

  constructor() {
    addIcons({ optionsOutline });
  }

  protected toggleMenu(): void {
    void this.menuController.toggle(this.menuId);
  }

  /** Ionic takes the focus away from the button, and gives it to nothing afterwards. */
  protected focusMenuButton(): void {
    this.menuButton().nativeElement.shadowRoot?.querySelector('button')?.focus();
  }
}

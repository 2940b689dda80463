import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { calendarOutline } from 'ionicons/icons';
import type { SwiperOptions } from 'swiper/types';
import type { CalendarHighlightConfig } from '@app/core/config/saleschannel-config';
import { SeatState } from '@app/core/records';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { SwiperComponent } from '@app/shared/media/swiper/swiper.component';
import { PreOrderAvailablePipe } from '@app/shared/pipes/pre-order-available.pipe';
import { BookingOptionsStore } from '../booking-options.store';

/** The dates of an event in a row, with the way to its calendar at the beginning. */
@Component({
  selector: 'qz-date-slider',
  imports: [DateDisplayComponent, IonIcon, PreOrderAvailablePipe, SwiperComponent, TranslatePipe],
  templateUrl: './date-slider.component.html',
  styleUrl: './date-slider.component.css',
})
export class DateSliderComponent {
  protected readonly store = inject(BookingOptionsStore);

  readonly highlights = input<CalendarHighlightConfig>();

  readonly qzShowCalendar = output();

  protected readonly FULL = SeatState.FULL;
  protected readonly swiperOptions: SwiperOptions = {
    pagination: false,
    slidesPerView: 'auto',
    centeredSlides: false,
    freeMode: true,
    cssMode: true,
    // It would scroll the date that has the focus under the calendar button.
    a11y: { enabled: false },
  };

  protected readonly showsDot = computed(() => this.marksPromotionsBy('dot'));
  protected readonly showsLabels = computed(() => this.marksPromotionsBy('tagLabel'));

  constructor() {
    addIcons({ calendarOutline });
  }

  /** The browser itself may leave a date that the keyboard has reached under the calendar button. */
  protected reveal(date: EventTarget | null): void {
    if (date instanceof Element && date.matches(':focus-visible')) {
      date.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    }
  }

  private marksPromotionsBy(mark: 'dot' | 'tagLabel'): boolean {
    const choice = this.highlights()?.highlightPromotions;
    return choice === mark || choice === 'both';
  }
}

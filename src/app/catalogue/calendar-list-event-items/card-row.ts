import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { LotteryPreorderStatusComponent } from '@app/lottery/lottery-preorder-status/lottery-preorder-status.component';
import { DateDisplayComponent } from '@app/shared/components/date-display/date-display.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { EventTagsComponent } from '../event-items/event-tags/event-tags.component';
import { PromoTagComponent } from '../promo-tag/promo-tag.component';
import { SeatStateIconComponent } from '../seat-state-icon/seat-state-icon.component';

/** What `card-row.html` is made of: the template that three editions share. */
export const CARD_ROW = [
  DateDisplayComponent,
  EventTagsComponent,
  ImageComponent,
  IonIcon,
  LotteryPreorderStatusComponent,
  PromoTagComponent,
  SafeHtmlPipe,
  SeatStateIconComponent,
  TranslatePipe,
];

/** How a row of that template tells of an open lottery. */
export type LotteryNote = 'chip' | 'line';

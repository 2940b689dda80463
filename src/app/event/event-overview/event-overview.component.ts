import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { timeOutline } from 'ionicons/icons';
import { categoryTags, promotionChips } from '@app/catalogue/event-items/event-chips';
import { PromoTagComponent } from '@app/catalogue/promo-tag/promo-tag.component';
import type { EventItem, Html, Tag } from '@app/core/records';
import { PerformanceComponents } from '@app/core/records';
import { injectOpenInTab } from '@app/core/routing/open-in-tab';
import { CategoryTagComponent } from '@app/shared/components/category-tag/category-tag.component';
import { IncludesPipe } from '@app/shared/pipes/includes.pipe';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { TruncatePipe } from '@app/shared/pipes/truncate.pipe';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { EventSeasonComponent } from '../event-season/event-season.component';
import { RatingComponent } from '../rating-stars/rating.component';

/** What an event is about. Its parts are requested one after the other, so some may still be missing. */
@Component({
  selector: 'qz-event-overview',
  imports: [
    CategoryTagComponent,
    EventSeasonComponent,
    IncludesPipe,
    IonIcon,
    IonItem,
    IonLabel,
    PromoTagComponent,
    RatingComponent,
    SafeHtmlPipe,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './event-overview.component.html',
  styleUrls: ['../../shared/skeleton.css', '../excerpt.css', '../fact.css', './event-overview.component.css'],
})
export class EventOverviewComponent {
  private readonly store = inject(Store);
  private readonly openInTab = injectOpenInTab();

  readonly eventItem = input.required<EventItem>();
  readonly qzClickOnEventSeason = output();

  protected readonly sections = PerformanceComponents;
  protected readonly tags = computed(() => categoryTags(this.eventItem()));
  protected readonly promotionTags = computed(() =>
    promotionChips(this.eventItem().basicEventInfo.promotionTags),
  );

  constructor() {
    addIcons({ timeOutline });
  }

  protected async openTextModal(heading: string, text: Html): Promise<void> {
    const { TextModalComponent: component } =
      await import('@app/shared/components/text-modal/text-modal.component');
    this.store.dispatch(ModalActions.create({ options: { component, componentProps: { heading, text } } }));
  }

  protected async openRating(): Promise<void> {
    const { RatingPage: component } = await import('../rating/rating.page');
    const componentProps = { eventId: this.eventItem().id, isModal: true };
    this.store.dispatch(ModalActions.create({ options: { component, componentProps } }));
  }

  /** Lists the events of a category as if the user had searched for it. */
  protected openTagCategory({ id, label, color, interregionalResults }: Tag): void {
    const item = {
      title: label,
      queryUri: '/events',
      queryData: { tagids: [id], applyuserregion: !interregionalResults },
      appearanceInApp: { backgroundColor: color },
    };
    this.openInTab(['events', id], { state: { item, fromSearch: true } });
  }
}

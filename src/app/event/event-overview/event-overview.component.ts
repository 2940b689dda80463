/*
 * Prepares the tags and promotions of an event for the template and opens what its parts lead to.
 * Both lists are computed from `eventItem`, so they follow when a fuller event replaces the one
 * before. Long texts and ratings become modals whose components are loaded on demand. A category
 * navigates instead, and hands its search to the next page as router state.
 */
import { Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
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
import { injectOpenModal } from '@app/store/overlays/open-modal';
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
  private readonly openModal = injectOpenModal();
  private readonly openInTab = injectOpenInTab();

  readonly eventItem = input.required<EventItem>();
  readonly qzClickOnEventSeason = output();

  protected readonly sections = PerformanceComponents;
  /**
   * A tag that the event and its selected date have in common appears once.
   */
  protected readonly tags = computed(() => categoryTags(this.eventItem()));
  /**
   * Promotions without a label are left out, and two at most remain: '', 'U27', 'Family' and 'Duo'
   * give 'U27' and 'Family'.
   */
  protected readonly promotionTags = computed(() =>
    promotionChips(this.eventItem().basicEventInfo.promotionTags),
  );

  constructor() {
    // `ion-icon` finds an icon by name only after it has been registered, so this has to happen
    // before the template renders.
    addIcons({ timeOutline });
  }

  protected openTextModal(heading: string, text: Html): Promise<void> {
    return this.openModal(async () => ({
      component: (await import('@app/shared/components/text-modal/text-modal.component')).TextModalComponent,
      componentProps: { heading, text },
    }));
  }

  protected openRating(): Promise<void> {
    // The id is read after the import has finished, so it is that of the event shown by then.
    return this.openModal(async () => ({
      component: (await import('../rating/rating.page')).RatingPage,
      componentProps: { eventId: this.eventItem().id, isModal: true },
    }));
  }

  /** Lists the events of a category as if the user had searched for it. */
  protected openTagCategory({ id, label, color, interregionalResults }: Tag): void {
    // The tag is turned into the kind of item that a search result list takes. A tag without
    // `interregionalResults` counts as false there and gives `applyuserregion: true`; a tag that
    // has it set gives false.
    const item = {
      title: label,
      queryUri: '/events',
      queryData: { tagids: [id], basic: true, additional: true, applyuserregion: !interregionalResults },
      appearanceInApp: { backgroundColor: color },
    };
    // Only the id becomes part of the path, so tag 1 leads to 'events', 1. Title, query and colour
    // travel in the navigation state, which a bare link to the same path doesn't carry.
    this.openInTab(['events', id], { state: { item, fromSearch: true } });
  }
}

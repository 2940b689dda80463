import type { OnInit } from '@angular/core';
import { booleanAttribute, Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { EventService } from '@app/catalogue/event.service';
import { FavouriteButtonComponent } from '@app/catalogue/favourite-button/favourite-button.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { EventId, EventItem, Package, PackageId, PerformanceId } from '@app/core/records';
import { BackButtonComponent } from '@app/shared/components/back-button/back-button.component';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { DownloadAgainComponent } from '@app/shared/components/download-again/download-again.component';
import { FooterComponent } from '@app/shared/components/footer/footer.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BackgroundDirective } from '@app/shared/directives/background.directive';
import { DynamicHeaderDirective } from '@app/shared/directives/dynamic-header.directive';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { ModalActions } from '@app/store/overlays/modal.actions';
import { EventOverviewComponent } from '../event-overview/event-overview.component';
import { EventStore } from '../event.store';
import { EventPicturesComponent } from './event-pictures.component';
import { EventSectionsComponent } from './event-sections.component';
import { sectionsOf } from './sections-of';

/** Everything about one event, and the way to its tickets. */
@Component({
  selector: 'qz-event-page',
  imports: [
    BackButtonComponent,
    BackgroundDirective,
    ContentStateComponent,
    DownloadAgainComponent,
    DynamicHeaderDirective,
    EventOverviewComponent,
    EventPicturesComponent,
    EventSectionsComponent,
    FavouriteButtonComponent,
    FooterComponent,
    IonContent,
    IonHeader,
    SafeHtmlPipe,
    ToolbarComponent,
    TranslatePipe,
  ],
  templateUrl: './event.page.html',
  styleUrls: ['../../shared/skeleton.css', './event.page.css'],
  providers: [EventStore],
})
export class EventPage implements OnInit {
  private readonly appStore = inject(Store);
  private readonly eventService = inject(EventService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  protected readonly store = inject(EventStore);
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef);

  /** Set by another page that contains this one. It only counts where the address doesn't name the event. */
  readonly eventId = input<EventId | null>(null);
  readonly performanceId = input<PerformanceId | null>(null);
  readonly packageId = input<PackageId | null>(null);
  /** Inside another page, which has a header and a footer of its own. */
  readonly embedded = input(false, { transform: booleanAttribute });

  /** Asks to book the package that the event is shown in. Undefined until that package has loaded. */
  readonly qzBookPackage = output<Package | undefined>();

  protected readonly loadSections = async () =>
    (await import('./event-sections.component')).EventSectionsComponent;

  protected readonly sections = computed(() => {
    const event = this.store.eventItem();
    return event ? sectionsOf(event) : [];
  });
  /** After the request, parts that are missing count as empty: their placeholders would stay for ever. */
  protected readonly overview = computed(() => {
    const event = this.store.eventItem();
    const request = this.store.request();
    if (!event || request === 'running') return event;
    const overview = { additionalEventInfo: {}, eventDetails: {}, ...event };
    // Lists name only some of the dates, so after a failure nobody can count them.
    return request === 'answered' || event.eventDetails
      ? overview
      : { ...overview, relevantPerformances: [] };
  });
  /** Only the videos from YouTube: the slider plays no others. */
  protected readonly videos = computed(() =>
    this.store.eventItem()?.eventDetails?.videos?.filter(({ videoType }) => videoType === 'YOUTUBE'),
  );
  protected readonly isOffered = computed(() => {
    const { additionalEventInfo, relevantPerformances } = this.store.eventItem() ?? {};
    const { purchasable, purchasableEvents, externalLink } = additionalEventInfo ?? {};
    return (!!purchasable || !!purchasableEvents?.length || !!externalLink) && !!relevantPerformances?.length;
  });
  /** The header comes forward when the pictures have been scrolled away. */
  protected readonly headerThreshold = computed(() =>
    this.sections().includes('IMAGES') ? Math.min(innerWidth, innerHeight * 0.6, 480) - 60 : 20,
  );
  protected readonly hasWishlist = computed(() => !!this.saleschannelConfig().APP_CONFIG.wishlist);

  constructor() {
    if (!inject(ActivatedRoute).snapshot.paramMap.has('eventId')) {
      const { eventId, performanceId, packageId } = this;
      this.store.bindInputs({ eventId, performanceId, packageId });
    }
  }

  /** In the sheet of the booking options, the address names the date that these were opened with, not the chosen one. */
  ngOnInit(): void {
    if (this.embedded()) this.store.updatePerformanceId(this.performanceId());
  }

  protected book(event: EventItem): void {
    if (this.store.packageId()) this.qzBookPackage.emit(this.store.packageItem());
    else this.openBookingOptions(event);
  }

  protected openBookingOptions({ selectedPerformance }: EventItem): void {
    // The booking options show this page in a sheet, and lie below it.
    if (this.embedded()) this.appStore.dispatch(ModalActions.dismiss());
    else this.store.book({ performance: selectedPerformance });
  }

  protected trackVideo(event: EventItem): void {
    this.eventService.trackVideo(event);
  }
}

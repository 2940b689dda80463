/*
 * Shows one event with tabs for its dates, information and media, and plays its videos where the
 * pictures are. EventStore supplies the event; from it come the videos and the Brightcove
 * parameters, an effect looks the videos up, and playableVideos joins both lists for the template.
 * openPlayer and changeTab share the container and videoIsPlaying, which have to change together.
 * The global store adds the shape of the pictures and the sign that a session has begun.
 */
import type { ElementRef } from '@angular/core';
import { Component, computed, effect, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, skip } from 'rxjs';
import { ShareFabComponent } from '@app/community/share-fab/share-fab.component';
import { SALESCHANNEL_CONFIG } from '@app/core/config/saleschannel-config.token';
import type { Html } from '@app/core/records';
import { ImageType } from '@app/core/records';
import { ContentStateComponent } from '@app/shared/components/content-state/content-state.component';
import { ToolbarComponent } from '@app/shared/components/toolbar/toolbar.component';
import { BrightcoveVideoElementComponent } from '@app/shared/media/brightcove-video-element/brightcove-video-element.component';
import type { BrightcoveVideo } from '@app/shared/media/brightcove/brightcove.service';
import { BrightcoveService } from '@app/shared/media/brightcove/brightcove.service';
import { SafeHtmlPipe } from '@app/shared/pipes/safe-html.pipe';
import { SortTimelineDataPipe } from '@app/shared/pipes/sort-timeline-data.pipe';
import { TruncatePipe } from '@app/shared/pipes/truncate.pipe';
import { SuperTabButtonComponent } from '@app/shared/tabs/super-tabs/super-tab-button.component';
import { SuperTabComponent } from '@app/shared/tabs/super-tabs/super-tab.component';
import { SuperTabsContainerComponent } from '@app/shared/tabs/super-tabs/super-tabs-container.component';
import { SuperTabsToolbarComponent } from '@app/shared/tabs/super-tabs/super-tabs-toolbar.component';
import { SuperTabsComponent } from '@app/shared/tabs/super-tabs/super-tabs.component';
import { SuperTabsService } from '@app/shared/tabs/super-tabs/super-tabs.service';
import { AppSelectors } from '@app/store/app/app.selectors';
import { CookiesSelectors } from '@app/store/cookies/cookies.selectors';
import { injectOpenModal } from '@app/store/overlays/open-modal';
import { EventTimelineComponent } from '../event-timeline/event-timeline.component';
import { EventStore } from '../event.store';
import { EventPicturesComponent } from '../event/event-pictures.component';
import { PerformanceDateComponent } from '../performance-date/performance-date.component';

/** An event whose dates can be booked one by one, below its pictures or the video that plays in their place. */
@Component({
  selector: 'qz-event-page',
  imports: [
    BrightcoveVideoElementComponent,
    ContentStateComponent,
    EventPicturesComponent,
    EventTimelineComponent,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    PerformanceDateComponent,
    SafeHtmlPipe,
    ShareFabComponent,
    SortTimelineDataPipe,
    SuperTabButtonComponent,
    SuperTabComponent,
    SuperTabsComponent,
    SuperTabsContainerComponent,
    SuperTabsToolbarComponent,
    ToolbarComponent,
    TranslatePipe,
    TruncatePipe,
  ],
  templateUrl: './event-glimmer.page.html',
  styleUrl: './event-glimmer.page.css',
  providers: [EventStore, SuperTabsService],
})
export class EventGlimmerPage {
  private readonly appStore = inject(Store);
  private readonly openModal = injectOpenModal();
  private readonly brightcove = inject(BrightcoveService);
  private readonly saleschannelConfig = inject(SALESCHANNEL_CONFIG);
  /**
   * Belongs to this page, which provides it, unlike appStore, which the whole app shares.
   */
  protected readonly store = inject(EventStore);

  private readonly player = viewChild<ElementRef<HTMLElement>>('player');
  /**
   * Router.currentNavigation is null again once the navigation has ended, so the state is read
   * while the page is created. A truthy info gives 1, the second tab; anything else, or no
   * navigation at all, gives 0.
   */
  protected readonly initialTab = inject(Router).currentNavigation()?.extras.state?.['info'] ? 1 : 0;
  protected readonly tabsConfig = computed(() => ({
    tabsButtonConfig: this.saleschannelConfig().APP_CONFIG.pages.performancePage?.tabsButtonConfig,
  }));

  protected readonly videoIsPlaying = signal(false);
  /**
   * What the service has found so far. It stays empty until the callback in the constructor sets
   * it, and so does playableVideos.
   */
  private readonly brightcoveVideos = signal<readonly BrightcoveVideo[]>([]);
  /**
   * Undefined until the event is there, and also for a partner without such parameters. Then no
   * videos are looked up and openPlayer does nothing.
   */
  private readonly brightcoveParameters = computed(
    () => this.store.eventItem()?.additionalEventInfo?.partnerInformation?.brightcoveParameters,
  );
  protected readonly videos = computed(() => this.store.eventItem()?.eventDetails?.videos ?? []);
  /**
   * Keeps the order of the event, not that of the answer, and drops what was not found: with
   * trailer and lost in the event and only trailer in the answer, the result is trailer alone.
   */
  protected readonly playableVideos = computed(() =>
    this.videos()
      .filter(({ videoType }) => videoType === 'BRIGHTCOVE')
      .map(({ videoId }) => this.brightcoveVideos().find(({ id }) => id === videoId))
      .filter((video) => video !== undefined),
  );

  /** The back end says which shape its pictures have. */
  private readonly pictureSize = this.appStore.selectSignal(
    AppSelectors.selectImageTypeDimensions(ImageType.Full),
  );
  /**
   * A width of 1600 and a height of 900 give '1600 / 900', the form that CSS takes for
   * aspect-ratio. A missing or zero side gives undefined, so no ratio with a 0 gets out.
   */
  protected readonly pictureRatio = computed(() => {
    const { width, height } = this.pictureSize() ?? {};
    return width && height ? `${width} / ${height}` : undefined;
  });

  /**
   * The first value of cookiesInitialized is the state on arrival and is skipped; a later true
   * fetches the event once more. takeUntilDestroyed without an argument needs an injection
   * context, which the constructor is.
   */
  constructor() {
    // Runs again whenever the videos or the parameters change, and does nothing until both are
    // there. The callback sets a signal that is not read here, so the effect does not set itself
    // off.
    effect(() => {
      const [videos, parameters] = [this.videos(), this.brightcoveParameters()];
      if (videos.length && parameters) {
        void this.brightcove.fetchVideos(videos, parameters, (found) => this.brightcoveVideos.set(found));
      }
    });
    // A link may open the page before there is a session, and some of the dates are for members.
    this.appStore
      .select(CookiesSelectors.cookiesInitialized)
      .pipe(skip(1), filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.store.fetchEventItem());
  }

  protected openPlayer(videoId: string): void {
    const parameters = this.brightcoveParameters();
    const container = this.player()?.nativeElement;
    // Returns before anything is touched, so a player that is already running goes on.
    if (!parameters || !container) return;
    // Comes before loadPlayer, so the container is empty when a second video is opened after a
    // first.
    this.removeVideoNode();
    // Set without waiting for the player, so the container takes the place of the pictures at
    // once.
    this.videoIsPlaying.set(true);
    void this.brightcove.loadPlayer(videoId, parameters, container);
  }

  /**
   * Works just as well when no video is playing: the container is then empty already and the
   * signal keeps its value.
   */
  protected changeTab(): void {
    this.removeVideoNode();
    this.videoIsPlaying.set(false);
  }

  /** The player ends when its element is gone. */
  private removeVideoNode(): void {
    // Without arguments, replaceChildren removes every child. Before the view has rendered the
    // container there is nothing to remove, hence the ?.
    this.player()?.nativeElement.replaceChildren();
  }

  /**
   * Passes a function rather than the component, so the code of the modal is loaded only when that
   * function is called.
   */
  protected openTextModal(heading: string, text: Html): Promise<void> {
    return this.openModal(async () => ({
      component: (await import('@app/shared/components/text-modal/text-modal.component')).TextModalComponent,
      componentProps: { heading, text },
    }));
  }
}

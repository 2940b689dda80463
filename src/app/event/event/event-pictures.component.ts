import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import type { BasicEventInfo, EventItem, EventVideo } from '@app/core/records';
import { largePicture } from '@app/core/records';
import { ImageSliderComponent } from '@app/shared/media/image-slider/image-slider.component';
import { ImageComponent } from '@app/shared/media/image/image.component';
import { EventStore } from '../event.store';

/**
 * The pictures of an event. Until they are known, only the colours of its card's picture are shown: that one may have
 * another shape, and the same title in another place.
 */
@Component({
  selector: 'qz-event-pictures',
  imports: [ImageComponent, ImageSliderComponent],
  template: `
    <div class="backdrop" [style.background-image]="background()"></div>
    <div class="frame">
      <qz-img transparent [class.whole]="!eventItem()?.eventDetails?.images?.length" [src]="firstPicture()" />
      @if (eventItem()?.eventDetails; as details) {
        @defer (on idle; prefetch on immediate) {
          <qz-image-slider
            onPicture
            [images]="details.images ?? []"
            [videos]="videos()"
            (qzVideoClick)="qzVideoClick.emit()"
          />
        }
      }
    </div>
  `,
  styleUrl: './event-pictures.component.css',
})
export class EventPicturesComponent {
  private readonly store = inject(EventStore);

  readonly eventItem = input<EventItem>();
  readonly videos = input<readonly EventVideo[]>();
  readonly qzVideoClick = output();

  /** Stays the same while the event's record is completed. */
  protected readonly picture = linkedSignal<BasicEventInfo | undefined, string | undefined>({
    source: () => this.eventItem()?.basicEventInfo,
    computation: (event, last) =>
      event && event.id === last?.source?.id ? last.value : event && pictureOnScreen(event),
  });
  /** Shown until the slides have loaded, and for good where there are none. */
  protected readonly firstPicture = computed(() => {
    const details = this.eventItem()?.eventDetails;
    const othersFollow = details ? !!this.videos()?.length : this.store.request() === 'running';
    return details?.images?.[0]?.src || (othersFollow ? undefined : this.picture());
  });
  protected readonly background = computed(() => this.picture() && `url(${JSON.stringify(this.picture())})`);
}

/** Cards show one of an event's two pictures. The one that a card has loaded already appears without a wait. */
function pictureOnScreen(event: BasicEventInfo): string {
  const loaded = [...document.images]
    .filter(({ naturalWidth }) => naturalWidth)
    .map((image) => image.getAttribute('src'));
  const pictures = [event.largeFull?.src, event.full?.src];
  return pictures.find((src) => src && loaded.includes(src)) ?? largePicture(event);
}

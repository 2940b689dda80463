import { Component, computed, input, linkedSignal, output } from '@angular/core';
import type { BasicEventInfo, EventItem, EventVideo } from '@app/core/records';
import { largePicture } from '@app/core/records';
import { ImageSliderComponent } from '@app/shared/media/image-slider/image-slider.component';

/** The pictures of an event: at first the one that its card has shown, and the others as soon as they are known. */
@Component({
  selector: 'qz-event-pictures',
  imports: [ImageSliderComponent],
  template: `
    <div class="backdrop" [style.background-image]="background()"></div>
    <div class="frame">
      @if (picture(); as src) {
        <img alt="" decoding="sync" [src]="src" />
      }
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
  readonly eventItem = input<EventItem>();
  readonly videos = input<readonly EventVideo[]>();
  readonly qzVideoClick = output();

  /** Stays the same while the event's record is completed. */
  protected readonly picture = linkedSignal<BasicEventInfo | undefined, string | undefined>({
    source: () => this.eventItem()?.basicEventInfo,
    computation: (event, last) =>
      event && event.id === last?.source?.id ? last.value : event && pictureOnScreen(event),
  });
  protected readonly background = computed(() => this.picture() && `url(${JSON.stringify(this.picture())})`);
}

/** Cards show one or the other of these two pictures. That of the tapped card is there without a wait. */
function pictureOnScreen(event: BasicEventInfo): string {
  const loaded = [...document.images]
    .filter(({ naturalWidth }) => naturalWidth)
    .map((image) => image.getAttribute('src'));
  const pictures = [event.largeFull?.src, event.full?.src];
  return pictures.find((src) => src && loaded.includes(src)) ?? largePicture(event);
}

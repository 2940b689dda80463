import type { OnInit } from '@angular/core';
import {
  booleanAttribute,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { playCircleOutline } from 'ionicons/icons';
import type { SwiperOptions } from 'swiper/types';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventVideo, Image } from '@app/core/records';
import { DEFAULT_PICTURE } from '@app/core/records';
import { createRunAlone } from '@app/core/streams';
import { ImageComponent } from '../image/image.component';
import { SwiperComponent } from '../swiper/swiper.component';
import { VideoPageComponent } from '../video-page/video-page.component';
import { carouselOptions } from './carousel-options';
import type { Slide } from './slides';
import { toSlides } from './slides';

/**
 * The pictures and videos at the top of a page. The class "square" makes it as high as the screen is wide. It looks at
 * its inputs once: a page shows it when the record is there.
 */
@Component({
  selector: 'qz-image-slider',
  imports: [ImageComponent, IonIcon, SwiperComponent, TranslatePipe],
  templateUrl: './image-slider.component.html',
  styleUrl: './image-slider.component.css',
  host: { '[class.on-picture]': 'onPicture()' },
})
export class ImageSliderComponent implements OnInit {
  private readonly modalController = inject(ModalController);

  /** Stands in for absent `images`. */
  readonly defaultImage = input<Image>();
  readonly images = input<readonly Image[]>();
  readonly videos = input<readonly EventVideo[]>();
  /**
   * The slider fills a box in which the page shows a picture already. That one stays until the first slide has loaded
   * its own, and the slides come one at a time in every window.
   */
  readonly onPicture = input(false, { transform: booleanAttribute });

  readonly qzVideoClick = output();

  protected slides: Slide[] = [];
  protected swiperOptions?: SwiperOptions;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly carousel = viewChild(SwiperComponent);
  private readonly runAlone = createRunAlone();

  constructor() {
    addIcons({ playCircleOutline });
    // Not through Angular, which would check the page with every step of a swipe. Pictures' events don't bubble.
    for (const event of ['load', 'error', 'swipervirtualupdate']) {
      this.element.addEventListener(event, () => this.loadDrawn(), { capture: true });
    }
    // Scrolled away or behind another page, the slides would keep the phone awake.
    const observer = new IntersectionObserver((entries) => this.autoplay(entries.at(-1)!.isIntersecting));
    observer.observe(this.element);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  ngOnInit(): void {
    this.slides = toSlides(
      this.images() ?? [this.defaultImage() ?? { src: DEFAULT_PICTURE }],
      this.videos() ?? [],
    );
    this.swiperOptions = carouselOptions(
      this.slides.length,
      this.onPicture() ? 0 : window.innerWidth,
      matchMedia('(prefers-reduced-motion: reduce)').matches,
    );
  }

  /** Slides that move by themselves wait while the focus is in them: they would take a play button away from it. */
  protected autoplay(isOn: boolean): void {
    const autoplay = this.swiperOptions?.autoplay && this.carousel()?.swiper?.autoplay;
    if (!autoplay) return;
    if (isOn) autoplay.start();
    else autoplay.stop();
  }

  /** Takes every tap on the carousel, so that a card or list row around it stays closed. */
  protected async openVideo(tap: Event): Promise<void> {
    tap.preventDefault();
    tap.stopPropagation();
    if (!(tap.target instanceof HTMLButtonElement)) return;

    const videoId = tap.target.value;
    await this.runAlone(async () => {
      const modal = await this.modalController.create({
        component: VideoPageComponent,
        componentProps: { videoId, isModal: true },
        cssClass: 'full-screen-modal',
      });
      this.qzVideoClick.emit();
      await modal.present();
    });
  }

  /** Loads the other pictures after the one on show. As lazy pictures they would load only during the swipe to them. */
  private loadDrawn(): void {
    const pictures = [...this.element.querySelectorAll('img')];
    if (!pictures.some(({ complete }) => complete)) return;
    for (const picture of pictures) picture.loading = 'eager';
  }
}

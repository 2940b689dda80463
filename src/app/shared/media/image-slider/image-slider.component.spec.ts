/*
 * Renders the slider in a real browser layout, inside a page with a clickable card around it. Taps
 * are aimed at positions on the first slide, so the tests notice what covers what, and a log on
 * the page records which clicks and outputs get through. Other tests drive the Swiper instance to
 * see which slides are drawn and when their pictures load. The modal controller is a fake, so no
 * video page is opened.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import type { Swiper } from 'swiper/types';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventVideo, Image } from '@app/core/records';
import { waitFor } from '@testing/wait';
import { VideoPageComponent } from '../video-page/video-page.component';
import { ImageSliderComponent } from './image-slider.component';

/**
 * A data URL needs no server, so this picture can load in any test.
 */
const PIXEL = 'data:image/gif;base64,R0lGODlhAQABAAAAACw=';
const picture = (description: string): Image => ({ src: PIXEL, description, copyright: 'Anna <b>Berg</b>' });
const VIDEO: EventVideo = { videoId: 'x', videoType: 'YOUTUBE' };

/**
 * The card's own click handler would write "card opened" into the log if the slider let a tap
 * through.
 */
@Component({
  imports: [ImageSliderComponent],
  template: `
    <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -->
    <div style="width: 300px" (click)="log.push('card opened')">
      <qz-image-slider [images]="images" [videos]="videos" (qzVideoClick)="log.push('video clicked')" />
    </div>
  `,
})
class PageComponent {
  images?: Image[] = [picture('one'), picture('two'), picture('three')];
  videos?: EventVideo[] = [VIDEO];
  readonly log: string[] = [];
}

describe('ImageSliderComponent', () => {
  const create = vi.fn();

  beforeEach(() => {
    // A created modal needs present(), which the slider awaits after emitting its output.
    create.mockReset().mockResolvedValue({ present: () => Promise.resolve() });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService({ lang: 'de' }),
        { provide: ModalController, useValue: { create } },
      ],
    });
    TestBed.inject(TranslateService).setTranslation('de', { button: { play: 'Abspielen' } });
  });

  async function render(inputs: Partial<PageComponent> = {}) {
    const fixture = TestBed.createComponent(PageComponent);
    // The slider reads its inputs once, in ngOnInit, so they must be in place before the first
    // change detection. Object.assign also copies an explicit undefined, with which a test can
    // take the default pictures or videos away.
    const page = Object.assign(fixture.componentInstance, inputs);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    // A function and not a fixed list, because the carousel adds and removes slides as it moves.
    const figures = () => [...element.querySelectorAll('figure')];
    /** What a finger meets there; 0 is the left or upper edge of the first slide, 1 the other one. */
    const at = (x: number, y: number) => {
      // Both calls work in viewport coordinates, and the topmost element wins. On a slide 300 px
      // wide that starts at 0, an x of 0.95 probes at 285 px.
      const { left, top, width, height } = figures()[0].getBoundingClientRect();
      return document.elementFromPoint(left + width * x, top + height * y) as HTMLElement;
    };
    return { page, element, figures, at };
  }

  it('plays a video from anywhere on its slide but the credits', async () => {
    const { page, at } = await render();

    // The credits lie above the play button. The slider swallows this tap without opening a video,
    // and the log compared below shows that the card didn't get it either.
    at(0.95, 0.97).click();
    expect(at(0.95, 0.97).textContent).toBe('© Anna Berg');
    expect(create).not.toHaveBeenCalled();

    // The same element at the centre and near the corner means that the button spans the slide and
    // is not just the icon.
    expect(at(0.5, 0.5)).toBe(at(0.1, 0.1));
    expect(at(0.5, 0.5).ariaLabel).toBe('Abspielen');
    at(0.5, 0.5).click();
    // The second tap comes while the first is still opening its modal and must have no effect: one
    // log entry and one created modal are expected.
    at(0.5, 0.5).click();
    await waitFor(() => expect(page.log).toEqual(['video clicked']));
    expect(create).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({
        component: VideoPageComponent,
        componentProps: { videoId: 'x', isModal: true },
      }),
    );
  });

  it('does nothing on a tap on a picture', async () => {
    // Without videos no slide has a play button.
    const { page, at } = await render({ videos: undefined });

    at(0.5, 0.5).click();

    expect(create).not.toHaveBeenCalled();
    expect(page.log).toEqual([]);
  });

  it('draws only the slides in view and next to it, and stays complete', async () => {
    const { element, figures } = await render({ images: 'abcdefgh'.split('').map(picture) });
    // Swiper's custom element exposes its instance as a property, which lets the test move the
    // slides without a gesture.
    const { swiper } = element.querySelector<HTMLElement & { swiper: Swiper }>('swiper-container')!;
    const descriptions = () => figures().map((figure) => figure.querySelector('img')!.alt);
    expect(descriptions().length).toBeLessThan(8);

    // A duration of 0 skips the animation, so the drawn slides can be compared right away.
    swiper.slideTo(7, 0);
    expect(descriptions()).toContain('h');
    expect(descriptions()).not.toContain('a');

    // The first slide was removed on the way to the last one and has to be drawn again.
    swiper.slideTo(0, 0);
    expect(descriptions()).toContain('a');
  });

  it('has the next picture before anybody swipes', async () => {
    // The slides don't move by themselves.
    vi.spyOn(window, 'matchMedia').mockReturnValueOnce({ matches: true } as MediaQueryList);
    // The differing queries make these separate addresses, so one picture's request can't pass for
    // the other's.
    const distant = ['b', 'c'].map((name) => ({ ...picture(name), src: `/missing.png?${name}` }));
    const { element, figures } = await render({ images: [picture('a'), ...distant] });
    const { swiper } = element.querySelector<HTMLElement & { swiper: Swiper }>('swiper-container')!;
    const requested = () => figures().map((figure) => figure.querySelector('img')!.complete);
    // A picture counts as complete after a failed load too, but not while a lazy one is still
    // waiting. The loaded first picture makes the slider switch the drawn ones to eager.
    await expect.poll(requested).toEqual([true, true]);

    // The move draws the third slide, whose picture must be requested without a further swipe.
    swiper.slideNext(0);
    await expect.poll(requested).toEqual([true, true, true]);
  });

  it.each([
    { images: [], videos: [], expected: [] },
    { images: undefined, videos: undefined, expected: ['assets/images/event/default_event_item.jpg'] },
  ])('with $images shows $expected', async ({ expected, ...inputs }) => {
    // An empty list is taken at its word and gives no slides. The default picture stands in only
    // when the images are undefined.
    const { figures } = await render(inputs);

    expect(figures().map((figure) => figure.querySelector('img')!.getAttribute('src'))).toEqual(expected);
  });
});

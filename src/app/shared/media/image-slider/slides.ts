import type { EventVideo, Image } from '@app/core/records';
import { toPlainText } from '@app/core/records';
import { thumbnailAddress } from '../youtube';

export interface Slide {
  src?: string;
  description: string;
  copyright: string;
  /** A tap on the slide plays this video. */
  videoId?: string;
}

/** The first video lies over the first picture, and so on; whatever is left over gets a slide of its own. */
export function toSlides(images: readonly Image[], videos: readonly EventVideo[]): Slide[] {
  return Array.from({ length: Math.max(images.length, videos.length) }, (_, index) => {
    const image: Partial<Image> = images[index] ?? {};
    const videoId = videos[index]?.videoId;
    return {
      src: image.src || (videoId && thumbnailAddress(videoId)),
      description: image.description ?? '',
      copyright: toPlainText(image.copyright),
      videoId,
    };
  });
}

/*
 * Checks how pictures and videos are paired into slides by their position, with more pictures than
 * videos and the other way round.
 */
import { describe, expect, it } from 'vitest';
import { toSlides } from './slides';

const image = (src: string) => ({ src, description: `Picture ${src}`, copyright: '<b>Anna</b> Berg' });
const video = (videoId: string) => ({ videoId, videoType: 'YOUTUBE' }) as const;
const shown = { description: expect.stringMatching(/^Picture/) as string, copyright: 'Anna Berg' };

describe('toSlides', () => {
  it('lays the videos over the pictures in order', () => {
    // The slides of b and c carry an undefined videoId, which toEqual treats like a missing one.
    expect(toSlides([image('a'), image('b'), image('c')], [video('x')])).toEqual([
      { ...shown, src: 'a', videoId: 'x' },
      { ...shown, src: 'b' },
      { ...shown, src: 'c' },
    ]);
  });

  it('shows the preview of a video without a picture', () => {
    // The second video has no picture at its index, so its thumbnail address is used, with the
    // slash in the id encoded as %2F.
    expect(toSlides([image('a')], [video('x'), video('y/z')])).toEqual([
      { ...shown, src: 'a', videoId: 'x' },
      {
        src: 'https://i.ytimg.com/vi/y%2Fz/hqdefault.jpg',
        description: '',
        copyright: '',
        videoId: 'y/z',
      },
    ]);
  });
});

/*
 * Renders the image component at a fixed width and checks the space it reserves, which address it
 * takes and when its picture becomes visible. Sizes and opacity are read from computed styles, so
 * the tests depend on the component's real stylesheet.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it } from 'vitest';
import { waitFor } from '@testing/wait';
import { ImageComponent } from './image.component';

/**
 * Drawn inline, so that it loads without a server; the color tells from the address which input
 * was used.
 */
const drawing = (color: string) =>
  `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="16" height="9"><rect width="16" height="9" fill="${color}"/></svg>`;

async function render(inputs: Record<string, unknown>) {
  const fixture = TestBed.createComponent(ImageComponent);
  // Also serves for later changes, and waits until Angular has brought them into the page.
  const set = async (changes: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(changes)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  const host = fixture.nativeElement as HTMLElement;
  // Gives the ratio a width to work with: 320 * 900 / 1600 makes the expected height of 180.
  host.style.width = '320px';
  await set(inputs);
  return { host, img: host.querySelector('img')!, set };
}

describe('ImageComponent', () => {
  it.each([
    { image: { width: 1600, height: 900 }, ratio: '1600 / 900', height: 180 },
    { image: { width: 1600 }, ratio: 'auto', height: undefined },
  ])('keeps the place of a picture of $image before it is there', async ({ image, ratio, height }) => {
    const { host } = await render({ image });

    expect(getComputedStyle(host).aspectRatio).toBe(ratio);
    // With one dimension missing there is no ratio, and so no height to expect.
    if (height) expect(host.offsetHeight).toBe(height);
  });

  it("prefers the record's address, and fades every picture in once it has loaded", async () => {
    const { img, set } = await render({ image: { src: drawing('red') }, src: drawing('blue') });
    expect(img.src).toContain('red');
    await waitFor(() => expect(getComputedStyle(img).opacity).toBe('1'));

    await set({ image: undefined, src: '/missing.png' });
    // A failed load counts as complete too. Waiting for it makes sure that the opacity of 0 is the
    // final state and not just a picture still on its way.
    await waitFor(() => expect(img.complete).toBe(true));
    expect(getComputedStyle(img).opacity, 'a broken picture leaves the placeholder').toBe('0');
  });
});

import { colorChannels } from '@app/shared/color-channels';
import { contrastColor } from '@app/shared/components/category-tag/contrast-color';

/** How much lighter the lower part of a card is than its header, where 1 leads from black to white. */
const LIGHTER_BY = 0.265;

/** The style properties of a card in a category's colour. Its texts are black or white, whichever reads better. */
export function orderColors(color: string): Record<string, string | undefined> {
  const channels = colorChannels(color);
  const background = channels ? color : '#000000';
  const light = lighten(channels ?? [0, 0, 0]);
  return {
    '--card-background': background,
    '--card-background-light': light,
    '--text-color': contrastColor(background, '#000000', '#ffffff'),
    '--text-color-light': contrastColor(light, '#000000', '#ffffff'),
    // The same colour as a text on the white page, unless it is too pale for that.
    '--host-color': contrastColor(background, '#000000', background),
  };
}

/** Raises the lightness and keeps hue and saturation. */
function lighten(channels: readonly number[]): string {
  const from = (Math.max(...channels) + Math.min(...channels)) / 2 / 255;
  const to = Math.min(1, from + LIGHTER_BY);
  // The nearer a colour is to black or white, the less its channels can differ from each other.
  const spread = (lightness: number) => 1 - Math.abs(2 * lightness - 1);
  const scale = spread(to) / (spread(from) || 1);
  return `#${channels
    .map((channel) => Math.round(255 * to + scale * (channel - 255 * from)))
    .map((channel) => channel.toString(16).padStart(2, '0'))
    .join('')}`;
}

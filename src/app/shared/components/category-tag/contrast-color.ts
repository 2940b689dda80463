import { colorChannels } from '../../color-channels';

/** Above this luminance black stands out better than white. */
const LIGHT = 0.179;

/**
 * Picks the text colour for a background: the first on a light one, the second on a dark one, none on a text that is
 * no colour.
 */
export function contrastColor(background: string, onLight: string, onDark: string): string | undefined {
  const luminance = luminanceOf(background);
  if (luminance === undefined) return undefined;
  return luminance > LIGHT ? onLight : onDark;
}

/** How bright a CSS colour looks on the white page, from 0 to 1. */
function luminanceOf(color: string): number | undefined {
  const channels = colorChannels(color);
  if (!channels) return undefined;
  const [red, green, blue] = channels.map((value) => linear(value / 255));
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Undoes the gamma correction of a colour channel. */
function linear(channel: number): number {
  return channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;
}

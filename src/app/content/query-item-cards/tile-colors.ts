import type { QueryItem } from '@app/core/records';
import { colorChannels } from '@app/shared/color-channels';

/** The style properties for a tile's own background colour, and for dark text where that is light. */
export function tileColors({ id, appearanceInApp }: QueryItem): Record<string, string> {
  const color = appearanceInApp?.backgroundColor;
  if (!color) return {};
  const channels = colorChannels(color);
  const [red, green, blue] = channels ?? [0, 0, 0];
  const isLight = (299 * red + 587 * green + 114 * blue) / 1000 >= 128;
  return {
    [`--backgroundColor-${id}`]: channels ? color : 'black',
    ...(isLight && { [`--color-${id}`]: 'var(--ion-text-color)' }),
  };
}

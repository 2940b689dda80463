import { seededRandom } from '../season/random.ts';
import type { Motif, PaletteName } from './motifs.ts';
import { arches, palettes, petals, pipes, rays, ribbons, ripples, spotlight } from './motifs.ts';
import { balloons, curtain, foyer, friends, hall, hills, lake, lanterns } from './scenes.ts';
import { box, fade, picture } from './shapes.ts';

const patterns = { arches, petals, pipes, rays, ribbons, ripples, spotlight };
const scenes = { balloons, curtain, foyer, friends, hall, hills, lake, lanterns };
const motifs = { ...patterns, ...scenes } satisfies Record<string, Motif>;
export type MotifName = keyof typeof motifs;

interface Format {
  width: number;
  height: number;
  /** White words will lie on the lower part: from this share of the height on, it grows dark. */
  darkFrom?: number;
}

/** The shapes in which a phone shows illustrations: first those on cards, then those on pages. */
const formats = {
  full: { width: 358, height: 376 },
  half: { width: 358, height: 184, darkFrom: 0.35 },
  article: { width: 358, height: 260, darkFrom: 0.25 },
  textOver: { width: 260, height: 235 },
  textOutside: { width: 220, height: 190 },
  hostCard: { width: 260, height: 130 },
  stacked: { width: 358, height: 130 },
  listHeader: { width: 390, height: 220 },
  infoPage: { width: 480, height: 300 },
  landingPage: { width: 390, height: 844, darkFrom: 0.6 },
  gallery: { width: 400, height: 340 },
} satisfies Record<string, Format>;
type FormatName = keyof typeof formats;

/** A picture without a word, which therefore suits every language. */
interface Illustration {
  motif: MotifName;
  palette: PaletteName;
  format: FormatName;
}

/** The address of an illustration. */
export const illustration = (motif: MotifName, palette: PaletteName, format: FormatName) =>
  `/images/illustrations/${motif}/${palette}/${format}`;

export const isIllustration = (wanted: Record<keyof Illustration, string>): wanted is Illustration =>
  Object.hasOwn(motifs, wanted.motif) &&
  Object.hasOwn(palettes, wanted.palette) &&
  Object.hasOwn(formats, wanted.format);

export function drawIllustration({ motif, palette: name, format }: Illustration): string {
  const { width, height, darkFrom }: Format = formats[format];
  const palette = palettes[name];
  // The same in every format, so that a card and the page behind it look alike.
  const random = seededRandom(Object.keys(palettes).indexOf(name));
  return picture(
    width,
    height,
    motif,
    box(0, 0, width, height, palette.ground) +
      motifs[motif]({ width, height, top: height * 0.12, palette, random }) +
      (darkFrom ? fade(width, height * darkFrom, height, '#120a1c', 0.85) : ''),
  );
}

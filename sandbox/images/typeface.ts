/*
 * Reads font files from an installed package and turns text into SVG path data. Loading a typeface
 * unpacks the files' tables at once, while outlines are decoded when a character is first asked
 * for and then kept. Measuring and drawing use the same glyphs and the same letter spacing, so a
 * measured line fits when it is drawn. Glyphs stay in the font's own units until a size is
 * applied.
 */
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { inflateSync } from 'node:zlib';

/**
 * Turns text into outlines. A picture in a page can't use the page's fonts, so lettering drawn as shapes is the only
 * kind that looks the same on every phone.
 */
export interface Typeface {
  width(text: string, size: number): number;
  /** Path data of the text, its base line starting at the given point. */
  outline(text: string, x: number, y: number, size: number): string;
}

interface Glyph {
  advance: number;
  contours: Point[][];
}

/**
 * Coordinates are in font units, with y pointing up. A point off the curve is a control point.
 */
interface Point {
  x: number;
  y: number;
  onCurve: boolean;
}

interface FontFile {
  unitsPerEm: number;
  glyphOf(character: string): Glyph | undefined;
}

/** Posters want their letters closer together than running text does: by this part of the letters' size. */
const TRACKING = -0.022;

/**
 * Reads two files per call, synchronously, so callers do well to keep the result.
 */
export function loadTypeface(weight: 300 | 500 | 800): Typeface {
  const files = ['latin', 'latin-ext'].map((subset) => readFont(`dm-sans-${subset}-${weight}-normal.woff`));
  const glyphs = new Map<string, { glyph: Glyph; scale: number }>();

  function lookUp(character: string) {
    let found = glyphs.get(character);
    if (!found) {
      // The first file that has the character wins, and its own units set the scale.
      const file = files.find((candidate) => candidate.glyphOf(character));
      const glyph = file?.glyphOf(character);
      // A character that neither file has becomes an empty glyph without width, kept like any
      // other, so text with unknown characters still draws.
      found =
        glyph && file
          ? { glyph, scale: 1 / file.unitsPerEm }
          : { glyph: { advance: 0, contours: [] }, scale: 1 };
      glyphs.set(character, found);
    }
    return found;
  }

  return {
    width(text, size) {
      const advances = Array.from(text, lookUp).map(({ glyph, scale }) => glyph.advance * scale + TRACKING);
      // Starting from -TRACKING cancels one spacing: three letters have only two gaps between
      // them.
      return advances.reduce((sum, advance) => sum + advance, -TRACKING) * size;
    },
    outline(text, x, y, size) {
      let path = '';
      let position = x;
      for (const { glyph, scale } of Array.from(text, lookUp)) {
        path += glyph.contours.map((contour) => contourPath(contour, position, y, scale * size)).join('');
        position += (glyph.advance * scale + TRACKING) * size;
      }
      return path;
    },
  };
}

/** Quadratic curves, where two control points in a row have an unwritten point halfway between them. */
function contourPath(points: Point[], x: number, y: number, scale: number): string {
  // SVG's y axis points down and the font's points up, hence the minus.
  const at = (point: { x: number; y: number }) =>
    `${round(x + point.x * scale)} ${round(y - point.y * scale)}`;
  const middle = (a: Point, b: Point) => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

  const first = points.findIndex((point) => point.onCurve);
  // A contour may begin with a control point, but a path has to start on the curve, so the ring is
  // turned to its first such point.
  const ring = [...points.slice(first), ...points.slice(0, first)];
  let path = `M${at(ring[0])}`;
  // A control point draws the curve up to the next point on the curve, or to the halfway point if
  // another control point follows. A straight last side is left to the closing Z.
  ring.forEach((point, index) => {
    const next = ring[(index + 1) % ring.length];
    if (!point.onCurve) path += `Q${at(point)} ${at(next.onCurve ? next : middle(point, next))}`;
    else if (next.onCurve && index < ring.length - 1) path += `L${at(next)}`;
  });
  return `${path}Z`;
}

const round = (value: number) => Math.round(value * 100) / 100;

/** Reads what is needed of a web font: which character has which glyph, how wide it is, and its outline. */
function readFont(fileName: string): FontFile {
  const woff = readFileSync(fileURLToPath(import.meta.resolve(`@fontsource/dm-sans/files/${fileName}`)));
  const tables = new Map<string, Buffer>();
  // The directory follows a header of 44 bytes and has 20 bytes per table. A table whose packed
  // length is not below its full length is stored as it is and must not be inflated.
  for (let entry = 44; entry < 44 + woff.readUInt16BE(12) * 20; entry += 20) {
    const [offset, packedLength, length] = [4, 8, 12].map((field) => woff.readUInt32BE(entry + field));
    const packed = woff.subarray(offset, offset + packedLength);
    tables.set(
      woff.toString('latin1', entry, entry + 4),
      packedLength < length ? inflateSync(packed) : packed,
    );
  }
  const table = (name: string) => {
    const found = tables.get(name);
    if (!found) throw new Error(`${fileName} has no table ${name}`);
    return found;
  };

  const [head, hhea, hmtx, loca, glyf] = ['head', 'hhea', 'hmtx', 'loca', 'glyf'].map(table);
  const glyphIds = readCharacterMap(table('cmap'));
  const widths = hhea.readUInt16BE(34);
  const longOffsets = head.readInt16BE(50) === 1;
  // Short offsets are stored halved. The entry after a glyph's own marks its end, so equal offsets
  // mean a glyph without an outline, such as a space.
  const offsetOf = (id: number) => (longOffsets ? loca.readUInt32BE(id * 4) : loca.readUInt16BE(id * 2) * 2);

  // A negative contour count marks a glyph made of others. Their outlines are fetched by the same
  // function, so parts may have parts, and each is moved to its place.
  function contoursOf(id: number): Point[][] {
    const data = glyf.subarray(offsetOf(id), offsetOf(id + 1));
    if (data.length === 0) return [];
    const contours = data.readInt16BE(0);
    if (contours >= 0) return readContours(data, contours);
    return readParts(data).flatMap((part) =>
      contoursOf(part.glyphId).map((contour) =>
        contour.map((point) => ({ ...point, x: point.x + part.x, y: point.y + part.y })),
      ),
    );
  }

  return {
    unitsPerEm: head.readUInt16BE(18),
    glyphOf(character) {
      const id = glyphIds.get(character.codePointAt(0) ?? 0);
      if (id === undefined) return undefined;
      // Glyphs beyond the last full entry share its advance width.
      return { advance: hmtx.readUInt16BE(Math.min(id, widths - 1) * 4), contours: contoursOf(id) };
    },
  };
}

/** Which character has which glyph, read from the table for the basic Unicode plane (format 4). */
function readCharacterMap(cmap: Buffer): Map<number, number> {
  const glyphIds = new Map<number, number>();
  for (let index = 0; index < cmap.readUInt16BE(2); index++) {
    const start = cmap.readUInt32BE(4 + index * 8 + 4);
    if (cmap.readUInt16BE(start) !== 4) continue;
    const doubled = cmap.readUInt16BE(start + 6);
    // Four lists of two-byte values lie one after another, so `segment` counts bytes and steps by
    // two. Two spare bytes follow the first list, hence 16 after 14.
    for (let segment = 0; segment < doubled; segment += 2) {
      const last = cmap.readUInt16BE(start + 14 + segment);
      const first = cmap.readUInt16BE(start + 16 + doubled + segment);
      const delta = cmap.readUInt16BE(start + 16 + doubled * 2 + segment);
      const rangeAt = start + 16 + doubled * 3 + segment;
      const range = cmap.readUInt16BE(rangeAt);
      // The code 0xffff only closes the table and stands for no character.
      for (let code = first; code <= last && code !== 0xffff; code++) {
        // A range offset counts from the place where it is itself stored. The delta wraps at
        // 65536: code 65 with delta 65508 gives glyph 37.
        const id = range === 0 ? code : cmap.readUInt16BE(rangeAt + range + (code - first) * 2);
        if (id !== 0) glyphIds.set(code, (id + delta) & 0xffff);
      }
    }
  }
  return glyphIds;
}

function readContours(data: Buffer, contours: number): Point[][] {
  const ends = Array.from({ length: contours }, (_, index) => data.readUInt16BE(10 + index * 2));
  const count = (ends.at(-1) ?? -1) + 1;
  let position = 10 + contours * 2;
  // Skips the hinting instructions, whose length stands in front of them.
  position += 2 + data.readUInt16BE(position);

  const flags: number[] = [];
  while (flags.length < count) {
    const flag = data[position++];
    // With this bit set, the next byte says how many more points share the flag.
    const repeats = flag & 8 ? data[position++] : 0;
    for (let times = 0; times <= repeats; times++) flags.push(flag);
  }

  /** Each coordinate is a step from the last one: one byte with its sign in the flags, two bytes, or none. */
  const readCoordinates = (short: number, same: number) => {
    // `position` is shared and runs on between calls: all x steps precede all y steps in the data,
    // so xs must be read before ys.
    let value = 0;
    return flags.map((flag) => {
      if (flag & short) value += flag & same ? data[position++] : -data[position++];
      else if (!(flag & same)) {
        value += data.readInt16BE(position);
        position += 2;
      }
      return value;
    });
  };
  const xs = readCoordinates(2, 16);
  const ys = readCoordinates(4, 32);
  const points = flags.map((flag, index) => ({ x: xs[index], y: ys[index], onCurve: (flag & 1) === 1 }));
  // Each end is the index of a contour's last point: ends 3 and 9 give points 0 to 3 and 4 to 9.
  return ends.map((end, index) => points.slice(index === 0 ? 0 : ends[index - 1] + 1, end + 1));
}

/** Letters with accents are put together from others. */
function readParts(data: Buffer): { glyphId: number; x: number; y: number }[] {
  const parts: { glyphId: number; x: number; y: number }[] = [];
  let position = 10;
  let flags: number;
  do {
    flags = data.readUInt16BE(position);
    const glyphId = data.readUInt16BE(position + 2);
    position += 4;
    const wide = (flags & 1) === 1;
    parts.push({
      glyphId,
      x: wide ? data.readInt16BE(position) : data.readInt8(position),
      y: wide ? data.readInt16BE(position + 2) : data.readInt8(position + 1),
    });
    position += wide ? 4 : 2;
    // Scales are stepped over, not applied; without these steps the next part would be read from
    // the wrong place.
    if (flags & 8) position += 2;
    if (flags & 0x40) position += 4;
    if (flags & 0x80) position += 8;
  } while (flags & 0x20);
  return parts;
}

/* The few SVG elements that all pictures are made of. Coordinates are rounded, which halves the files. */

const round = (value: number) => Math.round(value * 10) / 10;

const escapeText = (text: string) => text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

export const path = (data: string, fill: string, opacity = 1) =>
  `<path d="${data}" fill="${fill}"${opacity < 1 ? ` opacity="${round(opacity * 10) / 10}"` : ''}/>`;

export const box = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${round(x)}" y="${round(y)}" width="${round(width)}" height="${round(height)}" fill="${fill}"` +
  `${radius ? ` rx="${round(radius)}"` : ''}/>`;

export const disc = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${round(x)}" cy="${round(y)}" r="${round(radius)}" fill="${fill}"/>`;

export const ellipse = (x: number, y: number, wide: number, high: number, fill: string) =>
  `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(wide)}" ry="${round(high)}" fill="${fill}"/>`;

export const polygon = (points: [x: number, y: number][], fill: string, opacity = 1) =>
  path(`M${points.map(([x, y]) => `${round(x)} ${round(y)}`).join('L')}Z`, fill, opacity);

/** The upper half of a disc. */
export const dome = (x: number, y: number, radius: number, fill: string) =>
  path(
    `M${round(x - radius)} ${round(y)}a${round(radius)} ${round(radius)} 0 0 1 ${round(radius * 2)} 0Z`,
    fill,
  );

/** Evenly spread copies between two edges. */
export function spread(
  count: number,
  from: number,
  to: number,
  draw: (x: number, index: number) => string,
): string {
  const step = (to - from) / count;
  return Array.from({ length: count }, (_, index) => draw(from + step * (index + 0.5), index)).join('');
}

/** An opening with a round top. */
export const archway = (x: number, floor: number, wide: number, high: number, fill: string) =>
  path(
    `M${round(x - wide / 2)} ${round(floor)}V${round(floor - high + wide / 2)}a1 1 0 0 1 ${round(wide)} 0V${round(floor)}Z`,
    fill,
  );

export const line = (data: string, colour: string, thickness: number) =>
  `<path d="${data}" fill="none" stroke="${colour}" stroke-width="${round(thickness)}" stroke-linecap="round"/>`;

/** Path data with its numbers rounded: trace`M${x} ${y}H${right}`. */
export const trace = (commands: TemplateStringsArray, ...numbers: number[]) =>
  String.raw(commands, ...numbers.map(round));

export const faint = (opacity: number, content: string) => `<g opacity="${opacity}">${content}</g>`;

/** Moves a drawing's origin to a point and resizes it there. A negative `high` turns it upside down. */
export const placed = (x: number, y: number, wide: number, high: number, content: string) =>
  `<g transform="matrix(${wide.toFixed(2)} 0 0 ${high.toFixed(2)} ${round(x)} ${round(y)})">${content}</g>`;

/** A colour that sets in at one height and has reached `opacity` at another. */
export function fade(width: number, from: number, to: number, colour: string, opacity: number): string {
  const id = `fade${Math.round(from)}-${Math.round(to)}`;
  return (
    `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${colour}" stop-opacity="0"/>` +
    `<stop offset="1" stop-color="${colour}" stop-opacity="${opacity}"/></linearGradient>` +
    box(0, from, width, to - from, `url(#${id})`)
  );
}

/** `label` is what a screen reader says of the picture when it is opened by itself. */
export const picture = (width: number, height: number, label: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
  `<title>${escapeText(label)}</title>${content}</svg>`;

/** The few SVG elements that all pictures are made of. Coordinates are rounded, which halves the files. */

const round = (value: number) => Math.round(value * 10) / 10;

export const escapeText = (text: string) =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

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

/** `label` is what a screen reader says of the picture when it is opened by itself. */
export const picture = (width: number, height: number, label: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
  `<title>${escapeText(label)}</title>${content}</svg>`;

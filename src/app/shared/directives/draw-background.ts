import type { AppConfig } from '@app/core/config/saleschannel-config';

const VEIL = 'linear-gradient(to right, rgba(255, 255, 255, 0.8), rgba(255, 255, 255, 0.8))';

/** A CSS background of one or two blobs in random shapes, colours and places, under a veil that keeps text readable. */
export function drawBackground({ colors, svgs }: NonNullable<AppConfig['appBackground']>): string {
  const firstShape = randomBetween(0, 1);
  const blobs = Array.from({ length: randomBetween(1, 2) }, (_, index) => {
    const [color1, color2] = colors[randomBetween(0, 4)];
    const svg = svgs[(firstShape + index) % 2]
      .replaceAll('%blobId%', `blob${index}`)
      .replaceAll('%gradientId%', `gradient${index}`)
      .replace('%color1%', color1)
      .replace('%color2%', color2)
      .replace('%rotation%', `${randomBetween(0, 360)}`);
    const position = `${randomBetween(-100, 200)}% ${randomBetween(-20, 150)}%`;
    return `url("data:image/svg+xml,${encodeURIComponent(svg)}") ${position} / ${randomBetween(80, 130)}% no-repeat`;
  });
  return [VEIL, ...blobs, 'var(--ion-background-color)'].join(', ');
}

/** A whole number, both ends included. */
function randomBetween(from: number, to: number): number {
  return Math.floor(Math.random() * (to - from + 1) + from);
}

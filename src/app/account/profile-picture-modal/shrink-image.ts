/** The address of the picture, or of a copy whose longer side has `maxLength`. Rejects what is no picture. */
export async function shrinkImage(url: string, maxLength: number): Promise<string> {
  const image = new Image();
  image.src = url;
  await image.decode();
  const scale = maxLength / Math.max(image.naturalWidth, image.naturalHeight);
  if (scale >= 1) return url;

  const canvas = document.createElement('canvas');
  canvas.width = Math.round(image.naturalWidth * scale);
  canvas.height = Math.round(image.naturalHeight * scale);
  const context = canvas.getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL();
}

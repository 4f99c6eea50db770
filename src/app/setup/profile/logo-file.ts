/** The proportions stay, also where they fit no size within both bounds. */
export function logoSize(width: number, height: number): { width: number; height: number } {
  const smallest = Math.max(450 / width, 150 / height);
  const largest = Math.min(600 / width, 250 / height);
  const scale = Math.min(largest, Math.max(smallest, 1));
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

/** The picture on white, in the size of a logo. */
export async function logoFile(picture: Blob, name: string): Promise<File> {
  const bitmap = await createImageBitmap(picture);
  const { width, height } = logoSize(bitmap.width, bitmap.height);
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#fff';
  context.fillRect(0, 0, width, height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(bitmap, 0, 0, width, height);
  const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
  return new File([drawn!], name, { type: 'image/png' });
}

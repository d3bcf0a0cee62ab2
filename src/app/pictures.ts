/**
 * The most pixels that a picture may have: they take 100 MB. Other players choose their pictures, and a small file can
 * hold far more.
 */
const MOST_PIXELS = 25_000_000;

/** Resolves when the picture can be drawn; with false when it can't be had, or would fill the memory. */
export async function loadPicture(image: HTMLImageElement, address: string): Promise<boolean> {
  const loaded = new Promise<boolean>((resolve) => {
    image.onload = () => resolve(true);
    image.onerror = () => resolve(false);
  });
  image.src = address;
  // A picture's size can be read before it is unpacked, which happens when it is first shown or asked for.
  if (!(await loaded) || image.naturalWidth * image.naturalHeight > MOST_PIXELS) return false;
  return image.decode().then(
    () => true,
    () => false,
  );
}

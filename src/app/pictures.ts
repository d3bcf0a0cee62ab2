/** Pixels, which take 100 MB. Others choose the picture, and a few bytes can hold far more. */
const LARGEST = 25_000_000;

/** Resolves when the picture can be drawn. False: it can't be had, or would fill the memory. */
export async function loadPicture(image: HTMLImageElement, address: string): Promise<boolean> {
  const loaded = new Promise<boolean>((resolve) => {
    image.onload = () => resolve(true);
    image.onerror = () => resolve(false);
  });
  image.src = address;
  // Nothing is unpacked before it is shown or asked for.
  if (!(await loaded) || image.naturalWidth * image.naturalHeight > LARGEST) return false;
  return image.decode().then(
    () => true,
    () => false,
  );
}

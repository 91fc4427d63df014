/** Enough for a sharp print, per millimetre. */
const density = 16;

const load = (url: string): Promise<HTMLImageElement> =>
  new Promise((resolve, reject) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error('The browser cannot show this picture'));
    image.src = url;
  });

/**
 * Redraws whatever picture the browser can show, drawings too, as a PNG data URL for a place of that many
 * millimetres. A picture that cannot be had is left out.
 */
export const drawPicture = async (
  address: string | undefined,
  width: number,
  height: number,
): Promise<string | undefined> => {
  if (!address) return undefined;
  let url = '';
  try {
    // A canvas gives nothing back once it holds a picture that another host showed but did not hand over.
    // The copy that the page has shown may lack the host's consent, so it is fetched anew.
    const answer = await fetch(address, { cache: 'reload' });
    if (!answer.ok) throw new Error(`The picture did not load: ${answer.status}`);
    url = URL.createObjectURL(await answer.blob());
    const image = await load(url);
    const canvas = document.createElement('canvas');
    canvas.width = width * density;
    canvas.height = height * density;
    canvas.getContext('2d')?.drawImage(image, 0, 0, canvas.width, canvas.height);
    return canvas.toDataURL('image/png');
  } catch (error) {
    console.error(error);
    return undefined;
  } finally {
    URL.revokeObjectURL(url);
  }
};

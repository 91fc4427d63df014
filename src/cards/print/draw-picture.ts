/** Enough for a sharp print, per millimetre. */
const density = 16;

const load = (url: string): Promise<HTMLImageElement> =>
  new Promise((resolve, reject) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error('The browser cannot show this picture'));
    image.src = url;
  });

/** Browsers that guard against fingerprints answer noise for what was drawn on a canvas. */
const givesNoise = (): boolean => {
  const context = document.createElement('canvas').getContext('2d');
  context?.fillRect(0, 0, 4, 4);
  // Black but for the last byte of each dot; some browsers answer shades that nobody sees.
  return !!context?.getImageData(0, 0, 4, 4).data.some((part, index) => index % 4 < 3 && part > 16);
};

/**
 * Redraws whatever picture the browser can show, drawings too, as a PNG data URL for a place of that many
 * millimetres. Where that gives noise, the PDF takes the file itself if it can. A picture that cannot be had is
 * left out.
 */
export const drawPicture = async (
  address: string | undefined,
  width: number,
  height: number,
): Promise<string | Uint8Array | undefined> => {
  if (!address) return undefined;
  let url = '';
  try {
    // A canvas gives nothing back once it holds a picture that another host showed but did not hand over.
    // The copy that the page has shown may lack the host's consent, so it is fetched anew.
    const answer = await fetch(address, { cache: 'reload' });
    if (!answer.ok) throw new Error(`The picture did not load: ${answer.status}`);
    const file = await answer.blob();
    if (givesNoise())
      return /^image\/(png|jpeg)$/.test(file.type) ? new Uint8Array(await file.arrayBuffer()) : undefined;
    url = URL.createObjectURL(file);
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

/**
 * Holds small SVG drawings as strings, keyed by the file name under which they are requested. One
 * helper wraps shapes in an SVG element whose view box starts at 0 0 and takes a width and height
 * pair such as 320 200. No fixed size is set, so the page that shows a picture decides how large
 * it is, and the namespace lets the string stand as an image file of its own. A second helper
 * draws the three collection bins, which differ only in colours and sign.
 */
const svg = (size: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size}">${content}</svg>`;

/**
 * The sign is drawn last, on top of the body, in the same 100 by 120 box. The body spans 18 to 82
 * across and 32 to 116 down, so a sign has to stay within that. The lid reaches down to 34 and the
 * handle to 20, each overlapping the part below by two units so that no gap shows.
 */
const bin = (colour: string, dark: string, sign: string) =>
  svg(
    '100 120',
    `<path d="M18 32h64l-7 76q-1 8-9 8H34q-8 0-9-8z" fill="${colour}"/><rect x="12" y="18" width="76" height="16" rx="6" fill="${dark}"/><rect x="40" y="8" width="20" height="12" rx="4" fill="${dark}"/>${sign}`,
  );

/** The pictures of the home page's call-to-action cards, by file name. */
export const callToActionPictures: Record<string, string> = {
  'parking-image.svg': svg(
    '320 200',
    '<path d="M0 150h320v50H0z" fill="#c9d2de"/><path d="M20 176h280" stroke="#fff" stroke-width="6" stroke-dasharray="34 22"/><rect x="34" y="56" width="12" height="94" fill="#526483"/><rect x="16" y="14" width="48" height="52" rx="12" fill="#3359d9"/><path d="M32 54V26h12a9 9 0 0 1 0 18H32" stroke="#fff" stroke-width="7" fill="none"/><path d="M104 146v-26q0-12 14-14l26-4 28-30q6-6 16-6h46q10 0 16 8l20 28 12 4q10 4 10 14v26z" fill="#6ab547"/><path d="M158 102l20-22q4-4 10-4h14v26zM212 76h20q6 0 10 6l14 20h-44z" fill="#eaf4fb"/><circle cx="142" cy="148" r="20" fill="#363e41"/><circle cx="252" cy="148" r="20" fill="#363e41"/><circle cx="142" cy="148" r="8" fill="#dfe4ea"/><circle cx="252" cy="148" r="8" fill="#dfe4ea"/>',
  ),
  'parking-icon.svg': svg(
    '48 48',
    '<rect x="4" y="4" width="40" height="40" rx="11" fill="#3359d9"/><path d="M18 36V13h9a7.5 7.5 0 0 1 0 15h-9" fill="none" stroke="#fff" stroke-width="5"/>',
  ),
  'consultation-image.svg': svg(
    '320 200',
    '<rect x="30" y="24" width="150" height="92" rx="18" fill="#55b4d7"/><path d="M62 112v34l34-32z" fill="#55b4d7"/><path d="M54 54h102M54 82h70" stroke="#fff" stroke-width="9" stroke-linecap="round"/><rect x="148" y="82" width="142" height="80" rx="18" fill="#f6a513"/><path d="M258 158v32l-34-32z" fill="#f6a513"/><path d="m192 122 18 18 36-38" stroke="#fff" stroke-width="11" stroke-linecap="round" stroke-linejoin="round" fill="none"/>',
  ),
  'request-image.svg': svg(
    '320 200',
    '<path d="M0 160h320v40H0z" fill="#c9d2de"/><rect x="108" y="18" width="104" height="164" rx="16" fill="#363e41"/><rect x="116" y="34" width="88" height="130" rx="4" fill="#eaf4fb"/><path d="M160 58c-18 0-30 13-30 30 0 22 30 50 30 50s30-28 30-50c0-17-12-30-30-30z" fill="#f03a47"/><circle cx="160" cy="88" r="11" fill="#fff"/>',
  ),
  'garbage.svg': bin(
    '#565f66',
    '#363e41',
    '<path d="M38 50v44M50 50v44M62 50v44" stroke="#fff" stroke-width="5" stroke-linecap="round"/>',
  ),
  'compost.svg': bin(
    '#8a5a2b',
    '#6b4319',
    '<path d="M32 88c0-30 16-40 38-38 0 26-14 40-38 38zm0 0 20-20" fill="#9bd06b" stroke="#fff" stroke-width="3"/>',
  ),
  'recycle.svg': bin(
    '#3359d9',
    '#2443a8',
    '<path d="m50 50 16 28H34zM30 86h40" fill="none" stroke="#fff" stroke-width="6" stroke-linejoin="round" stroke-linecap="round"/>',
  ),
};

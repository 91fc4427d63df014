/**
 * Composes landscapes as SVG fragments on a canvas of 680 by 480. Small helpers draw hills, trees,
 * houses and water, and a table of subjects joins them into scenes. The order of joining is the
 * order of painting, so what lies behind has to come first. The seed changes only the sky and the
 * sun, while the subject fixes everything else.
 */
const skies = [
  ['#bfe0f2', '#f4f9fb'],
  ['#f7d9b0', '#fdf3e2'],
  ['#cfd8ee', '#f2f4fa'],
  ['#c9e7dc', '#f5fbf8'],
];

/**
 * The ridge starts at y on the left edge and the shape is filled down to the bottom, so nearer
 * hills take a larger y and are drawn later. With y 290 and bend 60 the ridge passes 270 at x 380
 * and ends at 275.
 */
const hill = (y: number, bend: number, colour: string) =>
  `<path d="M0 ${y}C150 ${y - bend} 260 ${y + bend / 2} 380 ${y - bend / 3}S600 ${y - bend} 680 ${y - bend / 4}V480H0z" fill="${colour}"/>`;

/**
 * Here y is the foot of the foliage, and the trunk goes on below it by a third of the size: size
 * 120 at y 350 reaches from 230 down to 390.
 */
const tree = (x: number, y: number, size: number, colour: string) =>
  `<path d="M${x - 3} ${y}h6v${size / 3}h-6z" fill="#6b4b34"/><path d="M${x} ${y - size}l${size / 3} ${size}h-${(size * 2) / 3}z" fill="${colour}"/>`;

/**
 * The y is the ground line and the walls rise from it. The roof adds 34 above them and overhangs
 * by 8 on both sides.
 */
const house = (x: number, y: number, width: number, height: number, wall: string, roof: string) => {
  // One column per 34 units of width and one row per 40 of height: a wall of 110 by 130 gets 3 by
  // 3 windows.
  const windows = Array.from({ length: Math.floor(height / 40) * Math.floor(width / 34) }, (_, index) => {
    const across = Math.floor(width / 34);
    return `<rect x="${x + 12 + (index % across) * 32}" y="${y - height + 14 + Math.floor(index / across) * 38}" width="14" height="20" rx="2" fill="#fff6d8"/>`;
  }).join('');
  return `<path d="M${x - 8} ${y - height}l${width / 2 + 8}-34 ${width / 2 + 8} 34z" fill="${roof}"/><rect x="${x}" y="${y - height}" width="${width}" height="${height}" fill="${wall}"/>${windows}`;
};

/**
 * Fills from y to the bottom edge, with three ripples, each 30 lower and 90 further right than the
 * last.
 */
const water = (y: number) =>
  `<rect y="${y}" width="680" height="${480 - y}" fill="#5fa3bf"/>${[0, 1, 2].map((row) => `<path d="M${40 + row * 90} ${y + 28 + row * 30}h120m40 0h60" stroke="#bfe0ea" stroke-width="5" stroke-linecap="round"/>`).join('')}`;

/**
 * Five houses on one ground line, 15 apart, from 40 to 640 across.
 */
const row = (y: number) =>
  house(40, y, 110, 130, '#d98b6a', '#7c3f2e') +
  house(165, y, 90, 170, '#e8d3a8', '#5b6b7d') +
  house(270, y, 130, 120, '#9db7c7', '#3f5468') +
  house(415, y, 90, 150, '#d8b4b0', '#7a3b47') +
  house(520, y, 120, 125, '#c9d6a5', '#51633a');

/**
 * Functions rather than strings, so only the requested scene is built.
 */
const subjects: Record<string, () => string> = {
  river: () =>
    hill(290, 60, '#8fbf84') +
    water(350) +
    '<path d="M90 362q250-120 500 0" fill="none" stroke="#7c4a2e" stroke-width="12"/><path d="M90 340h500" stroke="#7c4a2e" stroke-width="8"/>',
  harbour: () =>
    hill(270, 40, '#8aa8b8') +
    water(320) +
    '<path d="M210 340h260l-40 62H250z" fill="#a33b35"/><path d="M336 180h8v150h-8zM350 190l100 130H350zM330 220v100h-74z" fill="#fff"/>',
  park: () =>
    hill(280, 50, '#9ccb86') +
    hill(360, 40, '#7db566') +
    [70, 150, 520, 600].map((x) => tree(x, 350, 120, '#3f7f4a')).join('') +
    '<path d="M340 480q-10-90 40-150" stroke="#efe3c4" stroke-width="34" fill="none"/>',
  winter: () =>
    hill(290, 60, '#dfe8f2') +
    hill(370, 40, '#ffffff') +
    [90, 180, 560].map((x) => tree(x, 360, 130, '#4f7a6a')).join('') +
    '<ellipse cx="370" cy="410" rx="180" ry="36" fill="#b9dcec"/>',
  street: () =>
    hill(300, 30, '#b8c9a8') +
    row(380) +
    '<rect y="380" width="680" height="100" fill="#8d93a0"/><path d="M20 430h640" stroke="#fff" stroke-width="6" stroke-dasharray="46 34"/>',
  market: () =>
    row(330) +
    '<rect y="330" width="680" height="150" fill="#d9cfbd"/>' +
    [80, 270, 460]
      .map(
        (x, index) =>
          `<rect x="${x}" y="370" width="140" height="60" fill="#b88a5a"/><path d="M${x - 12} 370l20-46h124l20 46z" fill="${['#c8443c', '#3f7f4a', '#e0a030'][index]}"/>`,
      )
      .join(''),
  // The background covers the whole canvas, hiding sky and sun. Each book starts lower by as much
  // as it is shorter, so all stand on their shelf: an offset of 4 leaves a height of 86.
  library: () =>
    '<rect width="680" height="480" fill="#efe2cb"/>' +
    [90, 210, 330]
      .map(
        (y) =>
          `<rect x="60" y="${y + 90}" width="560" height="12" fill="#8a5a36"/>${Array.from({ length: 22 }, (_, index) => `<rect x="${70 + index * 25}" y="${y + ((index * 7) % 24)}" width="20" height="${90 - ((index * 7) % 24)}" fill="${['#8c3b3b', '#3f6b7f', '#b9873d', '#4f7a4f', '#5b4a7a'][(index + y) % 5]}"/>`).join('')}`,
      )
      .join(''),
  pool: () =>
    '<rect width="680" height="480" fill="#e3f1f4"/><rect y="190" width="680" height="290" fill="#49b0cf"/>' +
    [250, 320, 390]
      .map((y) => `<path d="M0 ${y}h680" stroke="#fff" stroke-width="7" stroke-dasharray="26 18"/>`)
      .join('') +
    '<rect x="70" y="90" width="540" height="70" rx="8" fill="#a9d5e2"/>',
  // The tower comes after the house so that it stands in front of the roof.
  campus: () =>
    hill(320, 40, '#9ccb86') +
    house(120, 370, 440, 180, '#c9a38a', '#6b2f3f') +
    '<rect x="310" y="110" width="60" height="100" fill="#b98b70"/><path d="M300 110l40-60 40 60z" fill="#6b2f3f"/>',
  works: () =>
    hill(330, 30, '#c9b98f') +
    '<rect y="390" width="680" height="90" fill="#8d93a0"/>' +
    [120, 340, 560]
      .map(
        (x) =>
          `<path d="M${x} 300l34 110h-68z" fill="#e8792b"/><path d="M${x - 17} 352h34l6 20h-46z" fill="#fff"/>`,
      )
      .join(''),
};

/** A calm little landscape, 680 by 480. */
export function scene(subject: string, seed: number) {
  const [top, bottom] = skies[seed % skies.length] ?? [];
  // The centre stays between 90 and 569, which keeps the whole disc on the canvas. Seed 1001 puts
  // it at 131 across and 81 down, under the second sky.
  const sun = 90 + (seed % 480);
  // An unknown subject falls back to the park.
  const draw = subjects[subject] ?? subjects['park'];
  return `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient></defs><rect width="680" height="480" fill="url(#sky)"/><circle cx="${sun}" cy="${80 + (seed % 40)}" r="34" fill="#fffbe6"/>${draw?.()}`;
}

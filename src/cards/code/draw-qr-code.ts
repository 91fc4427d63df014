import type { jsPDF } from 'jspdf';
import { create } from 'qrcode';
import type { Box } from './draw-bars';

/** The light edge without which scanners do not find a code. */
const edge = 4;

/** The dark bars of a QR code, each one row high. All is measured in the code's squares, its light edge included. */
export const qrBars = (value: string) => {
  const { data, size } = create(value, { errorCorrectionLevel: 'H' }).modules;
  const rows = Array.from({ length: size }, (_, row) => data.subarray(row * size, (row + 1) * size).join(''));
  const bars = rows.flatMap((row, index) =>
    [...row.matchAll(/1+/g)].map((bar) => ({
      left: edge + bar.index,
      top: edge + index,
      length: bar[0].length,
    })),
  );
  return { side: size + 2 * edge, bars };
};

/** Fills the box with a QR code, as one shape that stays sharp at any size. */
export const drawQrCode = (pdf: jsPDF, value: string, { left, top, width, height }: Box): void => {
  const { side, bars } = qrBars(value);
  const [x, y] = [width / side, height / side];
  pdf.setFillColor(255, 255, 255).rect(left, top, width, height, 'F');
  pdf.setFillColor(0, 0, 0);
  for (const bar of bars) pdf.rect(left + bar.left * x, top + bar.top * y, bar.length * x, y, null);
  pdf.fill();
};

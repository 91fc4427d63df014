import JsBarcode from 'jsbarcode';
import type { jsPDF } from 'jspdf';

export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Fills the box with the CODE39 bars of a card number, as lines that stay sharp at any size. */
export const drawBars = (pdf: jsPDF, value: string, { left, top, width, height }: Box): void => {
  const drawing: { encodings?: { data: string }[] } = {};
  JsBarcode(drawing, value, { format: 'CODE39' });
  const modules = (drawing.encodings ?? []).map(({ data }) => data).join('');
  const moduleWidth = width / modules.length;
  pdf.setFillColor(0, 0, 0);
  for (const { index, 0: bar } of modules.matchAll(/1+/g))
    pdf.rect(left + index * moduleWidth, top, bar.length * moduleWidth, height, 'F');
};

import type { jsPDF, jsPDFOptions } from 'jspdf';

export const pdfFont = 'Montserrat Medium 500';
const fontFile = `${pdfFont}-normal.ttf`;

/** The PDF writer takes the bytes of a file as a text with one character for each. */
const readFont = async (): Promise<string> => {
  const answer = await fetch('assets/fonts/montserrat-medium.ttf');
  if (!answer.ok) throw new Error(`The font of the PDF did not load: ${answer.status}`);
  const bytes = new Uint8Array(await answer.arrayBuffer());
  return bytes.reduce((text, byte) => text + String.fromCharCode(byte), '');
};

/**
 * Begins a document in the program's own typeface: the writer's built-in ones lack letters that names need.
 * The writer and the font load when the first document is made.
 */
export const createPdf = async (options?: jsPDFOptions): Promise<jsPDF> => {
  const [{ jsPDF }, font] = await Promise.all([import('jspdf'), readFont()]);
  const pdf = new jsPDF(options);
  pdf.addFileToVFS(fontFile, font);
  pdf.addFont(fontFile, pdfFont, 'normal');
  pdf.setFont(pdfFont);
  return pdf;
};

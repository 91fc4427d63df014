import { jsPDF } from 'jspdf';

export function collectionsPdf(title: string, lines: string[]): Buffer {
  const pdf = new jsPDF();
  pdf.setFontSize(18).text(title, 20, 20);
  pdf.setFontSize(10);
  const perPage = 40;
  lines.forEach((line, index) => {
    if (index > 0 && index % perPage === 0) pdf.addPage();
    pdf.text(line, 20, 32 + (index % perPage) * 6);
  });
  return Buffer.from(pdf.output('arraybuffer'));
}

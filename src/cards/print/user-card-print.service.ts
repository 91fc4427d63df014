/*
 * Turns a card into a PDF of card size and returns it both as a blob URL and as a data URI. The
 * organisation's configuration decides between a QR code and a bar code, and that choice selects
 * the layout, the text sizes and the alignment. The front is drawn first, piece by piece, and the
 * back is added only when there are current subscriptions. Font size, colours, dash pattern and
 * line width are state of the one jsPDF document that the methods share, so the order of the
 * drawing steps matters.
 */
import { inject, Injectable } from '@angular/core';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { selectOrganisation } from '@core/store/global/global.selectors';
import {
  CardCodeType,
  type CardPrintLayout,
  CardPrintConfigExpirationStringType,
  CardSubType,
  SubscriptionType,
} from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { createPdf } from '@shared/pdf/create-pdf';
import type { Pdf } from '@shared/pdf/pdf-delivery';
import type { jsPDF } from 'jspdf';
import { firstValueFrom } from 'rxjs';
import { injectTextOf } from '../card-config';
import { formatCardDate } from '../card-date';
import { qrCodeValue, type ShownCard } from '../card-rules';
import { drawBars } from '../code/draw-bars';
import { drawQrCode } from '../code/draw-qr-code';
import { drawPicture } from './draw-picture';
import { addressLines, getSubscriptionsOrderedList, nameSize } from './print-rules';

/** A wallet card, in millimetres. */
const [cardWidth, cardHeight] = [85.852, 54.102];
/** The layouts' grid lies over the card in 145 by 96 units. */
const x = (units: number) => (units * cardWidth) / 145;
/**
 * The factor is the card's height over the grid's: 96 units times 0.5635625 give 54.102 mm. Keep
 * it in step with cardHeight.
 */
const y = (units: number) => units * 0.5635625;

const numeric: Intl.DateTimeFormatOptions = {};

/** Writes a card to be printed and cut out, with the current subscriptions on its back. */
@Injectable({ providedIn: 'root' })
export class UserCardPrintService {
  private readonly cards = inject(UserCardsService);
  private readonly translate = inject(TranslateService);
  private readonly textOf = injectTextOf();
  private readonly organisation = inject(Store).selectSignal(selectOrganisation);

  /**
   * Rejects when the card's type has no code configured, or when neither the organisation nor the
   * core configuration has a layout for that kind of code.
   */
  async generatePdf(card: ShownCard): Promise<Pdf> {
    const { configuration, logo, name } = this.organisation();
    const config = configuration?.support?.cards?.find(({ type }) => type === card.cardType);
    if (!config?.barcode) throw new Error('Cards of this type have no code to print');
    const kind = config.barcode === CardCodeType.QRCODE ? 'qrCode' : 'barCode';
    // The organisation's own layout wins; the default one is fetched only when there is none.
    const layout = configuration?.cardPrint?.[kind] ?? (await this.readDefaultLayout(kind));
    const pdf = await createPdf({
      orientation: 'landscape',
      unit: 'mm',
      format: [cardWidth, cardHeight],
      compress: true,
    });
    pdf.setLanguage(this.translate.currentLang() === 'fr' ? 'fr-CA' : 'en-CA');
    if (layout.outlineCuttingHelp) drawCuttingHelp(pdf);

    // Sets the font size on each call, so callers need not restore it. The place is the middle of
    // the text, not its left edge.
    const write = (text: string, place: { x: number; y: number }, size: number) =>
      pdf.setFontSize(size).text(text, x(place.x), y(place.y), { align: 'center' });
    // Only the position is converted from grid units. The box's width and height go to the picture
    // and to addImage as millimetres. A picture that could not be had leaves its place empty.
    const place = async (address: string | undefined, box: CardPrintLayout['orgLogo']) => {
      if (!box?.display) return;
      const picture = await drawPicture(address, box.width, box.height);
      if (picture) pdf.addImage(picture, 'PNG', x(box.x), y(box.y), box.width, box.height);
    };

    if (layout.cardType.display) write(this.textOf(config.identity?.label), layout.cardType, 12);
    await place(card.photo, layout.photo);
    await place(logo, layout.orgLogo);
    await place('assets/images/nuvik-logo.png', layout.nuvikLogo);
    // A subtype other than resident is printed even where the layout hides this field.
    if (layout.residency.display || card.subType !== CardSubType.RESIDENT) {
      const subType = configuration?.subTypes?.find(({ tag }) => tag === card.subType);
      write(this.textOf(subType?.name).toUpperCase(), layout.residency, kind === 'qrCode' ? 5 : 8);
    }
    this.writeHolder(pdf, card, layout, kind);

    const { scanCode, cardCode, expiration } = layout;
    const { code } = card;
    if (scanCode.display && code) {
      const [left, top] = [x(scanCode.x), y(scanCode.y)];
      if (kind === 'qrCode') {
        // The QR code takes its width and height unconverted, while the bars below convert theirs
        // from grid units. The QR code's value is also built with the organisation's name, whereas
        // the bars carry the bare code.
        const { width, height } = scanCode;
        drawQrCode(pdf, qrCodeValue(code, name), { left, top, width, height });
      } else {
        drawBars(pdf, code, { left, top, width: x(scanCode.width), height: y(scanCode.height) });
      }
    }
    if (cardCode.display && code) write(code, cardCode, 8);
    if (expiration.display && card.expirationDate) {
      const { rectangle } = expiration;
      // White text on a black box. These colours are not set back, so this stays the last step on
      // the front; the back sets its own text and line colours.
      pdf.setFillColor(0, 0, 0).setDrawColor(255, 255, 255);
      pdf.rect(x(rectangle.x), y(rectangle.y), x(rectangle.width), y(rectangle.height), 'FD');
      pdf.setTextColor(255, 255, 255);
      write(this.formatExpiration(card.expirationDate, expiration.stringType), expiration, 6);
    }
    this.writeSubscriptions(pdf, card);
    return { url: pdf.output('bloburl').toString(), output: pdf.output('datauristring') };
  }

  /**
   * With a QR code the name stands centred on one line. With a bar code the first name stands
   * above the last, aligned left, and long names shrink through nameSize.
   */
  private writeHolder(
    pdf: jsPDF,
    { firstName = '', lastName = '', address }: ShownCard,
    { name, address: addressPlace }: CardPrintLayout,
    kind: 'qrCode' | 'barCode',
  ): void {
    const isQrCode = kind === 'qrCode';
    if (name.display) {
      pdf.setFontSize(isQrCode ? (name.fontSize ?? 8) : nameSize(firstName, lastName, name.fontSize));
      pdf.text(firstName + (isQrCode ? ' ' : '\n') + lastName, x(name.x), y(name.y), {
        align: isQrCode ? 'center' : 'left',
        maxWidth: name.maxWidth,
      });
    }
    if (!addressPlace.display) return;
    const { street, town, postCode } = addressLines(address);
    // The step between lines is in grid units: 6 units come to about 3.4 mm and 5 units to about
    // 2.8 mm. The bar code layout keeps three fixed rows, so an absent town leaves a blank row,
    // while the QR code layout joins town and postal code on one.
    const [lines, size, step] = isQrCode
      ? [[street, [town, postCode].filter(Boolean).join(', ')], 6, 5]
      : [[street, town, postCode], 8, 6];
    pdf.setFontSize(size);
    lines.forEach((line, index) =>
      pdf.text(line, x(addressPlace.x), y(addressPlace.y + index * step), {
        align: isQrCode ? 'center' : 'left',
      }),
    );
  }

  /**
   * Without current subscriptions no second page is added, and the PDF has only a front.
   */
  private writeSubscriptions(pdf: jsPDF, { subscriptions }: ShownCard): void {
    const entries = getSubscriptionsOrderedList(subscriptions);
    if (!entries.length) return;
    pdf.addPage().setFontSize(8).setDrawColor('#8792A5');
    // The baseline of the entry's first line, in millimetres and not in grid units. It grows by 7
    // after an entry with a one-line title and by 11.5 after one with two lines.
    let top = 8;
    entries.forEach(({ name, subscriptionType, endDate, code = '' }, index) => {
      const type = subscriptionType === SubscriptionType.FAMILY ? 'family' : 'individual';
      const title = `${name} | ${this.translate.instant(`user-cards.subscription.type.${type}`)}`;
      // The split measures with the current font size, which must be 8 here. A title that needs
      // more than two lines of 45 mm loses the rest.
      const lines: string[] = pdf.splitTextToSize(title, 45).slice(0, 2);
      const extra = lines.length > 1 ? 2.5 * lines.length : 0;
      pdf.setTextColor('#363E41').text(lines, 6, top);
      const end = formatCardDate(endDate, this.translate.currentLang(), {
        year: 'numeric',
        month: 'short',
        day: 'numeric',
      });
      pdf.setTextColor('#8792A5').text(`Exp. ${end}`, 78.5, top + extra + 1.5, { align: 'right' });
      // With one title line at 8 the code stands at 11, the rule at 12, and the next entry starts
      // at 15. With two lines extra is 5, so these become 15.5, 16.5 and 19.5.
      const codeTop = extra ? top + extra + 2.5 : top + 3;
      // The size goes back to 8 for the end date and for measuring the next title.
      pdf.setFontSize(6).setTextColor('#363E41').text(code, 6, codeTop, { maxWidth: 45 }).setFontSize(8);
      // Rules stand between entries, so the last one has none.
      if (index < entries.length - 1) pdf.line(4, codeTop + 1, 82, codeTop + 1);
      top = codeTop + 4;
    });
  }

  private async readDefaultLayout(kind: 'qrCode' | 'barCode'): Promise<CardPrintLayout> {
    // Takes the first value that the configuration emits and does not follow later changes.
    const { defaultCardPrint } = await firstValueFrom(this.cards.getAllCoreConfig());
    const layout = defaultCardPrint?.[kind];
    if (!layout) throw new Error('No layout tells how to print this card');
    return layout;
  }

  private formatExpiration(date: string, type?: CardPrintConfigExpirationStringType): string {
    // Only the short type leaves out the options; any other type, or none, passes the numeric
    // ones.
    const isShort = type === CardPrintConfigExpirationStringType.SHORT;
    return `Exp: ${formatCardDate(date, this.translate.currentLang(), isShort ? undefined : numeric)}`;
  }
}

const drawCuttingHelp = (pdf: jsPDF) => {
  // The width is kept so that it can be set back below. Otherwise the outline of the expiration
  // box, drawn later on the same page, would come out dashed and thick. The rectangle follows the
  // page's edge, so half of its 1 mm stroke falls outside and 0.5 mm shows.
  const usualWidth = pdf.getLineWidth();
  pdf.setLineDashPattern([3, 3], 0).setLineWidth(1);
  pdf.rect(0, 0, cardWidth, cardHeight);
  pdf.setLineDashPattern([], 0).setLineWidth(usualWidth);
};

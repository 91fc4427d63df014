/**
 * Names the kinds of code on a card and the two forms of its expiration text.
 */
export enum CardCodeType {
  BARCODE = 'barcode',
  QRCODE = 'qrcode',
}

export enum CardPrintConfigExpirationStringType {
  NUMERIC = 'numeric',
  SHORT = 'short',
}

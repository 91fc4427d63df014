/** Organisations write their colours as hexadecimal text, with or without the leading "#". */
export const toCssColour = (colour: string): string => (colour.startsWith('#') ? colour : `#${colour}`);

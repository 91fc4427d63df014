/** Letters that Unicode does not take apart into a base letter and a mark. */
const foldings: Record<string, string> = {
  œ: 'oe',
  æ: 'ae',
  ø: 'o',
  ł: 'l',
  đ: 'd',
  ð: 'd',
  þ: 'th',
  ß: 'ss',
  ħ: 'h',
  ı: 'i',
  ŧ: 't',
};

const plain = (text: string): string =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[œæøłđðþßħıŧ]/g, (letter) => foldings[letter]);

/** Whether a name holds the typed text, whatever the case and the accents of either. */
export const matches = (name: string, typed: string): boolean => plain(name).includes(plain(typed));

/** Dollars and cents, with a point or a comma; nothing for other texts. */
export const readAmount = (text: string): number | undefined => {
  const [, dollars, cents = ''] = /^(\d+)(?:[.,](\d{1,2}))?$/.exec(text.trim()) ?? [];
  return dollars === undefined ? undefined : Number(`${dollars}.${cents || 0}`);
};

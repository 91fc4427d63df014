/** Turns Base64 text, without the prefix of a data URL, into bytes. */
export const decodeBase64 = (base64: string, type: string): Blob =>
  new Blob([Uint8Array.from(atob(base64), (character) => character.charCodeAt(0))], { type });

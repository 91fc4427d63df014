/*
 * Works out from an address or a declared type how a file of a request is shown and saved.
 * Addresses are sorted by extension, while attachments go by their own icon and type. For saving,
 * the name is taken from the address first and the MIME type then from that name.
 */
import type { CitizenRequestAttachment } from '@models';
import { parseAddress } from '@core/services/web-address';
import type { FileKind } from '../request-files';

/**
 * The extension must stand at the end or right before a question mark, so "a.PDF?x=1" matches
 * "pdf". Without the global flag, test() keeps no position between calls, so the patterns can be
 * shared.
 */
const endsWith = (extensions: string) => new RegExp(`\\.(${extensions})(\\?|$)`, 'i');

const picture = endsWith('jpg|jpeg|png|gif|bmp|webp|svg|tiff|heic|avif|ico');
/**
 * The optional "x" lets one entry cover both the old and the new extension, as in "doc" and
 * "docx".
 */
const documentKinds: [FileKind, RegExp][] = [
  ['pdf', endsWith('pdf')],
  ['word', endsWith('docx?')],
  ['excel', endsWith('xlsx?')],
];

export const isPicture = (url: string): boolean => picture.test(url);

/** What kind of document an address leads to, if to any. */
export const documentKindOf = (url: string): FileKind | undefined =>
  documentKinds.find(([, pattern]) => pattern.test(url))?.[0];

/** Names of the platform's own icon set, as the class that draws the same thing here. */
const namedIcons: Record<string, string | undefined> = {
  picture_as_pdf: 'icon-pdf',
  description: 'icon-doc',
  image: 'icon-image',
};

export const getAttachmentIcon = ({ icon, type = '' }: CitizenRequestAttachment): string => {
  // A given icon outranks the type. "description" becomes "icon-doc", a name that already starts
  // with "icon-" is used as it is, and any other becomes "icon-files".
  if (icon) return namedIcons[icon] ?? (icon.startsWith('icon-') ? icon : 'icon-files');
  if (type.includes('pdf')) return 'icon-pdf';
  if (/word|doc/.test(type)) return 'icon-doc';
  return /image|jpg|png/.test(type) ? 'icon-image' : 'icon-files';
};

/**
 * Ignores the icon, so an attachment can have the class of one kind and the icon of another. A
 * missing type gives no class.
 */
export const getAttachmentClass = ({ type = '' }: CitizenRequestAttachment): string => {
  if (type.includes('pdf')) return 'pdf-file';
  return /word|doc/.test(type) ? 'doc-file' : '';
};

/**
 * The "||" covers both an address that cannot be parsed and a path ending in a slash, whose last
 * part is empty.
 */
export const getFilenameFromUrl = (url: string): string =>
  parseAddress(url)?.pathname.split('/').at(-1) || 'download';

const mimeTypes: Record<string, string | undefined> = {
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
};

/**
 * A name without a dot is taken whole as its extension: "download" is not in the table and falls
 * back to the general type.
 */
export const getFileMimeType = (name: string): string =>
  mimeTypes[name.split('.').at(-1)?.toLowerCase() ?? ''] ?? 'application/octet-stream';

/*
 * Checks how addresses and attachment types turn into kinds, icons, style classes, file names and
 * MIME types.
 */
import * as documents from './request-documents';

// A query after the extension is accepted and case is ignored, but a fragment is not:
// "photo.jpeg#top" counts as no picture.
it.each([
  ['https://files.example/a.JPG?x=1', true, undefined],
  ['https://files.example/report.pdf', false, 'pdf'],
  ['https://files.example/Sheet.XLSX?token=1', false, 'excel'],
  ['https://files.example/notes.txt', false, undefined],
  ['https://files.example/photo.jpeg#top', false, undefined],
])('%s is a picture: %s; a document: %s', (url, isPicture, kind) => {
  expect(documents.isPicture(url)).toBe(isPicture);
  expect(documents.documentKindOf(url)).toBe(kind);
});

// In the last case the given icon decides the picture, while the style class still goes by the
// type.
it.each([
  [{ type: 'application/msword' }, 'icon-doc', 'doc-file'],
  [{ type: 'image/png' }, 'icon-image', ''],
  [{ type: 'application/pdf' }, 'icon-pdf', 'pdf-file'],
  [{}, 'icon-files', ''],
  [{ type: 'application/pdf', icon: 'description' }, 'icon-doc', 'pdf-file'],
])('the attachment %o shows as %s', (attachment, icon, style) => {
  const whole = { url: '', ...attachment };
  expect([documents.getAttachmentIcon(whole), documents.getAttachmentClass(whole)]).toEqual([icon, style]);
});

// A trailing slash and an unreadable address both give "download", which has no known extension
// and so gets the general type. Escapes such as "%20" stay in the name.
it.each([
  ['https://files.example/folder/', 'download', 'application/octet-stream'],
  ['https://files.example/Plan%20A.PDF?x=1', 'Plan%20A.PDF', 'application/pdf'],
  ['no address', 'download', 'application/octet-stream'],
])('%s is kept as %s of type %s', (url, name, type) => {
  expect(documents.getFilenameFromUrl(url)).toBe(name);
  expect(documents.getFileMimeType(name)).toBe(type);
});

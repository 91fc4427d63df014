/*
 * Fixes the rules for a request's files and description: kinds, accepted types, limits and the
 * wording of sizes.
 */
import * as files from './request-files';

const megabyte = 1024 * 1024;

/**
 * An own property hides the prototype's `size`, so a 20 MB file needs no memory.
 */
const fileOf = (name: string, type = '', size = 1): File => {
  const file = new File([], name, { type });
  Object.defineProperty(file, 'size', { value: size });
  return file;
};

// Kind and acceptance are judged apart: a CSV counts as excel, yet is not accepted. `IMG_1` has no
// extension and passes by its type.
it.each([
  ['scan.PDF', '', 'pdf', true],
  ['IMG_1', 'image/heic', 'image', true],
  ['budget.xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', 'excel', true],
  ['letter.docx', '', 'word', true],
  ['table.csv', 'text/csv', 'excel', false],
  ['notes.txt', 'text/plain', 'other', false],
])('%s of type "%s" is %s, accepted: %s', (name, type, kind, isAccepted) => {
  expect(files.determineFileType({ name, type })).toBe(kind);
  expect(files.isFileTypeAccepted({ name, type })).toBe(isAccepted);
});

it('takes ten files of up to 20 MB each and leaves out the rest', () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const chosen = [
    fileOf('too-large.pdf', '', 20 * megabyte + 1),
    fileOf('largest.pdf', '', 20 * megabyte),
    fileOf('movie.mp4', 'video/mp4'),
    ...Array.from({ length: 12 }, (_, index) => fileOf(`${index}.png`, 'image/png')),
  ];
  // Thirteen of the fifteen fit; the cut at ten leaves the PDF and images 0 to 8.
  const added = files.addFiles([], chosen);
  expect(added.map(({ name }) => name)).toEqual([
    'largest.pdf',
    ...Array.from({ length: 9 }, (_, i) => `${i}.png`),
  ]);
  expect(files.addFiles(added, chosen)).toEqual(added);
});

// Refused files count towards the total too: 3, 18, 21, 21.1, so even the last 0.1 stays out.
it.each([
  [
    [8, 8, 8],
    [true, true, false],
  ],
  [
    [15, 3, 3],
    [true, true, false],
  ],
  [
    [3, 15, 3, 0.1],
    [true, true, false, false],
  ],
  [
    [10, 10],
    [true, true],
  ],
])('of %j MB together, %j fit', (sizes, expected) => {
  expect(files.fitTogether(sizes.map((size) => ({ size: size * megabyte })))).toEqual(expected);
});

// One byte below a megabyte still has exponent 1, and 1023.999 is rounded to 1024 KB.
it.each([
  [0, '0 KB'],
  [500, '500 Bytes'],
  [1536, '1.5 KB'],
  [megabyte - 1, '1024 KB'],
  [20 * megabyte, '20 MB'],
])('%i bytes read "%s"', (bytes, expected) => {
  expect(files.formatFileSize(bytes)).toBe(expected);
});

it.each([
  [' \n\t', false],
  ['one  two\nthree', true],
  ['word '.repeat(300), true],
  ['word '.repeat(301), false],
])('judges a description by its words', (text, expected) => {
  expect(files.isDescriptionValid(text)).toBe(expected);
});

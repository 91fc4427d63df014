import { countWords } from '@shared/forms/textarea/form-textarea.component';

export const acceptedFileTypes = 'image/*,.pdf,.doc,.docx,.xls,.xlsx';
export const maxFiles = 10;
export const maxFileSizeMB = 20;
export const maxWordCount = 300;

export type FileKind = 'image' | 'pdf' | 'word' | 'excel' | 'other';

const megabyte = 1024 * 1024;

/** The first kind that fits: the type of a modern spreadsheet speaks of a document too. */
const kinds: { kind: FileKind; name?: RegExp; type: RegExp }[] = [
  { kind: 'image', type: /^image\// },
  { kind: 'excel', name: /\.(xls|xlsx|csv|xlsm)$/, type: /spreadsheet|excel|sheet/ },
  { kind: 'pdf', name: /\.pdf$/, type: /pdf/ },
  { kind: 'word', name: /\.docx?$/, type: /word|document/ },
];

export const determineFileType = ({ name, type }: Pick<File, 'name' | 'type'>): FileKind =>
  kinds.find((entry) => entry.name?.test(name.toLowerCase()) || entry.type.test(type.toLowerCase()))?.kind ??
  'other';

/** Drawings of the kinds of document. */
export const documentPictures: Partial<Record<FileKind, { source: string; name: string }>> = {
  pdf: { source: 'assets/images/pdf-file.svg', name: 'PDF File' },
  word: { source: 'assets/images/word-file.svg', name: 'Word File' },
  excel: { source: 'assets/images/sheets-file.svg', name: 'Excel File' },
};

export const isFileTypeAccepted = ({ name, type }: Pick<File, 'name' | 'type'>): boolean => {
  const extension = `.${name.toLowerCase().split('.').at(-1)}`;
  return acceptedFileTypes
    .split(',')
    .some((entry) => (entry.endsWith('/*') ? type.startsWith(entry.slice(0, -1)) : entry === extension));
};

/** Takes the chosen files as far as there is room; others are left out with a word in the log. */
export const addFiles = (files: readonly File[], chosen: readonly File[]): File[] => {
  const fitting = chosen.filter((file) => {
    if (file.size > maxFileSizeMB * megabyte)
      console.warn(`${file.name} exceeds the size limit of ${maxFileSizeMB} MB.`);
    else if (!isFileTypeAccepted(file)) console.warn(`The type of ${file.name} is not accepted.`);
    else return true;
    return false;
  });
  return [...files, ...fitting.slice(0, Math.max(maxFiles - files.length, 0))];
};

/** Which files still fit into the total, in their order: past the limit none does, however small. */
export const fitTogether = (files: readonly Pick<File, 'size'>[]): boolean[] => {
  let total = 0;
  return files.map(({ size }) => (total += size) <= maxFileSizeMB * megabyte);
};

export const formatFileSize = (bytes: number): string => {
  if (!bytes) return '0 KB';
  const exponent = Math.floor(Math.log(bytes) / Math.log(1024));
  return `${Number((bytes / 1024 ** exponent).toFixed(1))} ${['Bytes', 'KB', 'MB', 'GB', 'TB'][exponent]}`;
};

export const isDescriptionValid = (text: string): boolean => {
  const words = countWords(text);
  return words > 0 && words <= maxWordCount;
};

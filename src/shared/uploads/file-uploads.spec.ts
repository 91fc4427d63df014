/*
 * Tests `FileUploads` with messages, session and upload replaced, so that each test decides when
 * and how an upload ends. `setUp` builds the service and a form control; `add` allows three files,
 * `answer` completes the upload of one name, and `answers` lets a test fail one. No translations
 * are loaded, so messages appear as their keys.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';
import { FileUploads } from './file-uploads';

/**
 * The content stays at three bytes; only the reported size is overridden, which spares the tests
 * files of 20 MB.
 */
const file = (name: string, type = 'image/png', size = 3) => {
  const made = new File(['abc'], name, { type });
  return Object.defineProperty(made, 'size', { value: size });
};

const setUp = (listed: string[] = []) => {
  const warning = vi.fn();
  const error = vi.fn();
  const isCitizenHere = vi.fn(() => true);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      FileUploads,
      { provide: MessageService, useValue: { warning, error } },
      { provide: Sessions, useValue: { hold: () => ({ isCitizenHere }) } },
    ],
  });
  // Keyed by file name, so the files of one test need different names.
  const answers = new Map<string, Subject<string[]>>();
  const upload = vi.fn(({ name }: File) => {
    const answer = new Subject<string[]>();
    answers.set(name, answer);
    return answer;
  });
  const answer = (name: string) => {
    answers.get(name)?.next([`/${name}`]);
    answers.get(name)?.complete();
  };
  const list = new FormControl(listed, { nonNullable: true });
  const uploads = TestBed.inject(FileUploads);
  const add = (...files: File[]) => uploads.add(files, list, { maximum: 3, upload });
  return { uploads, list, add, answer, answers, upload, warning, error, isCitizenHere };
};

it('lists files as their uploads answer, and counts those under way', () => {
  const { uploads, list, add, answer } = setUp(['/old']);
  // One listed and two new files make exactly three, and 20,000,000 bytes is the largest size that
  // passes.
  expect(add(file('a.png'), file('b.pdf', 'application/pdf', 20_000_000))).toBe(true);
  expect(uploads.running()).toBe(2);
  // Running uploads count as well: one listed, two running and one new make four.
  expect(add(file('c.png'))).toBe(false);
  answer('b.pdf');
  // Changes the list while 'a.png' is still under way: its address must join what is listed by
  // then, not bring '/old' back.
  list.setValue(['/b.pdf']);
  answer('a.png');
  expect(list.value).toEqual(['/b.pdf', '/a.png']);
  expect(list.touched).toBe(true);
  expect(uploads.running()).toBe(0);
});

it('takes nothing of a batch that would be too many, and leaves out what may not pass', () => {
  const { add, upload, warning } = setUp(['/old']);
  // The batch is counted before types are checked: one and three make four, although the bitmap
  // would have been left out.
  expect(add(file('a.png'), file('b.bmp', 'image/bmp'), file('c.png'))).toBe(false);
  expect(upload).not.toHaveBeenCalled();
  // Now the count fits, and each file fails by itself, the second by a single byte.
  add(file('b.bmp', 'image/bmp'), file('big.png', 'image/png', 20_000_001));
  expect(upload).not.toHaveBeenCalled();
  expect(warning.mock.calls).toEqual([
    ['common.uploadModal.fileWrongTypeError'],
    ['common.uploadModal.fileMaxSizeError'],
  ]);
});

it('reports a failed upload, but none to the next citizen or after its dialog has closed', () => {
  const { uploads, list, add, answers, error, isCitizenHere } = setUp();
  add(file('a.png'), file('b.png'), file('c.png'));
  answers.get('a.png')?.error(new Error('offline'));
  expect(error).toHaveBeenCalledExactlyOnceWith('common.uploadModal.uploadError');
  // Holds for the next failure only, that of 'c.png'.
  isCitizenHere.mockReturnValueOnce(false);
  answers.get('c.png')?.error(new Error('offline'));
  expect(uploads.running()).toBe(1);
  // Nobody waits through `whenFinished`, so this ends the upload of 'b.png' and its later failure
  // reaches no one.
  uploads.ngOnDestroy();
  answers.get('b.png')?.error(new Error('offline'));
  expect(error).toHaveBeenCalledTimes(1);
  expect(list.value).toEqual([]);
});

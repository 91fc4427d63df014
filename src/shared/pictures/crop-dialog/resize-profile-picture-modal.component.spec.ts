/*
 * Checks the crop dialog without a real cropper. A stub with the same selector takes the library
 * component's place, so each test decides what the cropper reports and when. The open helper
 * builds the dialog around one picture and returns handles to the stub, the confirm button and the
 * close mock. The tests then follow the path from an emitted data URI to the file with which the
 * dialog closes.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { By } from '@angular/platform-browser';
import { provideTranslateService } from '@ngx-translate/core';
import { type ImageCroppedEvent, ImageCropperComponent } from 'ngx-image-cropper';
import { ResizeProfilePictureModalComponent } from './resize-profile-picture-modal.component';

// eslint-disable-next-line @angular-eslint/component-selector
@Component({ selector: 'image-cropper', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class CropperStub {
  /**
   * Of these inputs the tests read only format, which shows what the dialog asks the cropper to
   * write.
   */
  readonly imageFile = input<File>();
  readonly format = input<string>();
  readonly output = input<string>();
  readonly maintainAspectRatio = input<boolean>();
  readonly aspectRatio = input<number>();
  readonly resizeToWidth = input<number>();
  readonly resizeToHeight = input<number>();
  readonly onlyScaleDown = input<boolean>();
  readonly cropperFrameAriaLabel = input<string>();
  readonly imageLoaded = output();
  readonly imageCropped = output<Partial<ImageCroppedEvent>>();
  readonly loadImageFailed = output();
}

/**
 * Resolves once the dialog has settled, before any crop exists. The override must come before
 * createComponent, since TestBed takes no overrides after it has made a component.
 */
const open = async (image: Blob) => {
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: MatDialogRef, useValue: { close } },
      { provide: MAT_DIALOG_DATA, useValue: { image } },
    ],
  }).overrideComponent(ResizeProfilePictureModalComponent, {
    remove: { imports: [ImageCropperComponent] },
    add: { imports: [CropperStub] },
  });
  const fixture = TestBed.createComponent(ResizeProfilePictureModalComponent);
  await fixture.whenStable();
  const cropper: CropperStub = fixture.debugElement.query(By.directive(CropperStub)).componentInstance;
  // Plays the cropper's answer: btoa makes the same kind of data URI that the dialog takes apart,
  // so the file's size equals the length of the plain content.
  const crop = async (type: string, content: string) => {
    cropper.imageCropped.emit({ base64: `data:${type};base64,${btoa(content)}` });
    await fixture.whenStable();
  };
  const confirm: HTMLButtonElement = fixture.nativeElement.querySelector('.nuvik-button--blue');
  return { fixture, cropper, crop, confirm, close };
};

// Covers the naming rule: a matching type keeps the name whole, even me.JPG, while another type
// replaces only the last extension, so a.b.gif becomes a.b.png. The webp row asks for webp and
// gets PNG, as from a browser that cannot write it. A bare Blob is named from its type.
it.each([
  {
    image: new File([''], 'me.png', { type: 'image/png' }),
    format: 'png',
    written: 'image/png',
    name: 'me.png',
  },
  {
    image: new File([''], 'me.JPG', { type: 'image/jpeg' }),
    format: 'jpeg',
    written: 'image/jpeg',
    name: 'me.JPG',
  },
  {
    image: new File([''], 'a.b.gif', { type: 'image/gif' }),
    format: 'png',
    written: 'image/png',
    name: 'a.b.png',
  },
  {
    image: new File([''], 'me.webp', { type: 'image/webp' }),
    format: 'webp',
    written: 'image/png',
    name: 'me.png',
  },
  {
    image: new Blob([''], { type: 'image/jpeg' }),
    format: 'jpeg',
    written: 'image/jpeg',
    name: 'picture.jpeg',
  },
])('names the crop $name after what was really written', async ({ image, format, written, name }) => {
  const { cropper, crop, confirm, close } = await open(image);
  expect(cropper.format()).toBe(format);
  await crop(written, 'bytes');
  confirm.click();
  const file: File = close.mock.lastCall?.[0];
  expect([file.name, file.type, file.size]).toEqual([name, written, 'bytes'.length]);
});

it('confirms the newest crop, and none before there is one', async () => {
  const { crop, confirm, close } = await open(new File([''], 'me.png', { type: 'image/png' }));
  // complete() does not check for a crop itself, so this click must be stopped at the button.
  confirm.click();
  expect(close).not.toHaveBeenCalled();
  await crop('image/png', 'first');
  await crop('image/png', 'second');
  confirm.click();
  // The sizes differ, 5 bytes for the first and 6 for the second, which tells the two crops apart.
  expect(close.mock.lastCall?.[0].size).toBe('second'.length);
});

it('tells of a picture that cannot be read', async () => {
  const { fixture, cropper, confirm } = await open(new File(['?'], 'me.png', { type: 'image/png' }));
  cropper.loadImageFailed.emit();
  await fixture.whenStable();
  // No translations are loaded, so the translation key itself appears as the text.
  expect(fixture.nativeElement.querySelector('[role=alert]').textContent).toContain('resizeError');
  expect(confirm.disabled).toBe(true);
});

import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { type ImageCroppedEvent, ImageCropperComponent, type OutputFormat } from 'ngx-image-cropper';
import { DialogTitleComponent } from '../../dialogs/dialog-title/dialog-title.component';
import { decodeBase64 } from '../base64';

export interface ResizeProfilePictureData {
  /** A picture from a phone has no file name. */
  image: File | Blob;
}

/** The cropped picture, or the wish to choose another one. */
export type ResizeProfilePictureResult = File | { retake: true };

const writableFormats: readonly string[] = ['jpeg', 'png', 'webp'] satisfies OutputFormat[];

/** Lets the citizen choose a square part of a picture. */
@Component({
  selector: 'app-resize-profile-picture-modal',
  imports: [DialogTitleComponent, ImageCropperComponent, MatProgressSpinner, TranslatePipe],
  templateUrl: './resize-profile-picture-modal.component.html',
  styleUrl: './resize-profile-picture-modal.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResizeProfilePictureModalComponent {
  private readonly dialogRef = inject<MatDialogRef<unknown, ResizeProfilePictureResult>>(MatDialogRef);
  private readonly image = inject<ResizeProfilePictureData>(MAT_DIALOG_DATA).image;
  private readonly imageType = this.image.type.split('/')[1];

  protected readonly imageFile =
    this.image instanceof File
      ? this.image
      : new File([this.image], `picture.${this.imageType}`, { type: this.image.type });
  protected readonly format = (writableFormats.includes(this.imageType)
    ? this.imageType
    : 'png') as OutputFormat;

  protected readonly croppedImage = signal<File | undefined>(undefined);
  protected readonly loaded = signal(false);
  protected readonly failed = signal(false);

  private readonly cropper = viewChild(ImageCropperComponent);

  constructor() {
    const element: HTMLElement = inject(ElementRef).nativeElement;
    // The cropper names its frame but gives it no role, without which the name is not read out.
    afterRenderEffect(() => {
      if (this.croppedImage()) element.querySelector('.ngx-ic-cropper')?.setAttribute('role', 'group');
    });
    // The cropper measures the picture before the dialog has followed a turn of the phone.
    afterRenderEffect((onCleanup) => {
      const picture = this.loaded() && element.querySelector('.ngx-ic-source-image');
      if (!picture) return;
      const sizes = new ResizeObserver(() => this.cropper()?.onResize());
      sizes.observe(picture);
      onCleanup(() => sizes.disconnect());
    });
  }

  /** Runs within the cropper's own event, so that the newest frame always wins. */
  protected imageCropped({ base64 }: ImageCroppedEvent): void {
    const [, type, bytes] = /^data:([^;]+);base64,(.+)$/.exec(base64 ?? '') ?? [];
    if (!bytes) return;
    this.croppedImage.set(new File([decodeBase64(bytes, type)], this.nameFor(type), { type }));
  }

  protected complete(): void {
    this.dialogRef.close(this.croppedImage());
  }

  protected retake(): void {
    this.dialogRef.close({ retake: true });
  }

  protected closeModal(): void {
    this.dialogRef.close();
  }

  /** Browsers write another format where they cannot write the asked one, such as GIF. */
  private nameFor(type: string): string {
    const { name, type: sourceType } = this.imageFile;
    return type === sourceType ? name : `${name.replace(/\.[^.]*$/, '')}.${type.split('/')[1]}`;
  }
}

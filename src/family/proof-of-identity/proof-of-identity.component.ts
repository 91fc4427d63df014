/*
 * A form control whose value is the list of uploaded document addresses. Files from the view or
 * from the phone's picture dialog take the same way through prepareFilesList, which passes them
 * with the bound control to the shared FileUploads. The tiles are derived from the value, and
 * running uploads from the same shared object. Parents can follow the value through the forms API
 * or through proofOfIdentityChange.
 */
import { Breakpoints } from '@angular/cdk/layout';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormControlBase } from '@shared/forms/form-control';
import { cameraFile } from '@shared/pictures/camera-file';
import { PhonePictures } from '@shared/pictures/phone-pictures';
import { DropZoneComponent } from '@shared/uploads/drop-zone.component';
import { FileTilesComponent } from '@shared/uploads/file-tiles.component';
import { FileUploads } from '@shared/uploads/file-uploads';

/**
 * Documents that prove who a person is; its value lists their addresses. The dialog around it provides
 * `FileUploads` and waits until no upload is running.
 */
@Component({
  selector: 'app-proof-of-identity',
  imports: [DropZoneComponent, FileTilesComponent, FormErrorComponent, NgTemplateOutlet, TranslatePipe],
  templateUrl: './proof-of-identity.component.html',
  styleUrl: './proof-of-identity.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProofOfIdentityComponent extends FormControlBase<string[]> {
  readonly minimumProofOfIdentity = input(0);
  readonly maximumFileAttachments = input.required<number>();
  readonly proofOfIdentityChange = output<string[]>();

  private readonly uploads = inject(FileUploads);
  private readonly cards = inject(UserCardsService);
  private readonly phonePictures = inject(PhonePictures);
  private readonly translate = inject(TranslateService);

  protected readonly isSmallScreen = injectMediaQuery(Breakpoints.XSmall);
  protected readonly isPhoneApp = Capacitor.isNativePlatform();
  protected readonly loading = computed(() => this.uploads.running() > 0);
  protected readonly files = computed(() => this.uploads.filesOf(this.value() ?? []));

  override writeValue(value: string[] | null): void {
    // Angular writes null when a control is reset without a value; both the base class and the
    // listeners get an empty list instead.
    super.writeValue(value ?? []);
    this.proofOfIdentityChange.emit(value ?? []);
  }

  protected prepareFilesList(files: File[]): void {
    const list = this.binding?.control;
    // Without a bound control there is no list to add to, and the files are ignored.
    if (!list) return;
    this.uploads.add(files, list, {
      maximum: this.maximumFileAttachments(),
      // Given as a function, so FileUploads decides when each file is sent.
      upload: (file) => this.cards.postDocuments(file),
    });
  }

  protected openDialog(): void {
    const icons = { camera: 'icon-photo', gallery: 'icon-files' };
    const ariaLabel = this.translate.instant('user-cards.poi.upload-btn');
    // The picture still belongs to the form when the step has been left meanwhile.
    this.phonePictures
      .ask(icons, { ariaLabel, panelClass: 'nuvik-bottom-sheet' })
      .subscribe((picture) => this.prepareFilesList([cameraFile(picture, 'nuvikUpload')]));
  }

  protected removeFile(position: number): void {
    // Removes by position and not by address, so one of two equal entries can go: position 0 of a,
    // b, a leaves b, a. The filter builds a new array, without which the signal would see no
    // change.
    const rest = (this.value() ?? []).filter((_, index) => index !== position);
    this.choose(rest);
    // Emitted by hand, as Angular does not call writeValue for a change that a control reports
    // itself.
    this.proofOfIdentityChange.emit(rest);
  }
}

/*
 * Lets a person replace a picture in a form: choose, crop, upload, then take the returned address
 * as the control's value. Phones choose through a bottom sheet and browsers through the upload
 * dialog, and both paths meet in the crop dialog, which may send the person back to the start.
 * Signals for running uploads, the awaited address and the broken address together decide whether
 * the spinner, the picture or the default avatar shows. The value changes only after a successful
 * upload, so a failure leaves the old picture in place.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  Injector,
  input,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Capacitor } from '@capacitor/core';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { UserService } from '@core/services/user/user.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { filter, finalize, map, type Observable, switchMap } from 'rxjs';
import { FormControlBase } from '../../forms/form-control';
import type {
  ResizeProfilePictureData,
  ResizeProfilePictureModalComponent,
  ResizeProfilePictureResult,
} from '../crop-dialog/resize-profile-picture-modal.component';
import { defaultAvatar } from '../default-avatar';
import { PhonePictures } from '../phone-pictures';
import type { UploadModalComponent, UploadModalOptions } from '../upload-dialog/upload-modal.component';

/** A person's picture; its value is the address under which the platform keeps it. */
@Component({
  selector: 'app-form-profile-picture',
  imports: [MatProgressSpinner, TranslatePipe],
  templateUrl: './form-profile-picture.component.html',
  styleUrl: './form-profile-picture.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormProfilePictureComponent extends FormControlBase<string | null> {
  readonly label = input('');
  /** The family member whose picture this is; empty for the signed-in user's own. */
  readonly familyUserId = input('');

  /**
   * A count rather than a flag, because uploads may overlap: with two running, the end of the
   * first leaves 1 and uploading stays true.
   */
  private readonly uploads = signal(0);
  /** A form that goes on meanwhile would go on with the old picture. */
  readonly uploading = computed(() => this.uploads() > 0);
  /**
   * The uploaded address whose image has yet to load; undefined when none is awaited.
   */
  private readonly awaitedAddress = signal<string | undefined>(undefined);
  private readonly brokenAddress = signal<string | undefined>(undefined);

  /**
   * The wait counts only while the awaited address is still the value. If the form writes another
   * address meanwhile, the spinner does not hang on a load event that will not come.
   */
  protected readonly loading = computed(() => {
    const awaited = this.awaitedAddress();
    return this.uploading() || (!!awaited && awaited === this.value());
  });
  /**
   * Only the very address that failed is replaced by the avatar; a different value is tried
   * afresh.
   */
  protected readonly picture = computed(() => {
    const address = this.value();
    return address && address !== this.brokenAddress() ? address : defaultAvatar;
  });

  private readonly injector = inject(Injector);
  private readonly destroyed = inject(DestroyRef);
  private readonly translate = inject(TranslateService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly users = inject(UserService);
  private readonly phonePictures = inject(PhonePictures);

  /** A form that has no value to give keeps the picture. */
  override writeValue(value: string | null | undefined): void {
    // Null still passes and clears the picture; only undefined is ignored.
    if (value !== undefined) super.writeValue(value);
  }

  protected openDialog(): void {
    const chosen = Capacitor.isNativePlatform() ? this.openMobileBottomSheet() : this.openWebDialog();
    // A retake starts the whole choice again. The other result is a File, which has no retake
    // property, so the check tells the two apart.
    chosen.pipe(switchMap((image) => this.openResizerModal(image))).subscribe((result) => {
      if ('retake' in result) this.openDialog();
      else this.upload(result);
    });
  }

  protected imageLoaded(): void {
    this.awaitedAddress.set(undefined);
  }

  protected imageFailed(): void {
    // The wait must end here as well, since a broken image fires no load event and the spinner
    // would stay.
    this.brokenAddress.set(this.value() ?? undefined);
    this.awaitedAddress.set(undefined);
  }

  /**
   * Closing without files gives undefined, and a refused file gives an empty list; both are
   * filtered out, so the flow ends quietly. The stream stops with the component, but a crop dialog
   * that is already open can still lead to an upload.
   */
  private openWebDialog(): Observable<File> {
    return openLazyDialog<UploadModalComponent, File[], UploadModalOptions>(
      this.injector,
      () => import('../upload-dialog/upload-modal.component').then((m) => m.UploadModalComponent),
      {
        autoFocus: false,
        data: {
          title: this.text('modalTitle'),
          restrictionMessage: this.text('restrictions'),
          allowedFileTypes: ['image/jpeg', 'image/png', 'image/gif'],
          maxFileSize: 20_000_000,
          autoComplete: true,
        },
      },
    ).pipe(
      switchMap((dialog) => dialog.afterClosed()),
      takeUntilDestroyed(this.destroyed),
      map((files) => files?.[0]),
      filter((file) => !!file),
    );
  }

  /**
   * The DestroyRef is passed explicitly because this runs on a click, outside an injection
   * context.
   */
  private openMobileBottomSheet(): Observable<Blob> {
    const icons = { camera: 'icon-camera', gallery: 'icon-phone-upload' };
    return this.phonePictures
      .ask(icons, { ariaLabel: this.label() })
      .pipe(takeUntilDestroyed(this.destroyed));
  }

  private openResizerModal(image: File | Blob): Observable<ResizeProfilePictureResult> {
    return openLazyDialog<
      ResizeProfilePictureModalComponent,
      ResizeProfilePictureResult,
      ResizeProfilePictureData
    >(
      this.injector,
      () =>
        import('../crop-dialog/resize-profile-picture-modal.component').then(
          (m) => m.ResizeProfilePictureModalComponent,
        ),
      { panelClass: 'modal-scrollable', autoFocus: false, data: { image } },
    ).pipe(
      switchMap((dialog) => dialog.afterClosed()),
      filter((result) => !!result),
    );
  }

  private upload(picture: File): void {
    // Read once at the start, so a later change of the input does not affect this upload.
    const memberId = this.familyUserId();
    const answer = memberId
      ? this.users.uploadFamilyProfilePicture(memberId, picture)
      : this.users.uploadProfilePicture(picture);
    // Raised before subscribing, while finalize lowers it on success, failure or unsubscription
    // alike. It stands ahead of the session operator, so it is tied to the request itself.
    this.uploads.update((count) => count + 1);
    const shown = answer.pipe(
      finalize(() => this.uploads.update((count) => count - 1)),
      this.sessions.hold().whileHere(),
    );
    shown.subscribe({
      // An empty address counts as a failure too, although the request succeeded.
      next: (address) => (address ? this.valueChange(address) : this.reportFailure()),
      error: (failure) => this.reportFailure(failure),
    });
  }

  private valueChange(address: string): void {
    // The upload goes on without its page, but then there is no form left to tell.
    if (this.destroyed.destroyed) return;
    // An address that stays the same loads no new image.
    if (address !== this.value()) this.awaitedAddress.set(address);
    this.choose(address);
  }

  private reportFailure(failure?: unknown): void {
    this.messages.failure(failure, 'common.profilePicture.uploadError');
  }

  private text(key: string): string {
    return this.translate.instant(`common.profilePicture.${key}`);
  }
}

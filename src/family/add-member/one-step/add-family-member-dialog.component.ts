import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, type ValidatorFn, Validators } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Capacitor } from '@capacitor/core';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { selectOrganisationConfiguration } from '@core/store/global/global.selectors';
import type { UserProfile } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { toStoredDay } from '@shared/forms/date/birth-date';
import { FormDatepickerComponent } from '@shared/forms/date/form-datepicker.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { cameraFile } from '@shared/pictures/camera-file';
import { PhonePictures } from '@shared/pictures/phone-pictures';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { DropZoneComponent } from '@shared/uploads/drop-zone.component';
import { FileTilesComponent } from '@shared/uploads/file-tiles.component';
import { FileUploads } from '@shared/uploads/file-uploads';
import { catchError, finalize, of } from 'rxjs';
import { arrayLengthValidator, notOwn, oppositeOf } from '../../family-rules';
import { UserFamilyService } from '../../user-family.service';

const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** Asks for a new relative in one step, with no more than the name, the birth date and the proofs. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'add-family-member-dialog',
  imports: [
    DialogTitleComponent,
    DropZoneComponent,
    FileTilesComponent,
    FormDatepickerComponent,
    FormErrorComponent,
    FormInputComponent,
    FormSelectComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    MatProgressSpinner,
    ReactiveFormsModule,
    RichTextComponent,
    TranslatePipe,
  ],
  templateUrl: './add-family-member-dialog.component.html',
  styleUrl: '../member-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [FileUploads],
})
export class AddFamilyMemberDialogComponent {
  private readonly dialog = inject(MatDialogRef);
  private readonly family = inject(UserFamilyService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly phonePictures = inject(PhonePictures);
  private readonly uploads = inject(FileUploads);
  private readonly profile = inject<{ profile: UserProfile }>(MAT_DIALOG_DATA).profile;

  private readonly linkTypes = toSignal(this.family.getFamilyLinks().pipe(catchError(() => of([]))), {
    initialValue: [],
  });
  protected readonly familyLinks = computed(() =>
    this.linkTypes().map((value) => ({
      value: value as string,
      label: this.translate.instant(`user-family.create.link.${value.toLowerCase()}`),
    })),
  );

  private readonly coreConfig = toSignal(
    this.family.getAllCoreConfig().pipe(catchError(() => of({ maximumFileAttachments: 10 }))),
  );
  private readonly orgConfig = inject(Store).selectSignal(selectOrganisationConfiguration);
  protected readonly formLoading = computed(() => !this.coreConfig() || !this.orgConfig());
  protected readonly instructions = computed(
    () => this.orgConfig()?.family?.instructions?.[this.translate.currentLang() ?? ''],
  );
  protected readonly minimumProofOfIdentity = computed(
    () => this.orgConfig()?.family?.proofOfIdentityCount ?? 0,
  );
  protected readonly maximumFileAttachments = computed(() => this.coreConfig()?.maximumFileAttachments ?? 10);

  protected readonly maxDate = new Date();
  protected readonly isNativeApp = Capacitor.isNativePlatform();
  protected readonly processingSubmit = signal(false);
  protected readonly tooManyFiles = signal(false);
  protected readonly uploading = computed(() => this.uploads.running() > 0);

  protected readonly addFamilyMemberForm = new FormGroup({
    firstName: text(Validators.required, Validators.minLength(2)),
    lastName: text(Validators.required, Validators.minLength(2)),
    birthDate: new FormControl<Date | null>(null, Validators.required),
    email: text(
      Validators.email,
      notOwn('sameEmail', () => [this.profile.email]),
    ),
    link: text(Validators.required),
    proofOfIdentity: new FormControl<string[]>([], {
      nonNullable: true,
      validators: (list) =>
        arrayLengthValidator(this.minimumProofOfIdentity(), this.maximumFileAttachments())(list),
    }),
  });
  protected readonly controls = this.addFamilyMemberForm.controls;

  constructor() {
    effect(() => {
      if (!this.formLoading()) this.controls.proofOfIdentity.updateValueAndValidity();
    });
  }

  protected get proofs() {
    return this.uploads.filesOf(this.controls.proofOfIdentity.value);
  }

  protected prepareFilesList(files: File[]): void {
    const isTaken = this.uploads.add(files, this.controls.proofOfIdentity, {
      maximum: this.maximumFileAttachments(),
      upload: (file) => this.family.postProofDocuments(file),
    });
    this.tooManyFiles.set(!isTaken);
  }

  protected openMobileBottomSheet(): void {
    const ariaLabel = this.translate.instant('user-family.create.attachments.uploads');
    this.phonePictures
      .ask({ camera: 'icon-camera', gallery: 'icon-phone-upload' }, { ariaLabel })
      .subscribe((picture) => this.prepareFilesList([cameraFile(picture, 'nuvikUpload')]));
  }

  protected removeNewFile(position: number): void {
    const { proofOfIdentity } = this.controls;
    proofOfIdentity.setValue(proofOfIdentity.value.filter((_, index) => index !== position));
    this.tooManyFiles.set(false);
  }

  protected submit(): void {
    if (this.processingSubmit() || this.uploading() || this.addFamilyMemberForm.invalid) return;
    const { birthDate, link, proofOfIdentity, ...fields } = this.addFamilyMemberForm.getRawValue();
    this.processingSubmit.set(true);
    this.dialog.disableClose = true;
    this.family
      .postFamilyLink({
        userId: this.profile.id,
        ...fields,
        birthDate: birthDate && toStoredDay(birthDate),
        link,
        reference: oppositeOf(link),
        proofOfIdentity,
      })
      .pipe(
        finalize(() => {
          this.processingSubmit.set(false);
          this.dialog.disableClose = false;
        }),
        this.sessions.hold().whileHere(),
      )
      .subscribe({
        next: () => {
          this.dialog.close();
          this.messages.success(this.translate.instant('user-family.create.messages.success'));
        },
        error: () => this.messages.error(this.translate.instant('user-family.create.messages.error')),
      });
  }

  protected closeDialog(): void {
    this.dialog.close();
  }
}

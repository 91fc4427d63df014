import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { firstMessage } from '@core/services/failure';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import type { PostalAddress } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import { toStoredDay, validateDateIsInPast } from '@shared/forms/date/birth-date';
import { FormDatepickerComponent } from '@shared/forms/date/form-datepicker.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { injectScrollToFirstInvalid } from '@shared/forms/first-invalid';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { PhoneMaskDirective } from '@shared/forms/phone-mask/phone-mask.directive';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { FormProfilePictureComponent } from '@shared/pictures/profile-picture/form-profile-picture.component';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { FileTilesComponent } from '@shared/uploads/file-tiles.component';
import { FileUploads } from '@shared/uploads/file-uploads';
import { finalize } from 'rxjs';
import { AddressCardComponent } from '../../address-card/address-card.component';
import { arrayLengthValidator, countProofsOfNewMember, notOwn, oppositeOf } from '../../family-rules';
import { ProofOfIdentityComponent } from '../../proof-of-identity/proof-of-identity.component';
import { TrustedEntityBannerComponent } from '../../trusted-entity-banner/trusted-entity-banner.component';
import type { AddMemberData } from '../add-member-data';
import { injectFamilyOptions } from '../family-options';
import { injectGuardedClose } from '../guarded-close';

const required = () => new FormControl('', { nonNullable: true, validators: Validators.required });
const name = () =>
  new FormControl('', { nonNullable: true, validators: [Validators.required, Validators.minLength(2)] });

/** Takes the data of a relative who has no account, shows it for a check, and asks the town to add the person. */
@Component({
  selector: 'app-add-new-family-member-dialog',
  imports: [
    AddressCardComponent,
    DialogTitleComponent,
    FileTilesComponent,
    FormDatepickerComponent,
    FormErrorComponent,
    FormInputComponent,
    FormProfilePictureComponent,
    FormSelectComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    PhoneMaskDirective,
    ProofOfIdentityComponent,
    ReactiveFormsModule,
    RichTextComponent,
    TranslatePipe,
    TrustedEntityBannerComponent,
  ],
  templateUrl: './add-new-family-member-dialog.component.html',
  styleUrl: './add-new-family-member-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [FileUploads],
})
export class AddNewFamilyMemberDialogComponent {
  private readonly dialog = inject(MatDialogRef);
  private readonly cards = inject(UserCardsService);
  private readonly dialogs = inject(DialogsService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly scrollToFirstInvalidControl = injectScrollToFirstInvalid();
  private readonly uploads = inject(FileUploads);
  private readonly photo = viewChild.required(FormProfilePictureComponent);
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');

  private readonly data = inject<AddMemberData>(MAT_DIALOG_DATA);
  protected readonly options = injectFamilyOptions(this.data.orgConfig);
  protected readonly minimumProofOfIdentity = countProofsOfNewMember(this.data.orgConfig);
  protected readonly maximumFileAttachments = this.data.coreConfig.maximumFileAttachments ?? 10;
  protected readonly maxDate = new Date();
  protected readonly genderOptions = ['female', 'male'].map((value) => ({
    value,
    label: this.translate.instant(`user-cards.family.create.gender.${value}`),
  }));

  protected readonly viewMode = signal<'edit' | 'review'>('edit');
  protected readonly processingSubmit = signal(false);
  protected readonly formattedAddress = signal('');
  /** The review would else lack what is still on its way. */
  protected readonly uploading = computed(() => this.uploads.running() > 0 || this.photo().uploading());
  protected readonly closeDialog = injectGuardedClose(this.processingSubmit);

  protected readonly addFamilyMemberForm = new FormGroup({
    firstName: name(),
    lastName: name(),
    birthDate: new FormControl<Date | null>(null, [Validators.required, validateDateIsInPast]),
    address: new FormControl<PostalAddress | ''>(this.findOwnAddress(), {
      nonNullable: true,
      validators: Validators.required,
    }),
    phone: new FormControl(this.data.profile.phone ?? '', {
      nonNullable: true,
      validators: [
        Validators.minLength(14),
        Validators.maxLength(14),
        ...(this.options.isLorimont() ? [Validators.required] : []),
      ],
    }),
    gender: required(),
    avatar: required(),
    targetLink: required(),
    proofOfIdentity: new FormControl<string[]>([], {
      nonNullable: true,
      validators: arrayLengthValidator(this.minimumProofOfIdentity, this.maximumFileAttachments),
    }),
    email: new FormControl('', {
      nonNullable: true,
      validators: [Validators.email, notOwn('sameEmail', () => [this.data.profile.email])],
    }),
  });
  protected readonly controls = this.addFamilyMemberForm.controls;

  protected get phoneLabel(): string {
    return `user-cards.family.create.phone.label${this.options.isLorimont() ? '' : '-optional'}`;
  }

  protected get translatedBirthDate(): string {
    const locale = `${this.translate.getCurrentLang()}-CA`;
    const format = { day: 'numeric', month: 'long', year: 'numeric' } as const;
    return this.controls.birthDate.value?.toLocaleDateString(locale, format) ?? '';
  }

  protected get proofs() {
    return this.uploads.filesOf(this.controls.proofOfIdentity.value);
  }

  protected toggleDialogVisibility(): void {
    this.isVisible = !this.isVisible;
    if (this.isVisible) this.dialog.removePanelClass('is-hidden');
    else this.dialog.addPanelClass('is-hidden');
  }

  protected switchReviewMode(): void {
    if (this.uploading()) return;
    this.addFamilyMemberForm.markAllAsTouched();
    if (this.addFamilyMemberForm.valid) this.show('review');
    else this.scrollToFirstInvalidControl();
  }

  protected switchEditMode(): void {
    if (!this.processingSubmit()) this.show('edit');
  }

  protected submit(): void {
    if (this.processingSubmit() || this.addFamilyMemberForm.invalid) return;
    this.processingSubmit.set(true);
    this.cards
      .postNewFamilyLink(this.buildRequest())
      .pipe(
        finalize(() => this.processingSubmit.set(false)),
        this.sessions.hold().whileHere(),
      )
      .subscribe({
        next: () => {
          this.dialog.close();
          this.messages.success(this.translate.instant('user-cards.family.create.messages.success'));
        },
        error: (failure: { status?: number }) => this.reportFailure(failure),
      });
  }

  private isVisible = true;

  private findOwnAddress(): PostalAddress | '' {
    const addresses: (PostalAddress & { isPrimary?: boolean })[] = this.data.profile.addresses;
    return addresses.find(({ isPrimary }) => isPrimary) ?? addresses[0] ?? '';
  }

  private buildRequest(): object {
    const {
      firstName,
      lastName,
      birthDate,
      address,
      phone,
      targetLink,
      proofOfIdentity,
      email,
      avatar,
      gender,
    } = this.addFamilyMemberForm.getRawValue();
    return {
      firstName: firstName.trim(),
      lastName: lastName.trim(),
      birthDate: birthDate && toStoredDay(birthDate),
      address,
      phone: phone || null,
      targetLink,
      sourceLink: oppositeOf(targetLink),
      proofOfIdentity,
      email: email || null,
      picture: avatar,
      sex: gender,
      isPrimary: true,
      name: '',
    };
  }

  private reportFailure(failure: { status?: number }): void {
    const key = 'user-cards.family.create.messages.error';
    if (failure.status !== 400 && failure.status !== 404) {
      this.messages.failure(failure, key);
      return;
    }
    this.dialogs
      .inform(
        {
          title: this.translate.instant(key),
          body: firstMessage(failure) ?? '',
          errorSeverity: DialogSeverity.Error,
        },
        this.dialog,
      )
      .subscribe();
  }

  private show(mode: 'edit' | 'review'): void {
    this.viewMode.set(mode);
    const content = this.content().nativeElement;
    content.scrollTop = 0;
    // The button that led here gives way to another one.
    content.focus({ preventScroll: true });
  }
}

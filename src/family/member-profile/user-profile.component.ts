import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, type ValidatorFn, Validators } from '@angular/forms';
import { MessageService } from '@core/services/message/message.service';
import { emailMatchValidator, emailPattern } from '@features/auth';
import { type ProfileForm, ProfileFieldsComponent } from '@features/profile';
import type { PostalAddress, ProfileAnswer, ProfileChanges, Sex, UserProfile } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { fromStoredDay, toStoredDay, validateDateIsInPast } from '@shared/forms/date/birth-date';
import { focusFirstInvalid } from '@shared/forms/first-invalid';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { finalize, timer } from 'rxjs';
import { UserProfileService } from '../user-profile.service';

const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });

/** A masked phone number has this length once all its ten digits are there. */
const wholePhone = [Validators.minLength(14), Validators.maxLength(14)];

/** The data of one person, which the citizen may change where it is not `readOnly`. */
@Component({
  selector: 'app-user-profile',
  imports: [LoadingButtonComponent, ProfileFieldsComponent, ReactiveFormsModule, TranslatePipe],
  templateUrl: './user-profile.component.html',
  styleUrl: './user-profile.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserProfileComponent implements OnInit {
  readonly profile = input.required<ProfileAnswer | UserProfile>();
  /** It is a family member's, not the signed-in user's own. */
  readonly familyProfile = input(false, { transform: booleanAttribute });
  readonly readOnly = input(false, { transform: booleanAttribute });

  private readonly profiles = inject(UserProfileService);
  private readonly messages = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly formElement = viewChild.required<ElementRef<HTMLFormElement>>('formElement');
  private readonly saveButton = viewChild.required(LoadingButtonComponent);

  protected readonly familyProfileId = computed(() => (this.familyProfile() ? this.profile()._id : ''));
  protected readonly originalEmail = signal('');
  protected readonly changeEmail = signal(false);
  protected readonly loading = signal(false);

  protected readonly profileForm: ProfileForm = new FormGroup(
    {
      firstName: text(Validators.required, Validators.minLength(2)),
      lastName: text(Validators.required, Validators.minLength(2)),
      sex: new FormControl<Sex | undefined>(undefined, {
        nonNullable: true,
        validators: Validators.required,
      }),
      birthDate: new FormControl<Date | null>(null, [Validators.required, validateDateIsInPast]),
      address: new FormControl<PostalAddress | undefined>(undefined, { nonNullable: true }),
      picture: text(),
      phone: text(Validators.required, ...wholePhone),
      secPhone: text(...wholePhone),
      secPhoneExt: text(),
      cellPhone: text(...wholePhone),
      email: text(emailPattern),
      confirmEmail: text(emailPattern, Validators.minLength(3)),
    },
    { validators: emailMatchValidator('email', 'confirmEmail', () => this.changeEmail()) },
  );

  ngOnInit(): void {
    this.setProfile();
    if (this.readOnly()) this.profileForm.disable();
    this.profileForm.controls.email.valueChanges
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((email) => this.updateConfirmEmail(email));
  }

  protected save(): void {
    if (this.loading() || this.readOnly()) return;
    this.saveButton().focus();
    this.profileForm.markAllAsTouched();
    if (this.profileForm.invalid) {
      this.scrollToFirstInvalidControl();
      return;
    }
    this.loading.set(true);
    const sent = this.profileForm.getRawValue();
    const changes = this.changes();
    this.changeEmail.set(false);
    const answer = this.familyProfile()
      ? this.profiles.updateFamilyProfile(this.familyProfileId(), changes)
      : this.profiles.updateProfile(this.profile()._id, changes);
    // What was sent is saved even when the citizen leaves the page meanwhile.
    answer.pipe(finalize(() => this.loading.set(false))).subscribe({
      next: () => {
        this.messages.success();
        this.originalEmail.set(sent.email);
        this.updateConfirmEmail(this.profileForm.value.email);
        // What was typed since the request stays unsaved.
        for (const [name, control] of Object.entries(this.profileForm.controls)) {
          if (control.value !== sent[name as keyof typeof sent]) continue;
          control.markAsPristine();
          control.markAsUntouched();
        }
      },
      error: (failure: unknown) => {
        this.messages.failure(failure, 'common.unknownError');
        this.profileForm.controls.email.setValue(this.originalEmail());
      },
    });
  }

  private setProfile(): void {
    const profile = this.profile();
    this.originalEmail.set(profile.email ?? '');
    this.profileForm.reset({
      firstName: profile.firstName ?? '',
      lastName: profile.lastName ?? '',
      sex: profile.sex,
      birthDate: profile.birthDate ? fromStoredDay(profile.birthDate) : null,
      address: profile.addresses?.[0],
      picture: profile.picture ?? '',
      phone: profile.phone ?? '',
      secPhone: profile.secPhone ?? '',
      secPhoneExt: profile.secPhoneExt ?? '',
      cellPhone: profile.cellPhone ?? '',
      email: profile.email ?? '',
    });
  }

  private updateConfirmEmail(email?: string): void {
    const { confirmEmail } = this.profileForm.controls;
    this.changeEmail.set(email !== this.originalEmail());
    if (!this.changeEmail()) confirmEmail.reset();
    confirmEmail.updateValueAndValidity();
  }

  private changes(): ProfileChanges {
    // eslint-disable-next-line @typescript-eslint/no-unused-vars -- typed for this form only
    const { address, birthDate, confirmEmail, picture, ...fields } = this.profileForm.getRawValue();
    const otherAddresses = this.profile().addresses?.slice(1) ?? [];
    return {
      ...fields,
      ...(birthDate && { birthDate: toStoredDay(birthDate) }),
      ...(picture && { picture }),
      addresses: [...(address ? [address] : []), ...otherAddresses],
    };
  }

  private scrollToFirstInvalidControl(): void {
    timer(300)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => focusFirstInvalid(this.formElement().nativeElement));
  }
}

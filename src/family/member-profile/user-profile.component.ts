/*
 * Edits the profile of one person in a form and saves it by one of two calls, depending on whose
 * profile it is. The form is filled once, at start; from then on the email control drives
 * changeEmail, which tells whether the email differs from the last saved one. A save checks the
 * form, sends a snapshot, and on success makes that snapshot the new baseline, while a failure
 * puts the saved email back.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  type OnInit,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule, Validators } from '@angular/forms';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { createProfileForm, markSaved, ProfileFieldsComponent, profileValues } from '@features/profile';
import type { ProfileAnswer, ProfileChanges, UserProfile } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { toStoredDay } from '@shared/forms/date/birth-date';
import { emailPattern } from '@shared/forms/email-rules';
import { injectScrollToFirstInvalid } from '@shared/forms/first-invalid';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { finalize } from 'rxjs';
import { UserProfileService } from '../user-profile.service';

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

  readonly renamed = output<Pick<ProfileAnswer, 'firstName' | 'lastName'>>();

  private readonly profiles = inject(UserProfileService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly scrollToFirstInvalidControl = injectScrollToFirstInvalid();
  private readonly destroyRef = inject(DestroyRef);
  private readonly saveButton = viewChild.required(LoadingButtonComponent);

  protected readonly familyProfileId = computed(() => (this.familyProfile() ? this.profile()._id : ''));
  protected readonly originalEmail = signal('');
  protected readonly changeEmail = signal(false);
  protected readonly loading = signal(false);

  /**
   * The condition is passed as a function, so the form can ask for the current changeEmail instead
   * of keeping the value from its creation.
   */
  protected readonly profileForm = createProfileForm(
    { email: [emailPattern], confirmEmail: [emailPattern, Validators.minLength(3)] },
    () => this.changeEmail(),
  );

  ngOnInit(): void {
    // Required inputs cannot be read in the constructor, hence this hook. Filling comes before the
    // subscription below, so the first values do not count as an edit of the email.
    this.setProfile();
    if (this.readOnly()) this.profileForm.disable();
    this.profileForm.controls.email.valueChanges
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((email) => this.updateConfirmEmail(email));
  }

  protected save(): void {
    if (this.loading() || this.readOnly()) return;
    this.saveButton().focus();
    // Errors that wait for a field to be touched can then show on fields the citizen never
    // entered.
    this.profileForm.markAllAsTouched();
    if (this.profileForm.invalid) {
      this.scrollToFirstInvalidControl();
      return;
    }
    this.loading.set(true);
    // A snapshot that includes disabled controls. The form stays open to typing during the
    // request, so the success handler must work with this and not with the form's later values.
    const sent = this.profileForm.getRawValue();
    const changes = this.changes();
    this.changeEmail.set(false);
    const answer = this.familyProfile()
      ? this.profiles.updateFamilyProfile(this.familyProfileId(), changes)
      : this.profiles.updateProfile(this.profile()._id, changes);
    // What was sent is saved even when the citizen leaves the page meanwhile.
    answer
      .pipe(
        finalize(() => this.loading.set(false)),
        this.sessions.hold().whileHere(),
      )
      .subscribe({
        next: () => {
          this.messages.success();
          // The baseline has to move before the comparison that follows. If 'b' was sent and 'c'
          // typed meanwhile, 'c' is compared with 'b' and changeEmail turns true again.
          this.originalEmail.set(sent.email);
          this.updateConfirmEmail(this.profileForm.value.email);
          markSaved(this.profileForm, sent);
          const { firstName, lastName } = sent;
          // An output of a destroyed component throws on emit, and the answer may outlast the
          // page.
          if (!this.destroyRef.destroyed) this.renamed.emit({ firstName, lastName });
        },
        error: (failure: unknown) => {
          this.messages.failure(failure, 'common.unknownError');
          // While the component lives, this also runs updateConfirmEmail through valueChanges,
          // which clears the confirmation. The other fields keep what was typed.
          this.profileForm.controls.email.setValue(this.originalEmail());
        },
      });
  }

  private setProfile(): void {
    const values = profileValues(this.profile());
    this.originalEmail.set(values.email);
    this.profileForm.reset(values);
  }

  private updateConfirmEmail(email?: string): void {
    const { confirmEmail } = this.profileForm.controls;
    this.changeEmail.set(email !== this.originalEmail());
    // Once the email is back at the saved one, an old confirmation has no meaning. The control
    // does not watch the signal, so its validity is worked out again by hand after changeEmail is
    // set.
    if (!this.changeEmail()) confirmEmail.reset();
    confirmEmail.updateValueAndValidity();
  }

  private changes(): ProfileChanges {
    // eslint-disable-next-line @typescript-eslint/no-unused-vars -- typed for this form only
    const { address, birthDate, confirmEmail, picture, ...fields } = this.profileForm.getRawValue();
    // The form edits the first address alone. With stored addresses A, B, C and an edited A2 the
    // request carries A2, B, C; with no address in the form it carries B, C.
    const otherAddresses = this.profile().addresses?.slice(1) ?? [];
    // Spreading an empty value adds no key, so a missing birthDate or picture is left out of the
    // request instead of being sent blank.
    return {
      ...fields,
      ...(birthDate && { birthDate: toStoredDay(birthDate) }),
      ...(picture && { picture }),
      addresses: [...(address ? [address] : []), ...otherAddresses],
    };
  }
}

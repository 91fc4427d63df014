/*
 * Lets the citizen view and edit the profile, and opens the dialog that deletes the account. The
 * store feeds the form: whenever the tag, the options or the profile change, the untouched
 * controls take the new values while edited ones keep theirs. Saving validates, builds a payload
 * from the enabled controls, sends it as an action and waits for its outcome. Two rules link
 * controls: the extension depends on the second phone number, and the confirmation depends on the
 * email differing from the stored one.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatDialog } from '@angular/material/dialog';
import { Router, RouterLink } from '@angular/router';
import { GaService } from '@core/services/analytics/ga.service';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import { selectOrganisationTag, selectProfileOptions } from '@core/store/global/global.selectors';
import { updateProfile, updateProfileError, updateProfileSuccess } from '@core/store/user/user.actions';
import { selectProfile } from '@core/store/user/user.selectors';
import type { ProfileChanges, UserProfile } from '@models';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { toStoredDay } from '@shared/forms/date/birth-date';
import { emailPattern } from '@shared/forms/email-rules';
import { injectScrollToFirstInvalid } from '@shared/forms/first-invalid';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { DeleteAccountDialogComponent } from '../account-deletion/delete-account-dialog.component';
import { ProfileFieldsComponent } from '../fields/profile-fields.component';
import { createProfileForm, markSaved, profileValues } from '../fields/profile-form';

/**
 * Joining the three in one selector delivers them as a consistent set, and a change of one
 * delivers them all again.
 */
const selectPageData = createSelector(
  selectOrganisationTag,
  selectProfileOptions,
  selectProfile,
  (tag, options, profile) => ({ tag, options, profile }),
);

/** The citizen's own data. An organisation hides the fields it has no use for. */
@Component({
  selector: 'app-profile',
  imports: [LoadingButtonComponent, ProfileFieldsComponent, ReactiveFormsModule, RouterLink, TranslatePipe],
  templateUrl: './profile.component.html',
  styleUrl: './profile.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileComponent {
  private readonly store = inject(Store);
  private readonly sender = inject(ActionSender);
  private readonly router = inject(Router);
  private readonly dialog = inject(MatDialog);
  private readonly analytics = inject(GaService);
  private readonly messages = inject(MessageService);
  private readonly scrollToFirstInvalidControl = injectScrollToFirstInvalid();
  private readonly destroyRef = inject(DestroyRef);
  private readonly saveButton = viewChild(LoadingButtonComponent);

  /**
   * Empty until the first complete data arrives. The constructor uses that to recognise the
   * opening of the page, and report sends nothing before it.
   */
  protected readonly orgTag = signal('');
  protected readonly loading = signal(false);
  protected readonly changeEmail = signal(false);
  private readonly profile = signal<UserProfile | undefined>(undefined);
  protected readonly profileLoaded = computed(() => this.profile() !== undefined);
  protected readonly originalEmail = computed(() => this.profile()?.email ?? '');
  protected readonly hiddenFields = signal<readonly string[]>([]);

  /** Hidden fields are disabled: they neither count nor are they sent. */
  protected readonly profileForm = createProfileForm(
    {
      email: [Validators.required, emailPattern, Validators.minLength(3)],
      confirmEmail: [Validators.required, emailPattern, Validators.minLength(3)],
    },
    () => this.changeEmail(),
  );
  protected readonly controls = this.profileForm.controls;

  constructor() {
    this.controls.email.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.updateConfirmEmail());

    this.store
      .select(selectPageData)
      .pipe(takeUntilDestroyed())
      .subscribe(({ tag, options, profile }) => {
        // Both the tag and the profile are needed, while missing options simply mean that no field
        // is hidden.
        if (!tag || !profile) return;
        // Must be read before the tag is set on the next line, or the page view would never be
        // reported.
        const isOpening = !this.orgTag();
        this.orgTag.set(tag);
        // Set before the form is filled, because displayField reads this list to decide which
        // controls are enabled.
        this.hiddenFields.set(options?.hiddenFields ?? []);
        this.populateProfileForm(profile);
        if (isOpening) this.report('Profile_View', 'profile_actions', 'View profile page');
      });
  }

  /**
   * The list holds names in capitals, so secPhoneExt is looked up as SECPHONEEXT.
   */
  private displayField(field: string): boolean {
    return !this.hiddenFields().includes(field.toUpperCase());
  }

  protected updateExtension(): void {
    const { secPhone, secPhoneExt } = this.controls;
    // The stored extension belongs to the stored number.
    if (secPhone.dirty) secPhoneExt.markAsDirty();
    // An extension is open only beside a valid, non-empty number and when the organisation shows
    // it. Otherwise it is emptied as well as disabled, so that no old extension stays behind with
    // a changed number.
    if (secPhone.valid && secPhone.value && this.displayField('secPhoneExt')) secPhoneExt.enable();
    else {
      secPhoneExt.setValue('');
      secPhoneExt.disable();
    }
  }

  protected onAddressClick(): void {
    this.report('Profile_Address_View', 'profile', 'User Profile Address View');
  }

  protected save(): void {
    // A second click while a save is running would send the changes twice.
    if (this.loading()) return;
    // Ends the editing of the current field.
    this.saveButton()?.focus();
    this.profileForm.markAllAsTouched();
    if (this.profileForm.valid) {
      this.loading.set(true);
      this.sendChanges();
    } else {
      this.scrollToFirstInvalidControl();
    }
    this.report('Save_Profile', 'profile_actions', 'Save Profile');
  }

  protected openConfirmDeleteAccountDialog(): void {
    this.dialog
      .open<DeleteAccountDialogComponent, never, boolean>(DeleteAccountDialogComponent, {
        panelClass: 'delete-account-dialog',
        autoFocus: false,
        // It sees to that itself, and stays while the account is being deleted.
        closeOnNavigation: false,
      })
      .afterClosed()
      .subscribe((isDeleted) => {
        // Closing the dialog without a result gives undefined, which counts as not deleted.
        if (!isDeleted) return;
        this.report('Delete_Account', 'profile_actions', 'Delete Account');
        void this.router.navigate(['/logout'], { queryParams: { deletedAccount: 1 } });
      });
  }

  /** Takes over what the store holds, except where the citizen has typed since. */
  private populateProfileForm(profile: UserProfile): void {
    // Comes first, because enabling or resetting the email below triggers updateConfirmEmail,
    // which compares it with the email of this profile.
    this.profile.set(profile);
    const stored = profileValues(profile);
    // Each control is enabled or disabled before its value is considered, so a changed list of
    // hidden fields also reaches controls that the citizen has edited. Values are compared as JSON
    // because some, such as the address, are objects: equal content in a new object must not cause
    // a reset.
    for (const [name, value] of Object.entries(stored)) {
      const control: FormControl<unknown> = this.controls[name as keyof typeof stored];
      if (this.displayField(name)) control.enable();
      else control.disable();
      // A date that is still being typed has not made its control dirty.
      if (control.dirty || JSON.stringify(control.value) === JSON.stringify(value)) continue;
      control.reset(value);
      // Some controls report a value back that the form itself gave them.
      control.markAsPristine();
      control.markAsUntouched();
    }
    // Both follow the loop, since they depend on the final values of the number and the email, and
    // the loop may have enabled controls that they must close again.
    this.updateExtension();
    this.updateConfirmEmail();
  }

  private updateConfirmEmail(): void {
    const { email, confirmEmail } = this.controls;
    // Typing the stored email again turns the change off, and the confirmation is then cleared and
    // disabled so that it cannot block the save.
    this.changeEmail.set(email.enabled && email.value !== this.originalEmail());
    if (!this.changeEmail()) {
      confirmEmail.reset();
      confirmEmail.disable();
    } else if (confirmEmail.disabled) confirmEmail.enable();
  }

  /**
   * The form's value leaves out disabled controls, which keeps hidden fields out of the payload.
   * The extension is the exception: when the number is cleared, its control is emptied and
   * disabled, so it is added by hand and the empty text gets sent. An empty birth date is left
   * out.
   */
  private changes(): ProfileChanges {
    // eslint-disable-next-line @typescript-eslint/no-unused-vars -- typed for this form only
    const { address, birthDate, confirmEmail, ...fields } = this.profileForm.value;
    // The form edits the first address alone, and the others must be sent along to survive. With A
    // and B stored, changing A to C sends C and B; clearing it sends just B.
    const otherAddresses = this.profile()?.addresses.slice(1) ?? [];
    return {
      ...fields,
      ...(this.controls.secPhone.enabled &&
        this.displayField('secPhoneExt') && { secPhoneExt: this.controls.secPhoneExt.value }),
      ...(birthDate && { birthDate: toStoredDay(birthDate) }),
      ...(this.controls.address.enabled && { addresses: [...(address ? [address] : []), ...otherAddresses] }),
    };
  }

  private sendChanges(): void {
    // Taken before the request, so that markSaved can work with what was really sent even if the
    // citizen types on meanwhile.
    const sent = this.profileForm.getRawValue();
    this.sender
      .send(updateProfile({ payload: this.changes() }), updateProfileSuccess, updateProfileError)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // Reset for either outcome, as save does nothing while this is true.
        this.loading.set(false);
        if (outcome.type === updateProfileError.type) {
          this.messages.failure(outcome.error, 'pages.profile.errors.unknownError');
          return;
        }
        // The saved profile follows.
        markSaved(this.profileForm, sent);
        this.messages.success();
      });
  }

  private report(name: string, category: string, label: string): void {
    const city = this.orgTag();
    if (city) this.analytics.event(name, { event_category: category, event_label: label, value: 1, city });
  }
}

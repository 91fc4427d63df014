/*
 * Collects a search value, the kind of relationship, a birth date and proofs of identity, and
 * sends them as one request for a family link. The radio of control goes from onSubmit, which
 * checks the form, through buildRequest to the cards service. Success closes the dialog; a failure
 * leaves it open with its input and is explained according to its status. Two signals, the running
 * request and the running uploads, together block a second submission.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { firstMessage } from '@core/services/failure';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { escapeHtml } from '@shared/dialogs/escape-html';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import { toStoredDay, validateDateIsInPast } from '@shared/forms/date/birth-date';
import { FormDatepickerComponent } from '@shared/forms/date/form-datepicker.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { injectScrollToFirstInvalid } from '@shared/forms/first-invalid';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { FileUploads } from '@shared/uploads/file-uploads';
import { catchError, finalize, map, of } from 'rxjs';
import { arrayLengthValidator, notOwn, oppositeOf } from '../../family-rules';
import { ProofOfIdentityComponent } from '../../proof-of-identity/proof-of-identity.component';
import { TrustedEntityBannerComponent } from '../../trusted-entity-banner/trusted-entity-banner.component';
import type { AddMemberData } from '../add-member-data';
import { injectFamilyOptions } from '../family-options';
import { injectGuardedClose } from '../guarded-close';

/**
 * The values double as names of form controls and as endings of translation keys, so renaming one
 * means changing all three.
 */
type SearchKind = 'cardNumber' | 'email';

/** Finds a relative who has an account, by card number or e-mail address, and asks for the link. */
@Component({
  selector: 'app-add-existing-user-dialog',
  imports: [
    DialogTitleComponent,
    FormDatepickerComponent,
    FormErrorComponent,
    FormInputComponent,
    FormSelectComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    ProofOfIdentityComponent,
    ReactiveFormsModule,
    RichTextComponent,
    TranslatePipe,
    TrustedEntityBannerComponent,
  ],
  templateUrl: './add-existing-user-dialog.component.html',
  styleUrl: '../member-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [FileUploads],
})
export class AddExistingUserDialogComponent {
  private readonly dialog = inject(MatDialogRef);
  private readonly cards = inject(UserCardsService);
  private readonly dialogs = inject(DialogsService);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);
  private readonly scrollToFirstInvalidControl = injectScrollToFirstInvalid();
  /**
   * Comes from this component's own providers, so the uploads counted in busy are those of this
   * dialog and not of another one.
   */
  private readonly uploads = inject(FileUploads);

  /**
   * Has to stand above the fields that follow, because the options and the limits for the proofs
   * read it while the fields are being set.
   */
  private readonly data = inject<AddMemberData>(MAT_DIALOG_DATA);
  /**
   * injectFamilyOptions calls inject itself, so it must run here or in the constructor, not in a
   * later handler.
   */
  protected readonly options = injectFamilyOptions(this.data.orgConfig);
  /**
   * A town that names no count asks for no proof: the lower limit is then 0, and the upper limit
   * falls back to 10.
   */
  protected readonly minimumProofOfIdentity = this.data.orgConfig.family?.proofOfIdentityCount ?? 0;
  protected readonly maximumFileAttachments = this.data.coreConfig.maximumFileAttachments ?? 10;
  protected readonly maxDate = new Date();

  private readonly organisation = inject(Store).selectSignal(selectOrganisationTag);
  /**
   * One organisation searches by card number alone. Both lists contain "cardNumber", so the form's
   * initial choice is valid in either case.
   */
  protected readonly searchByOptions = computed(() =>
    (this.organisation() === 'KESTRIN' ? ['cardNumber'] : ['cardNumber', 'email']).map((value) => ({
      value,
      label: this.text(`fields.${value}`),
    })),
  );
  /** Without an answer there is nothing to compare with. */
  private readonly userCardNumbers = toSignal(
    this.cards.getWallet().pipe(
      map(({ cards }) => cards.map(({ code }) => code)),
      catchError(() => of([])),
    ),
    { initialValue: [] },
  );

  protected readonly submitLoading = signal(false);
  /**
   * A running upload counts as well, so the request cannot leave while a proof is still on its
   * way.
   */
  protected readonly busy = computed(() => this.submitLoading() || this.uploads.running() > 0);
  protected readonly closeDialog = injectGuardedClose(this.submitLoading);

  /** Of card number and e-mail address, the one that is not searched by is disabled, but keeps its text. */
  protected readonly formGroup = new FormGroup({
    searchBy: new FormControl<SearchKind>('cardNumber', { nonNullable: true }),
    cardNumber: new FormControl('', {
      nonNullable: true,
      validators: [
        Validators.required,
        Validators.minLength(2),
        notOwn('sameCard', () => this.userCardNumbers()),
      ],
    }),
    targetLink: new FormControl('', { nonNullable: true, validators: Validators.required }),
    birthDate: new FormControl<Date | null>(null, [Validators.required, validateDateIsInPast]),
    email: new FormControl(
      { value: '', disabled: true },
      {
        nonNullable: true,
        validators: [
          Validators.required,
          Validators.email,
          notOwn('sameEmail', () => [this.data.profile.email]),
        ],
      },
    ),
    proofOfIdentity: new FormControl<string[]>([], {
      nonNullable: true,
      validators: arrayLengthValidator(this.minimumProofOfIdentity, this.maximumFileAttachments),
    }),
  });
  protected readonly controls = this.formGroup.controls;

  constructor() {
    // A disabled control takes no part in validation and is missing from the group's value.
    // Switching to "email" thus lifts the demand for a card number and keeps a number typed
    // earlier out of the request. takeUntilDestroyed without an argument needs the constructor's
    // injection context.
    this.controls.searchBy.valueChanges.pipe(takeUntilDestroyed()).subscribe((kind) => {
      const { cardNumber, email } = this.controls;
      (kind === 'email' ? email : cardNumber).enable();
      (kind === 'email' ? cardNumber : email).disable();
    });
  }

  protected onSubmit(): void {
    // Guards against a second submission by click or Enter, whatever state the button is in.
    if (this.busy()) return;
    // The wallet may have come after the number.
    this.controls.cardNumber.updateValueAndValidity();
    // Marks the fields nobody has visited too, since errors are commonly shown on touched fields
    // only.
    this.formGroup.markAllAsTouched();
    if (this.formGroup.invalid) {
      this.scrollToFirstInvalidControl();
      return;
    }
    // Set before the request starts, so busy is true at once. finalize resets it on success, on
    // failure and when the stream is given up, which lets the user try again.
    this.submitLoading.set(true);
    this.cards
      .postFamilyLink(this.buildRequest())
      .pipe(
        finalize(() => this.submitLoading.set(false)),
        this.sessions.hold().whileHere(),
      )
      .subscribe({
        // submitLoading is still true at this point, as finalize runs when the stream ends. The
        // dialog is therefore closed directly and not through the guarded closeDialog. When the
        // selection dialog opened this form, closing it also starts the refresh of the family
        // links.
        next: () => {
          this.dialog.close();
          this.messages.success(this.text('messages.success'));
        },
        error: (failure: { status?: number }) => this.reportFailure(failure),
      });
  }

  /**
   * Takes the group's value, which leaves out the disabled search field: in a search by e-mail
   * address, cardNumber is undefined. The relationship is sent from both sides, the chosen link
   * and its opposite. The fallback to an empty text satisfies the type, since a form without a
   * link does not pass the check in onSubmit.
   */
  private buildRequest(): object {
    const { cardNumber, targetLink, birthDate, email, proofOfIdentity } = this.formGroup.value;
    return {
      cardNumber,
      targetLink,
      sourceLink: oppositeOf(targetLink ?? ''),
      birthDate: birthDate && toStoredDay(birthDate),
      email,
      proofOfIdentity,
    };
  }

  /**
   * 404 means that the search found nobody and gets a text of its own. For 400 the first message
   * of the answer is shown, or an empty body if there is none. Everything else, a failure without
   * a status included, goes to the general message service.
   */
  private reportFailure(failure: { status?: number }): void {
    if (failure.status === 404) this.handle404Error();
    else if (failure.status === 400) this.inform(this.text('messages.error'), firstMessage(failure) ?? '');
    else this.messages.failure(failure, 'user-cards.add-existing-user-dialog.messages.error');
  }

  /**
   * The kind of search picks both the message and the name of its placeholder: for "email" the key
   * ends in "404.email" and the parameter is called email. The typed text goes through escapeHtml
   * before it becomes part of the body.
   */
  private handle404Error(): void {
    const kind = this.controls.searchBy.value;
    const sought = escapeHtml(this.controls[kind].value);
    this.inform(this.text('errors.404.title'), this.text(`errors.404.${kind}`, { [kind]: sought }));
  }

  private inform(title: string, body: string): void {
    this.dialogs.inform({ title, body, errorSeverity: DialogSeverity.Error }, this.dialog).subscribe();
  }

  /**
   * Keys are given relative to this dialog's section. The general failure message above does not
   * pass through here and so spells out its full key.
   */
  private text(key: string, parameters?: Record<string, string>): string {
    return this.translate.instant(`user-cards.add-existing-user-dialog.${key}`, parameters);
  }
}

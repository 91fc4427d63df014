/*
 * Collects a new request in a form and sends it once its pictures have finished uploading. The
 * form and the processing flag belong to the dialog, and the child component edits the same form
 * object. submit() locks the dialog, waits for the uploads and hands the payload to post(), which
 * closes the dialog on success and turns to fail() on an error. The session held at the moment of
 * submitting carries the sending and decides whether a message is still shown.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatDialogRef, MatDialogState } from '@angular/material/dialog';
import { type Session, Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import type { CreateClassicRequestPayload } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { IrrevocableDirective } from '@shared/irrevocable/irrevocable.directive';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { FileUploads } from '@shared/uploads/file-uploads';
import { map } from 'rxjs';
import { RequestsService } from '../requests.service';
import { CreateRequestFormComponent } from './create-request-form.component';
import { createRequestForm, toPayload } from './request-form';

/** Files a request on one page. */
@Component({
  selector: 'app-create-request-dialog',
  imports: [
    CreateRequestFormComponent,
    DialogTitleComponent,
    IrrevocableDirective,
    LoadingButtonComponent,
    TranslatePipe,
  ],
  template: `
    <app-dialog-title
      [title]="'requests.create.heading' | translate"
      [closeDisabled]="processingSubmit()"
      (close)="closeDialog()"
    />
    <app-create-request-form
      class="dialog-content"
      [form]="form"
      [attr.inert]="processingSubmit() ? '' : null"
    />
    <div class="dialog-actions">
      <button
        type="button"
        class="nuvik-button"
        [disabled]="!validateForm()"
        appIrrevocable
        [appLoadingButton]="processingSubmit()"
        (click)="submit()"
      >
        {{ 'requests.common.button.submit' | translate }}
      </button>
    </div>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-height: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [FileUploads],
})
export class ClassicCreateRequestDialogComponent {
  private readonly dialogRef = inject(MatDialogRef);
  private readonly service = inject(RequestsService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly sessions = inject(Sessions);
  /**
   * Comes from this component's own providers, so the count of running uploads belongs to this
   * dialog and is shared with the components inside it.
   */
  private readonly uploads = inject(FileUploads);

  protected readonly form = createRequestForm();
  /**
   * Turns the form's status into a signal for the button. A pending address also makes valid
   * false, so the button is disabled during a marker lookup. The start value fits the new form,
   * whose required fields hold nothing yet.
   */
  protected readonly validateForm = toSignal(this.form.statusChanges.pipe(map(() => this.form.valid)), {
    initialValue: false,
  });
  protected readonly processingSubmit = signal(false);

  /** Goes on when the citizen leaves meanwhile. */
  protected submit(): void {
    if (this.processingSubmit() || !this.form.valid) return;
    this.setProcessing(true);
    const session = this.sessions.hold();
    // Words and place are taken before the wait, while the pictures are read again after it,
    // because running uploads may still add to them.
    const request = toPayload(this.form);
    const { attachments } = this.form.controls;
    // The number of pictures the request should end up with: 2 attached and 1 still uploading make
    // 3. If that upload fails, 2 are left, which is less than 3, and nothing is posted.
    const pictures = attachments.value.length + this.uploads.running();
    this.uploads.whenFinished().subscribe(() => {
      if (attachments.value.length >= pictures)
        this.post({ ...request, linkedPieces: attachments.value }, session);
      // A picture that did not arrive has been reported: the citizen decides whether to go on without it.
      else if (this.dialogRef.getState() === MatDialogState.OPEN) this.setProcessing(false);
      else this.fail(session);
    });
  }

  protected closeDialog(): void {
    this.dialogRef.close();
  }

  private post(request: CreateClassicRequestPayload, session: Session): void {
    session.send(this.service.postRequest(request)).subscribe({
      next: ({ requestNum: id }) => {
        this.closeDialog();
        if (session.isCitizenHere())
          this.messages.success(this.translate.instant('requests.messages.creation.success', { id }));
      },
      error: () => this.fail(session),
    });
  }

  /**
   * Unlocks the dialog first, so that an open one can be submitted again with what was entered.
   */
  private fail(session: Session): void {
    this.setProcessing(false);
    if (session.isCitizenHere())
      this.messages.error(this.translate.instant('requests.messages.creation.error'));
  }

  /**
   * Keeps the button's state and disableClose in step. The latter stops Escape and presses on the
   * backdrop, but code can still close the dialog, which is why submit() asks for its state.
   */
  private setProcessing(isProcessing: boolean): void {
    this.processingSubmit.set(isProcessing);
    this.dialogRef.disableClose = isProcessing;
  }
}

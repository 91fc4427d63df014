/*
 * Shows a card request for reading: the instructions if there are any, then a person summary with
 * the address, then the uploaded files. Everything comes in through inputs, and the component
 * neither changes the form nor sends anything. The heading and tiles of the files depend on the
 * list being given at all, so an empty array, which is truthy, still brings up the heading.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { FileTilesComponent, type UploadedFile } from '@shared/uploads/file-tiles.component';
import type { CardRequestForm } from './card-request-form';
import { PersonSummaryComponent } from './person-summary.component';

/** All that a card request will carry, to be read over before it goes out. */
@Component({
  selector: 'app-step-confirmation',
  imports: [FileTilesComponent, PersonSummaryComponent, RichTextComponent, TranslatePipe],
  template: `
    <h3>{{ 'user-cards.create.steps.confirmation.heading' | translate }}</h3>
    @if (instructionsStepsConfirmation(); as instructions) {
      <app-rich-text class="instructions" [html]="instructions" />
    }
    <app-person-summary
      showAddress
      birthDateLabel="user-cards.create.steps.confirmation.birthdate"
      [form]="form()"
    />
    @if (attachments(); as files) {
      <h4>{{ 'user-cards.create.steps.confirmation.attachments' | translate }}</h4>
      <app-file-tiles [files]="files" />
    }
  `,
  styleUrl: './step.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StepConfirmationComponent {
  /**
   * Required, because the summary is drawn from it without a check for absence.
   */
  readonly form = input.required<CardRequestForm>();
  /** Absent where the card asks for no proofs. */
  readonly attachments = input<readonly UploadedFile[]>();
  /** HTML. */
  readonly instructionsStepsConfirmation = input('');
}

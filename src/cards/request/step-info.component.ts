/*
 * Shows the person of a card request and either displays or asks for the address. The form is
 * shared with the parent, not copied: the address field is bound straight to its address control,
 * so what the citizen enters lands in the parent's form and no output is needed. Instructions are
 * drawn only where they are not empty.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { FormGeoidAddressComponent } from '@shared/forms/geoid-address/form-geoid-address.component';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import type { CardRequestForm } from './card-request-form';
import { PersonSummaryComponent } from './person-summary.component';

/** Whom a card is for, and the address that it is made for. */
@Component({
  selector: 'app-step-info',
  imports: [
    FormGeoidAddressComponent,
    PersonSummaryComponent,
    ReactiveFormsModule,
    RichTextComponent,
    TranslatePipe,
  ],
  template: `
    <h3>{{ 'user-cards.create.steps.information.heading' | translate }}</h3>
    @if (instructionsStepsInfo(); as instructions) {
      <app-rich-text class="instructions" [html]="instructions" />
    }
    <app-person-summary
      birthDateLabel="user-cards.create.steps.information.birthdate"
      [form]="form()"
      [showAddress]="fixedAddress()"
    >
      @if (!fixedAddress()) {
        <app-form-geoid-address
          class="address"
          disableMessages
          [label]="'pages.profile.mainAddress' | translate"
          [formControl]="form().controls.address"
        />
      }
    </app-person-summary>
  `,
  styleUrl: './step.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StepInfoComponent {
  readonly form = input.required<CardRequestForm>();
  /** HTML. */
  readonly instructionsStepsInfo = input('');
  /**
   * True has the summary show the address; false puts an editable field there instead, so one or
   * the other is on show. A bare attribute counts as true.
   */
  readonly fixedAddress = input(false, { transform: booleanAttribute });
}

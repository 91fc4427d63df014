/*
 * Joins the two inputs of one wizard step, a described situation and the attached files, without
 * keeping either itself. Both are required models, so what the text area or the attachment list
 * writes goes straight on to the parent, and the file list comes back to set the error flag.
 */
import { ChangeDetectionStrategy, Component, computed, model } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { FormTextareaComponent } from '@shared/forms/textarea/form-textarea.component';
import { fitTogether, maxWordCount } from '../../request-files';
import { FileAttachmentComponent } from './file-attachment.component';

@Component({
  selector: 'app-request-information',
  imports: [FileAttachmentComponent, FormsModule, FormTextareaComponent, TranslatePipe],
  template: `
    @let texts = 'create-request-dialog.request-information.';
    <h3>
      <label [for]="area.id">{{ texts + 'describe-situation' | translate }}</label>
    </h3>
    <p class="muted">{{ texts + 'describe-helper' | translate }}</p>
    <app-form-textarea
      #area
      disableMessages
      [rows]="6"
      [wordLimit]="maxWordCount"
      [placeholder]="texts + 'describe-placeholder' | translate"
      [(ngModel)]="description"
    />
    <h3>{{ texts + 'share-files' | translate }}</h3>
    <p class="muted">{{ texts + 'share-helper' | translate }}</p>
    <app-file-attachment [(files)]="files" [hasError]="exceedsFileSizeLimit()" />
  `,
  styleUrl: '../step.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestInformationComponent {
  readonly description = model.required<string>();
  readonly files = model.required<readonly File[]>();

  /**
   * A template reads members of its class, not imports, so the constant is repeated here.
   */
  protected readonly maxWordCount = maxWordCount;
  /**
   * One false among the answers of fitTogether is enough to raise the error.
   */
  protected readonly exceedsFileSizeLimit = computed(() => fitTogether(this.files()).includes(false));
}

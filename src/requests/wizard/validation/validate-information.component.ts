/*
 * Gathers the choices of the earlier steps for a final check. Category, location and description
 * come in as plain inputs and cannot be changed from here, whereas the files and the public flag
 * are models whose changes flow back to the parent.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';
import type { RequestSubcategory } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { FormCheckboxComponent, isTicked } from '@shared/forms/checkbox/form-checkbox.component';
import type { RequestCategory } from '../../request-rules';
import { ChoiceBoxComponent } from '../choice-box/choice-box.component';
import { FileTileComponent } from '../file-tile/file-tile.component';
import type { RequestLocationOption } from '../location/location-rules';

/** All that will be sent, for a last look. */
@Component({
  selector: 'app-validate-information',
  imports: [ChoiceBoxComponent, FileTileComponent, FormCheckboxComponent, TranslatePipe],
  templateUrl: './validate-information.component.html',
  styleUrls: ['../step.scss', './validate-information.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ValidateInformationComponent {
  readonly selectedCategory = input.required<RequestCategory>();
  readonly selectedSubcategory = input<RequestSubcategory | null>(null);
  readonly location = input<RequestLocationOption | null>(null);
  readonly requestDescription = input.required<string>();
  readonly attachedFiles = model.required<readonly File[]>();
  readonly isPublicRequest = model(false);
  /** While the request is on its way, nothing can change any more. */
  readonly locked = input(false);

  protected setPublic(change: boolean | Event): void {
    // The checkbox may hand over a boolean or a DOM event, and isTicked makes one boolean of
    // either.
    this.isPublicRequest.set(isTicked(change));
  }

  protected deleteFile(index: number): void {
    // With three files, index 1 leaves the first and the third in a new array. The parent's own
    // array is not altered.
    this.attachedFiles.update((files) => files.filter((_, position) => position !== index));
  }
}

/*
 * Gives its template one waste collection and the state of whether its areas are shown.
 */
import { CdkTrapFocus } from '@angular/cdk/a11y';
import { OverlayModule } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TimeFormatPipe } from '@shared/pipes/time-format.pipe';
import type { WasteCollection } from './collection-rules';
import { CollectionSignComponent } from './collection-sign.component';

@Component({
  selector: 'app-collection-cartridge',
  imports: [CdkTrapFocus, CollectionSignComponent, OverlayModule, TimeFormatPipe, TranslatePipe],
  templateUrl: './collection-cartridge.component.html',
  styleUrl: './collection-cartridge.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CollectionCartridgeComponent {
  /**
   * Its date is already a Date at local midnight, read from the entry's words by readCollections.
   */
  readonly collection = input.required<WasteCollection>();
  /**
   * The collections list sets this when the citizen has chosen no area.
   */
  readonly alwaysShowsAreas = input(false);

  /**
   * Each cartridge has its own state, false at first.
   */
  protected readonly showsAreas = signal(false);
}

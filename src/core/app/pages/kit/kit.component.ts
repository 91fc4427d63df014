import { ChangeDetectionStrategy, Component } from '@angular/core';
import { KitFormsComponent } from './kit-forms.component';
import { KitOverlaysComponent } from './kit-overlays.component';
import { KitPicturesComponent } from './kit-pictures.component';

/** Every control of the kit in all its states, for those who build the program. */
@Component({
  selector: 'app-kit',
  imports: [KitFormsComponent, KitOverlaysComponent, KitPicturesComponent],
  template: `
    <main class="page">
      <h1 class="page__title">UI kit</h1>
      @defer (on immediate) {
        <app-kit-forms />
      }
      @defer (on immediate) {
        <app-kit-overlays />
      }
      @defer (on immediate) {
        <app-kit-pictures />
      }
    </main>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class KitComponent {}

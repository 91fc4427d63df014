import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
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
      <p>
        <button type="button" class="nuvik-inline-button" (click)="translate.use('en')">English</button> ·
        <button type="button" class="nuvik-inline-button" (click)="translate.use('fr')">Français</button>
      </p>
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
export class KitComponent {
  /**
   * Protected rather than private because the template calls `use`, which fetches a language's
   * texts first if they are not loaded yet.
   */
  protected readonly translate = inject(TranslateService);
}

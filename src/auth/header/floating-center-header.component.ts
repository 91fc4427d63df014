import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { setLanguage } from '@core/store/global/global.actions';
import { selectGlobalLangs } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

/** The head of the pages that a visitor sees before signing in. */
@Component({
  selector: 'app-floating-center-header',
  imports: [TranslatePipe],
  templateUrl: './floating-center-header.component.html',
  styleUrl: './floating-center-header.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // A title written as plain attribute would else pop up as a browser tooltip.
  host: { '[attr.title]': 'null' },
})
export class FloatingCenterHeaderComponent {
  readonly title = input<string>();
  readonly showTrustedBanner = input(false, { transform: booleanAttribute });

  private readonly store = inject(Store);
  private readonly languages = this.store.selectSignal(selectGlobalLangs);
  private readonly translate = inject(TranslateService);

  protected readonly langToggle = computed(() =>
    this.languages().find((language) => language !== this.translate.currentLang()),
  );

  protected changeLanguage(language: string): void {
    this.store.dispatch(setLanguage({ language }));
  }
}

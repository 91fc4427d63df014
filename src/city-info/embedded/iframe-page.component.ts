import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { selectAccessToken } from '@core/store/auth/auth.selectors';
import { environment } from '@environments';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { EmbeddedPageComponent } from '@shared/embedded-page/embedded-page.component';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { map } from 'rxjs';
import { IframeModulesConfigService } from '../iframe-modules-config.service';
import { moduleAddress } from './module-address';

/** An outside module of the town, which acts for the citizen and in their language. */
@Component({
  selector: 'app-iframe-page',
  imports: [EmbeddedPageComponent, LoadStateComponent, TranslatePipe],
  template: `
    <app-load-state [source]="load">
      <app-embedded-page [address]="address()" [title]="titleKey | translate" />
    </app-load-state>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }

    app-embedded-page {
      height: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IframePageComponent {
  private readonly page = inject(ActivatedRoute).snapshot.data;
  private readonly service = inject(IframeModulesConfigService);
  private readonly language = inject(TranslateService).currentLang;
  private readonly token = inject(Store).selectSignal(selectAccessToken);

  protected readonly titleKey = `pages.${this.page['id']}.title`;
  // A renewed token is no reason to load the module anew, and to lose what the citizen does there.
  protected readonly load = rxResource({
    params: () => ({ language: this.language() ?? 'en' }),
    stream: ({ params: { language } }) =>
      this.service.getConfiguration().pipe(
        map((modules) => ({
          address: moduleAddress(modules[this.page['moduleId']]?.host, {
            token: this.token() ?? '',
            language,
            stage: environment.label,
            now: Date.now(),
          }),
        })),
      ),
  });
  protected readonly address = computed(() => (this.load.hasValue() ? this.load.value().address : undefined));
}

import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { MessageService } from '@core/services/message/message.service';
import { PreferencesService } from './preferences.service';
import type { OrganisationRecord } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { finalize } from 'rxjs';
import { CityBannerComponent } from '../city-banner/city-banner.component';

/** The cities of the citizen, to read; the city selector is where they are changed. */
@Component({
  selector: 'app-preferences',
  imports: [CityBannerComponent, MatProgressSpinner, TranslatePipe],
  templateUrl: './preferences.component.html',
  styleUrl: './preferences.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PreferencesComponent {
  protected readonly orgList = signal<OrganisationRecord[]>([]);
  protected readonly loading = signal(true);

  constructor() {
    const messages = inject(MessageService);
    const translate = inject(TranslateService);
    inject(PreferencesService)
      .getOrganisations()
      .pipe(
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(),
      )
      .subscribe({
        next: (organisations) => this.orgList.set(organisations as OrganisationRecord[]),
        error: (error: unknown) => {
          messages.error(translate.instant('pages.preferences.message.error.get-user-org'));
          console.error(error);
        },
      });
  }
}

import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { MessageService } from '@core/services/message/message.service';
import type { OrganisationRecord } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { tap } from 'rxjs';
import { CityBannerComponent } from '../city-banner/city-banner.component';
import { PreferencesService } from './preferences.service';

/** The cities of the citizen, to read; the city selector is where they are changed. */
@Component({
  selector: 'app-preferences',
  imports: [CityBannerComponent, LoadStateComponent, MatProgressSpinner, TranslatePipe],
  templateUrl: './preferences.component.html',
  styleUrl: './preferences.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PreferencesComponent {
  private readonly preferences = inject(PreferencesService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  protected readonly organisations = rxResource({
    stream: () =>
      this.preferences.getOrganisations().pipe(
        tap({
          error: (error: unknown) => {
            this.messages.error(this.translate.instant('pages.preferences.message.error.get-user-org'));
            console.error(error);
          },
        }),
      ),
  });
  protected readonly orgList = computed(() =>
    this.organisations.hasValue() ? (this.organisations.value() as OrganisationRecord[]) : [],
  );
}

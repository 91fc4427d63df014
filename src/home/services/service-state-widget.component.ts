import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { injectReport } from '@core/services/analytics/report';
import { getServices, getServicesError, getServicesSuccess } from '@core/store/global/global.actions';
import { selectServices } from '@core/store/global/global.selectors';
import {
  injectServiceDetails,
  selectStarred,
  ServiceStateCarouselComponent,
} from '@features/city-info/services';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { injectStoreLoad } from '@shared/load-state/store-load';
import { WidgetHeadingComponent } from '../widget/widget-heading.component';

/** The services that the town recommends, those with a temporary change first. */
@Component({
  selector: 'app-service-state-widget',
  imports: [LoadStateComponent, ServiceStateCarouselComponent, TranslatePipe, WidgetHeadingComponent],
  template: `
    <app-widget-heading
      route="/services"
      [subtitle]="'components.service-state.widget.header.subtitle' | translate"
      (follow)="report('Status_of_services', 'Navigate to Services')"
    >
      {{ 'components.service-state.widget.header.title' | translate }}
    </app-widget-heading>
    <app-load-state
      emptyIcon="icon-services-status"
      [source]="load"
      [empty]="!services().length"
      [emptyText]="'components.service-state.widget.empty' | translate"
    >
      <app-service-state-carousel [services]="services()" (onServiceClick)="openDetails($event)" />
    </app-load-state>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServiceStateWidgetComponent {
  private readonly allServices = inject(Store).selectSignal(selectServices);

  protected readonly report = injectReport('Navigation');
  protected readonly openDetails = injectServiceDetails();
  protected readonly services = computed(() => selectStarred(this.allServices()));
  protected readonly load = injectStoreLoad({
    load: () => getServices(),
    begin: getServices,
    success: getServicesSuccess,
    failure: getServicesError,
    list: this.allServices,
  });
}

import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { getServices, getServicesError, getServicesSuccess } from '@core/store/global/global.actions';
import { selectServices } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { injectStoreLoad } from '@shared/load-state/store-load';
import { PageHeadingComponent } from '../page-heading/page-heading.component';
import { injectServiceDetails } from './service-details';
import { isOverridden } from './service-rules';
import { ServiceStateCardComponent, ServiceStateCardSizeMode } from './service-state-card.component';
import { ServiceStateCarouselComponent } from './service-state-carousel.component';

/** All services of the town and their states, those with a temporary change first. */
@Component({
  selector: 'app-services-list',
  imports: [
    LoadStateComponent,
    PageHeadingComponent,
    ServiceStateCardComponent,
    ServiceStateCarouselComponent,
    TranslatePipe,
  ],
  templateUrl: './services-list.component.html',
  styleUrl: './services-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServicesListComponent {
  private readonly services = inject(Store).selectSignal(selectServices);

  protected readonly modes = ServiceStateCardSizeMode;
  protected readonly openDetailsDialog = injectServiceDetails();
  protected readonly overridden = computed(() => this.services().filter(isOverridden));
  protected readonly regular = computed(() => this.services().filter((service) => !isOverridden(service)));
  protected readonly load = injectStoreLoad({
    load: () => getServices(),
    begin: getServices,
    success: getServicesSuccess,
    failure: getServicesError,
    list: this.services,
  });
}

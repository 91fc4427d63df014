import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { map } from 'rxjs';
import { ResourceService } from '../resource.service';
import { ResourceComponent } from './resource.component';

/** What the town recommends on other sites. */
@Component({
  selector: 'app-resources',
  imports: [LoadStateComponent, ResourceComponent, TranslatePipe],
  template: `
    <div class="page">
      <h1 class="page__title page__title--wide">{{ 'pages.resources.title' | translate }}</h1>
      <app-load-state
        emptyIcon="icon-link"
        [source]="load"
        [empty]="!resources().length"
        [emptyText]="'pages.resources.no-resources' | translate"
      >
        <ul class="resources">
          @for (resource of resources(); track $index) {
            <li><app-resource [resource]="resource" /></li>
          }
        </ul>
      </app-load-state>
    </div>
  `,
  styles: `
    .resources {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(100%, 300px), 1fr));
      gap: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResourcesComponent {
  private readonly service = inject(ResourceService);

  protected readonly load = rxResource({
    params: injectEdition(),
    stream: () =>
      this.service
        .getResources()
        .pipe(map((resources) => resources.sort(({ order: one = 0 }, { order: other = 0 }) => one - other))),
  });
  protected readonly resources = computed(() => (this.load.hasValue() ? this.load.value() : []));
}

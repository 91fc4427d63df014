import { ChangeDetectionStrategy, Component, input, output, resource, signal } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { privateSettings } from '@environments';
import { TranslatePipe } from '@ngx-translate/core';
import type { LatLngLiteral, MapOptions } from 'leaflet';
import type { MapHandle } from './map-handle';
import { MapViewComponent } from './map-view.component';

/**
 * A street map as large as its element. The map library loads with the first one; whoever wants markers draws them
 * once the map reports itself ready.
 */
@Component({
  selector: 'app-map',
  imports: [MapViewComponent, MatProgressSpinner, TranslatePipe],
  template: `
    @defer (when code.hasValue()) {
      <app-map-view
        [center]="center()"
        [zoom]="zoom()"
        [minZoom]="minZoom()"
        [maxZoom]="maxZoom()"
        [attribution]="attribution()"
        [zoomButtons]="zoomButtons()"
        [options]="options()"
        (ready)="ready.emit($event)"
        (failed)="hasFailed.set(true)"
      />
    } @placeholder {
      <mat-spinner diameter="50" [attr.aria-label]="'common.loading' | translate" />
    }
    @if (code.error() || hasFailed()) {
      <div class="failure" role="alert">
        <span class="icon-error" aria-hidden="true"></span>
        {{ errorText() }}
        @if (code.error()) {
          <button type="button" class="nuvik-inline-button" (click)="code.reload()">
            {{ 'common.tryAgain' | translate }}
          </button>
        }
      </div>
    }
  `,
  styleUrl: './map.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MapComponent {
  /** A new centre moves the map there, at the zoom below. */
  readonly center = input.required<LatLngLiteral>();
  readonly zoom = input(13);
  readonly minZoom = input(5);
  readonly maxZoom = input(18);
  readonly attribution = input(privateSettings.mapAttribution);
  readonly zoomButtons = input(true);
  /** Taken when the map is created. */
  readonly options = input<MapOptions>({});
  readonly errorText = input.required<string>();
  readonly ready = output<MapHandle>();

  /** Loaded ahead of the template, which would never ask again after a failure. */
  protected readonly code = resource({ loader: () => import('./map-view.component') });
  protected readonly hasFailed = signal(false);
}

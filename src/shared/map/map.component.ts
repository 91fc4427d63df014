import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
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
  imports: [MapViewComponent, MatProgressSpinner, NgTemplateOutlet, TranslatePipe],
  template: `
    @defer (on immediate) {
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
    } @error {
      <ng-container [ngTemplateOutlet]="failure" />
    }
    @if (hasFailed()) {
      <ng-container [ngTemplateOutlet]="failure" />
    }
    <ng-template #failure>
      <p class="failure" role="alert">
        <span class="icon-error" aria-hidden="true"></span>
        {{ errorText() }}
      </p>
    </ng-template>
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

  protected readonly hasFailed = signal(false);
}

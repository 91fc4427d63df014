/*
 * Shows requests as pins on a map and reports a pressed one to the parent. The map component
 * delivers its handle when it is ready, and until then both effects return early. After that one
 * effect follows the zoom for the host's label class, while the other puts up the pins and
 * replaces them when the handle or an input it reads changes.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { GeolocationService } from '@core/services/location/location.services';
import { selectOrganisationBounds } from '@core/store/global/global.selectors';
import type { CitizenRequest } from '@models';
import { Store } from '@ngrx/store';
import { MapComponent } from '@shared/map/map.component';
import type { MapHandle } from '@shared/map/map-handle';
import type { LatLngLiteral } from 'leaflet';
import { type CoveredEdges, showPins } from './pins';
import type { PinDefaults } from './request-pin';

export interface PinPress {
  request: CitizenRequest;
  position: LatLngLiteral;
  /**
   * Lets the receiver open a popup on this very map without a reference of its own.
   */
  handle: MapHandle;
}

/** From this zoom on there is room for words beside the pins. */
const labelZoom = 14;

const defaultLocation: LatLngLiteral = { lat: 45.5017, lng: -73.5673 };

/** The town with a pin for each request that has a place. */
@Component({
  selector: 'app-requests-map',
  imports: [MapComponent],
  template: `
    <app-map
      [center]="center()"
      [zoomButtons]="zoomButtons()"
      [errorText]="errorText()"
      (ready)="handle.set($event)"
    />
  `,
  styleUrl: './requests-map.component.scss',
  // The pins are the map library's elements.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.has-labels]': 'labels() && isClose()' },
})
export class RequestsMapComponent {
  readonly requests = input.required<readonly CitizenRequest[]>();
  readonly labels = input(false, { transform: booleanAttribute });
  readonly pinDefaults = input<PinDefaults>({});
  readonly zoomButtons = input(true);
  readonly errorText = input.required<string>();
  /**
   * The effect reads only the function; the pins call it when one gets the focus. So the height of
   * a moving sheet is taken fresh without drawing the pins again.
   */
  readonly coveredEdges = input<() => CoveredEdges>(() => ({ top: 0, bottom: 0 }));
  readonly pinPressed = output<PinPress>();

  protected readonly handle = signal<MapHandle | undefined>(undefined);
  protected readonly isClose = signal(false);
  /**
   * The bounds call the longitude `lon`, the map library `lng`. `bounds` is declared further down,
   * which works because the function runs at the first read and not when the field is set.
   */
  protected readonly center = computed(() => {
    const center = this.bounds()?.center;
    return center ? { lat: center.lat, lng: center.lon } : defaultLocation;
  });

  private readonly bounds = inject(Store).selectSignal(selectOrganisationBounds);
  private readonly geolocation = inject(GeolocationService);
  /**
   * Handed over by hand, as `showOwnPosition` runs outside an injection context, where
   * `takeUntilDestroyed` cannot find it by itself.
   */
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    effect((onCleanup) => {
      const handle = this.handle();
      if (!handle) return;
      const { map } = handle;
      const watchZoom = () => this.isClose.set(map.getZoom() >= labelZoom);
      map.on('zoomend', watchZoom);
      onCleanup(() => map.off('zoomend', watchZoom));
    });
    effect((onCleanup) => {
      const handle = this.handle();
      if (!handle) return;
      // What `showPins` returns is its own teardown. Old pins and their `moveend` listener are
      // therefore gone before new ones come, and an open popup is closed along with them.
      onCleanup(
        showPins(handle, this.requests(), this.pinDefaults(), this.coveredEdges(), (request, position) =>
          this.pinPressed.emit({ request, position, handle }),
        ),
      );
    });
  }

  /** Moves to where the citizen is; without a position the map stays. */
  showOwnPosition(zoom: number): void {
    if (!this.handle()) return;
    this.geolocation
      .getCurrentPosition()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((position) => position && this.handle()?.map.setView(position, zoom));
  }
}

/*
 * Shows the requests handed in by the parent as markers on a map bounded by the organisation's
 * area. The map is drawn once the bounds are known, and its handle then arrives in a signal. An
 * effect ties that handle, the list and the filter together: when one of them changes, the old
 * markers go and new ones are set. Pressing a marker opens the request in a dialog.
 */
import { Breakpoints } from '@angular/cdk/layout';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { selectOrganisation } from '@core/store/global/global.selectors';
import type { ClassicRequest } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { MapComponent } from '@shared/map/map.component';
import type { MapHandle } from '@shared/map/map-handle';
import type { MapOptions } from 'leaflet';
import { ViewRequestDialogComponent } from '../detail/view-request-dialog.component';
import { idOf, placeOfRequest, type RequestStatusFilter } from '../request-rules';

/** Texts come from citizens: they go into the map as text only. */
const asText = (text: string): HTMLElement => {
  const element = document.createElement('span');
  // Leaflet would read a plain string as HTML. As textContent, a name such as <b>Lamp</b> appears
  // with its brackets and makes no element.
  element.textContent = text;
  return element;
};

/** The public requests around the citizen, on a map that stays in town. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'request-near-me',
  imports: [MapComponent, TranslatePipe],
  template: `
    @if (isSmallScreen()) {
      <button type="button" class="back" (click)="onCloseOrBackWardClick()">
        <span class="icon-caret-left" aria-hidden="true"></span>
        {{ 'requests.near-me.back' | translate }}
      </button>
    }
    <header>
      <h1>{{ 'requests.near-me.request-near-me' | translate }}</h1>
      @if (!isSmallScreen()) {
        <button
          type="button"
          class="nuvik-icon-button icon-close"
          [attr.aria-label]="'common.close' | translate"
          (click)="onCloseOrBackWardClick()"
        ></button>
      }
    </header>
    @if (area(); as area) {
      <app-map
        [center]="area.center"
        [zoom]="area.zoom"
        [minZoom]="area.minZoom"
        [options]="area.options"
        [errorText]="'requests.create.step-description.map.errors.loading' | translate"
        (ready)="handle.set($event)"
      />
    }
  `,
  styles: `
    @use 'mixins';

    :host {
      display: flex;
      flex-direction: column;
      gap: 16px;
      height: calc(100dvh - 150px);
      min-height: 360px;
    }

    /* Clear of the bar below the page. */
    @include mixins.phone {
      :host {
        height: calc(100dvh - 192px - var(--safe-bottom));
      }
    }

    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 16px;
    }

    h1 {
      font-size: var(--text-title);
    }

    .back {
      @include mixins.touch-area;

      display: inline-flex;
      align-items: center;
      align-self: flex-start;
      gap: 8px;
      min-height: 32px;
      font-weight: 700;
    }

    app-map {
      flex: 1;
      border: 1px solid var(--line);
      border-radius: var(--radius);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestNearMeComponent {
  readonly requestNearMeList = input.required<readonly ClassicRequest[]>();
  /**
   * May be left out; addMarkers() then treats it as ALL.
   */
  readonly requestNearMeFilter = input<RequestStatusFilter>();
  readonly closeOrBackWardClick = output<boolean>();

  private readonly dialog = inject(MatDialog);
  private readonly organisation = inject(Store).selectSignal(selectOrganisation);

  protected readonly isSmallScreen = injectMediaQuery(Breakpoints.XSmall);
  protected readonly handle = signal<MapHandle | undefined>(undefined);
  /**
   * Gathers what the map needs from the organisation. While there are no bounds it is undefined,
   * and the template draws no map.
   */
  protected readonly area = computed(() => {
    const { bounds, mapZoom } = this.organisation();
    if (!bounds) return undefined;
    const { center, southWest, northEast } = bounds;
    // Leaflet wants the corners as latitude, then longitude. A viscosity of 1 makes the edge
    // solid, so the map cannot be dragged beyond it.
    const options: MapOptions = {
      maxBounds: [
        [southWest.lat, southWest.lon],
        [northEast.lat, northEast.lon],
      ],
      maxBoundsViscosity: 1,
    };
    // The organisation says lon where Leaflet says lng. Without its own zoom figures the map
    // starts at 15 and can be zoomed out to 13.
    return {
      center: { lat: center.lat, lng: center.lon },
      zoom: mapZoom?.initial ?? 15,
      minZoom: mapZoom?.min ?? 13,
      options,
    };
  });

  constructor() {
    // The signals read inside addMarkers() count as dependencies too, so a new list or filter also
    // runs this again. The cleanup runs before the next round and on destroy, which keeps markers
    // from piling up.
    effect((onCleanup) => {
      const handle = this.handle();
      if (handle) onCleanup(this.addMarkers(handle));
    });
  }

  /**
   * Serves both the back button of small screens and the close button of larger ones; the value is
   * true in either case.
   */
  protected onCloseOrBackWardClick(): void {
    this.closeOrBackWardClick.emit(true);
  }

  /** Answers how to take them away again. */
  private addMarkers({ leaflet, map }: MapHandle): () => void {
    const filter = this.requestNearMeFilter() ?? 'ALL';
    // One group holds the markers of this round, so that a single remove() takes them off
    // together.
    const markers = leaflet.layerGroup().addTo(map);
    for (const request of this.requestNearMeList()) {
      const place = placeOfRequest(request);
      // Leaves out requests without a place and, unless the filter is ALL, those whose status
      // differs from it.
      if (!place || (filter !== 'ALL' && request.status !== filter)) continue;
      const { name } = request.subject;
      const marker = leaflet.marker(place, { alt: name });
      // The popup serves as the trigger: opening it, by mouse or keyboard, opens the dialog.
      // Tooltip and popup each get their own element, since one element cannot be in two places.
      marker
        .bindTooltip(asText(name))
        .bindPopup(asText(name), { closeButton: false })
        .on('popupopen', () =>
          this.dialog
            .open(ViewRequestDialogComponent, { data: { id: idOf(request) } })
            .afterClosed()
            // An open popup would only close at the next press.
            .subscribe(() => marker.closePopup()),
        )
        .addTo(markers);
    }
    return () => markers.remove();
  }
}

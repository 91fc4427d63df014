import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { privateSettings } from '@environments';
import { TranslateService } from '@ngx-translate/core';
import * as leaflet from 'leaflet';
import type { MapHandle } from './map-handle';

/** The map proper, with its library and style sheet; only `MapComponent` uses it, which loads it on demand. */
@Component({
  selector: 'app-map-view',
  template: '',
  styleUrl: './map-view.component.scss',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'region', '[attr.aria-label]': 'texts()["common.map.label"]' },
})
export class MapViewComponent {
  readonly center = input.required<leaflet.LatLngLiteral>();
  readonly zoom = input.required<number>();
  readonly minZoom = input.required<number>();
  readonly maxZoom = input.required<number>();
  readonly attribution = input.required<string>();
  readonly zoomButtons = input.required<boolean>();
  readonly options = input.required<leaflet.MapOptions>();
  readonly ready = output<MapHandle>();
  readonly failed = output();

  protected readonly texts = toSignal<Record<string, string>, Record<string, string>>(
    inject(TranslateService).stream(['common.map.label', 'common.map.zoomIn', 'common.map.zoomOut']),
    { initialValue: {} },
  );

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly map = signal<leaflet.Map | undefined>(undefined);

  constructor() {
    afterNextRender(() => {
      try {
        const map = this.createMap();
        this.map.set(map);
        this.ready.emit({ map, leaflet });
      } catch (error) {
        console.error('The map cannot be drawn:', error);
        this.failed.emit();
      }
    });
    effect(() => {
      const center = this.center();
      const zoom = this.zoom();
      // A new map stands there already, or where its page has moved it since.
      untracked(this.map)?.setView(center, zoom, { animate: false });
    });
    effect((onCleanup) => {
      const map = this.map();
      if (!map || !this.zoomButtons()) return;
      const buttons = leaflet.control.zoom({
        position: 'topright',
        zoomInTitle: this.texts()['common.map.zoomIn'],
        zoomOutTitle: this.texts()['common.map.zoomOut'],
      });
      buttons.addTo(map);
      onCleanup(() => buttons.remove());
    });
  }

  private createMap(): leaflet.Map {
    leaflet.Icon.Default.imagePath = '/assets/images/';
    const map = leaflet.map(this.element, {
      center: this.center(),
      zoom: this.zoom(),
      ...this.options(),
      zoomControl: false,
    });
    map.attributionControl.setPrefix(false);
    leaflet
      .tileLayer(privateSettings.mapTileUrl, {
        minZoom: this.minZoom(),
        maxZoom: this.maxZoom(),
        attribution: this.attribution(),
        // Makers of maps ask for it.
        referrerPolicy: 'strict-origin-when-cross-origin',
      })
      .addTo(map);

    // Dialogs and sheets give a map its size only after it is drawn.
    const sizes = new ResizeObserver(() => map.invalidateSize());
    sizes.observe(this.element);
    this.destroyRef.onDestroy(() => {
      sizes.disconnect();
      map.remove();
    });
    return map;
  }
}

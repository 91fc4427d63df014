import type * as Leaflet from 'leaflet';

/** A map on screen, with the library that drew it: pages take both from here, as neither loads before the first map. */
export interface MapHandle {
  readonly map: Leaflet.Map;
  readonly leaflet: typeof Leaflet;
}

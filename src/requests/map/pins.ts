import type { CitizenRequest } from '@models';
import type { MapHandle } from '@shared/map/map-handle';
import type { LatLngLiteral, Map as LeafletMap, Marker } from 'leaflet';
import { positionOf } from '../request-rules';
import { createPin, type PinDefaults } from './request-pin';

interface Place {
  request: CitizenRequest;
  position: LatLngLiteral;
}

/** More pins than these hide one another, and a phone no longer moves them smoothly. */
const crowd = 200;
const spacing = 48;

/** Of a crowd, those in sight that have room. Closer to the ground there is room for each. */
const thinOut = (places: Place[], map: LeafletMap): Place[] => {
  if (places.length <= crowd) return places;
  const area = map.getBounds().pad(0.2);
  const hasRoomForAll = map.getZoom() >= map.getMaxZoom();
  const taken = new Set<string>();
  return places.filter(({ position }) => {
    const { x, y } = map.project(position).divideBy(spacing).floor();
    const isFree = hasRoomForAll || !taken.has(`${x} ${y}`);
    taken.add(`${x} ${y}`);
    return isFree && area.contains(position);
  });
};

/** In a crowd, only a pin that has no other where its words would stand keeps them. */
const nameWhereThereIsRoom = (pins: Marker[], map: LeafletMap): void => {
  const points = pins.map((pin) => map.project(pin.getLatLng()));
  pins.forEach((pin, index) => {
    const { x, y } = points[index];
    const hasRoom = !points.some((other) => other.x > x && other.x < x + 180 && Math.abs(other.y - y) < 36);
    pin.getElement()?.classList.toggle('is-unnamed', !hasRoom);
  });
};

/** How much of the map lies under other parts of the page, in pixels from each edge. */
export interface CoveredEdges {
  top: number;
  bottom: number;
}

/** Keeps a pin on the map for each request that has a place, until it is stopped. */
export const showPins = (
  { leaflet, map }: MapHandle,
  requests: readonly CitizenRequest[],
  defaults: PinDefaults,
  coveredEdges: () => CoveredEdges,
  press: (request: CitizenRequest, position: LatLngLiteral) => void,
): (() => void) => {
  const places = requests.flatMap((request): Place[] => {
    const position = positionOf(request);
    return position ? [{ request, position }] : [];
  });
  const pins = new Map<Place, Marker>();

  /** The library itself knows of nothing that lies over the map. */
  const bringIntoSight = (position: LatLngLiteral) => {
    const { top, bottom } = coveredEdges();
    map.panInside(position, { paddingTopLeft: [14, top + 34], paddingBottomRight: [14, bottom] });
  };
  const draw = ({ request, position }: Place): Marker => {
    const icon = leaflet.divIcon({
      html: createPin(request, defaults),
      className: 'custom-div-icon',
      iconSize: [28, 34],
      iconAnchor: [14, 34],
    });
    const name = `${request.category?.name ?? ''} R ${request.requestId}`.trim();
    return leaflet
      .marker(position, { icon, riseOnHover: true, autoPanOnFocus: false })
      .on('click', () => press(request, position))
      .on('keypress', ({ originalEvent }) => originalEvent.key === 'Enter' && press(request, position))
      .on('add', ({ target }) => {
        const pin: HTMLElement = target.getElement();
        pin.setAttribute('aria-label', name);
        pin.addEventListener('focus', () => bringIntoSight(position));
      })
      .addTo(map);
  };
  const update = () => {
    const shown = new Set(thinOut(places, map));
    for (const [place, pin] of pins) {
      if (shown.has(place)) continue;
      pin.remove();
      pins.delete(place);
    }
    for (const place of shown) if (!pins.has(place)) pins.set(place, draw(place));
    if (places.length > crowd) nameWhereThereIsRoom([...pins.values()], map);
  };

  update();
  map.on('moveend', update);
  return () => {
    map.off('moveend', update);
    map.closePopup();
    for (const pin of pins.values()) pin.remove();
  };
};

import type { CitizenRequest } from '@models';
import { getMarkerBackgroundColor } from '../request-rules';

const svg = 'http://www.w3.org/2000/svg';

const add = (parent: Element, name: string, attributes: Record<string, string>): Element => {
  const element = document.createElementNS(svg, name);
  for (const [attribute, value] of Object.entries(attributes)) element.setAttribute(attribute, value);
  return parent.appendChild(element);
};

const drawings = new Map<string, string>();

/** The pin of a colour as an address of a picture: a thousand pins of a few categories are decoded a few times. */
const drawPin = (outline: string, fill: string): string => {
  const known = drawings.get(outline);
  if (known) return known;
  const root = document.createElementNS(svg, 'svg');
  // Room for the shadow around the 26 by 33 of the pin itself.
  for (const [name, value] of [
    ['viewBox', '-5 -1 36 42'],
    ['width', '78'],
    ['height', '91'],
  ])
    root.setAttribute(name, value);
  const filter = add(root, 'filter', { id: 's', x: '-50%', y: '-50%', width: '200%', height: '200%' });
  add(filter, 'feDropShadow', { dx: '0', dy: '4', stdDeviation: '2', 'flood-opacity': '0.25' });
  add(root, 'path', {
    d: 'M13 1C6.4 1 1 6.3 1 12.9 1 21 9.2 26.2 13 32c3.8-5.8 12-11 12-19.1C25 6.3 19.6 1 13 1z',
    fill,
    stroke: outline,
    'stroke-width': '1.5',
    filter: 'url(#s)',
  });
  const address = `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(root))}`;
  drawings.set(outline, address);
  return address;
};

/** How a pin looks whose category says nothing of it. */
export interface PinDefaults {
  icon?: string;
  color?: string;
}

/** What stands on the map for a request; its texts are the gateway's and go in as text only. */
export const createPin = ({ category, requestId }: CitizenRequest, defaults: PinDefaults): HTMLElement => {
  const color = category?.color || defaults.color;
  const outline = color || '#ccc';
  const pin = document.createElement('span');
  const picture = document.createElement('img');
  picture.src = drawPin(outline, getMarkerBackgroundColor(color));
  picture.alt = '';
  const icon = document.createElement('span');
  icon.className = `${category?.icon || defaults.icon || ''} marker-icon`;
  icon.style.color = outline;
  const label = document.createElement('span');
  label.className = 'label';
  label.append(category?.name ?? '', document.createElement('br'), `R ${requestId ?? ''}`);
  pin.append(picture, icon, label);
  return pin;
};

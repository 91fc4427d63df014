import type { Town } from '../town';
import { corvane } from './corvane';
import { kestrin } from './kestrin';
import { lorimont } from './lorimont';
import { orlac } from './orlac';
import { ostravel } from './ostravel';
import { portHarrow } from './port-harrow';
import { qora } from './qora';
import { tessaloup } from './tessaloup';
import { valPerdu } from './val-perdu';

export const towns: Town[] = [
  corvane,
  kestrin,
  lorimont,
  orlac,
  ostravel,
  portHarrow,
  tessaloup,
  qora,
  valPerdu,
];

export const townByTag = (tag: string | undefined) => towns.find((town) => town.tag === tag);

import { registerLocaleData } from '@angular/common';
import localeFr from '@angular/common/locales/fr-CA';

registerLocaleData(localeFr, 'fr');

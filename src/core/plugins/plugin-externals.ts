import * as overlay from '@angular/cdk/overlay';
import * as portal from '@angular/cdk/portal';
import * as matBadge from '@angular/material/badge';
import * as matButton from '@angular/material/button';
import * as matCard from '@angular/material/card';
import * as matCheckbox from '@angular/material/checkbox';
import * as matCore from '@angular/material/core';
import * as matDatepicker from '@angular/material/datepicker';
import * as matDialog from '@angular/material/dialog';
import * as matFormField from '@angular/material/form-field';
import * as matIcon from '@angular/material/icon';
import * as matInput from '@angular/material/input';
import * as matMenu from '@angular/material/menu';
import * as matPaginator from '@angular/material/paginator';
import * as matSpinner from '@angular/material/progress-spinner';
import * as matSort from '@angular/material/sort';
import * as matTable from '@angular/material/table';
import * as matTooltip from '@angular/material/tooltip';
import * as browser from './libraries/browser';
import * as cdk from './libraries/cdk';
import * as common from './libraries/common';
import * as core from './libraries/core';
import * as forms from './libraries/forms';
import * as http from './libraries/http';
import * as router from './libraries/router';
import * as rxjs from './libraries/rxjs';
import * as translate from './libraries/translate';
import * as tslib from './libraries/tslib';

/**
 * The program's own libraries under the names by which plug-ins ask for them.
 *
 * The bundler keeps whatever is offered here of a library in the chunk where the program itself has that
 * library. So those of the first page offer only what the files in ./libraries list; lengthen the lists
 * with an eye on the size of the first load.
 */
export const pluginExternals = {
  'ng.core': core,
  'ng.common': common,
  'ng.forms': forms,
  'ng.router': router,
  rxjs,
  tslib,
  'ng.cdk': cdk,
  'ng.portal': portal,
  'ngx-translate.core': translate,
  // The framework leaves animations to the browser, so there is no library of its own for them.
  'ng.browser-animations': browser,
  'ng.http': http,
  'ng.overlay': overlay,
  'mat.button': matButton,
  'mat.table': matTable,
  'mat.icon': matIcon,
  'mat.menu': matMenu,
  'mat.tooltip': matTooltip,
  'mat.dialog': matDialog,
  'mat.paginator': matPaginator,
  'mat.checkbox': matCheckbox,
  'mat.card': matCard,
  'mat.formfield': matFormField,
  'mat.input': matInput,
  'mat.spinner': matSpinner,
  'mat.badge': matBadge,
  'mat.sort': matSort,
  'mat.datepicker': matDatepicker,
  'mat.core': matCore,
};

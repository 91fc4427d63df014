import * as a11y from '@angular/cdk/a11y';
import * as bidi from '@angular/cdk/bidi';
import * as coercion from '@angular/cdk/coercion';
import * as collections from '@angular/cdk/collections';
import * as keycodes from '@angular/cdk/keycodes';
import * as layout from '@angular/cdk/layout';
import * as overlay from '@angular/cdk/overlay';
import * as platform from '@angular/cdk/platform';
import * as portal from '@angular/cdk/portal';
import * as scrolling from '@angular/cdk/scrolling';
import * as common from '@angular/common';
import * as http from '@angular/common/http';
import * as core from '@angular/core';
import * as forms from '@angular/forms';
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
import * as browser from '@angular/platform-browser';
import * as router from '@angular/router';
import * as translate from '@ngx-translate/core';
import * as rxjs from 'rxjs';
import * as tslib from 'tslib';

/** The program's own libraries under the names by which plug-ins ask for them. */
export const pluginExternals = {
  'ng.core': core,
  'ng.common': common,
  'ng.forms': forms,
  'ng.router': router,
  rxjs,
  tslib,
  'ng.cdk': {
    ...a11y,
    ...bidi,
    ...coercion,
    ...collections,
    ...keycodes,
    ...layout,
    ...platform,
    ...scrolling,
  },
  'ng.portal': portal,
  'ngx-translate.core': translate,
  // The framework animates through the browser itself, without a library of its own.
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

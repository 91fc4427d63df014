export { CdkTrapFocus, FocusMonitor, LiveAnnouncer } from '@angular/cdk/a11y';
export { Directionality } from '@angular/cdk/bidi';
export { coerceBooleanProperty, coerceNumberProperty } from '@angular/cdk/coercion';
export { SelectionModel } from '@angular/cdk/collections';
export { BreakpointObserver, Breakpoints } from '@angular/cdk/layout';
export { Platform } from '@angular/cdk/platform';

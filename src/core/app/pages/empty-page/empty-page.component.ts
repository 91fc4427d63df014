import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Stands for a page of the route table that the program does not have yet. */
@Component({ selector: 'app-empty-page', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class EmptyPageComponent {}

/*
 * Shows a translated message, centred in the window, with a link home. `routerLink` navigates
 * within the running program, so the way back needs no reload and the class needs no code.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-not-found',
  imports: [RouterLink, TranslatePipe],
  template: `
    <h1>{{ 'pages.notFound.notFound' | translate }}</h1>
    <a class="nuvik-button" routerLink="/">{{ 'pages.notFound.backHome' | translate }}</a>
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 24px;
      min-height: 100vh;
      padding: 24px;
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotFoundComponent {}

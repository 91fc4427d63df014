import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { environment } from '@environments';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { EmbeddedPageComponent } from '@shared/embedded-page/embedded-page.component';

/** The public calendar of a town that keeps it on an outside site. */
@Component({
  selector: 'app-iframe-calendar',
  imports: [EmbeddedPageComponent, TranslatePipe],
  template: `<app-embedded-page [address]="calendarUrl" [title]="'pages.calendar.title' | translate" />`,
  styles: `
    app-embedded-page {
      height: clamp(600px, 100vh, 1200px);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IframeCalendarComponent {
  protected readonly calendarUrl =
    inject(TranslateService).getCurrentLang() === 'fr'
      ? environment.OSTRAVEL_CALENDAR_FR_URL
      : environment.OSTRAVEL_CALENDAR_EN_URL;
}

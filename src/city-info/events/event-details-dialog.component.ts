import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { Capacitor } from '@capacitor/core';
import { injectReport } from '@core/services/analytics/report';
import { EventsService } from '@core/services/events/events.service';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import { privateSettings } from '@environments';
import type { CalendarEvent } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { PhoneDocumentsService } from '@shared/files/phone-documents.service';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { InlineHtmlPipe } from '@shared/pipes/inline-html.pipe';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { firstValueFrom } from 'rxjs';
import { withStamp } from './calendar-file';
import { EventCategoryComponent } from './event-category.component';
import { describePeriod } from './event-dates';
import { FirstLetterUppercasePipe } from './first-letter-uppercase.pipe';

/** All about one event, with the way there and a file for the citizen's own calendar. */
@Component({
  selector: 'app-event-details-dialog',
  imports: [
    DialogTitleComponent,
    EventCategoryComponent,
    FallbackImgDirective,
    FirstLetterUppercasePipe,
    InlineHtmlPipe,
    RichTextComponent,
    TranslatePipe,
  ],
  templateUrl: './event-details-dialog.component.html',
  styleUrl: './event-details-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventDetailsDialogComponent {
  protected readonly dialogRef = inject(MatDialogRef);
  private readonly events = inject(EventsService);
  private readonly documents = inject(PhoneDocumentsService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly window = inject(WINDOW);
  private readonly report = injectReport('Calendar Interaction');

  protected readonly event = inject<{ event: CalendarEvent }>(MAT_DIALOG_DATA).event;
  protected readonly addToCalendarLoading = signal(false);
  protected readonly period = computed(() => describePeriod(this.event, this.translate.currentLang()));
  protected readonly mapLink = this.findMapLink(this.event.location ?? '');

  constructor() {
    // A stray Escape does not close it, a press beside it does.
    this.dialogRef.disableClose = true;
    this.dialogRef
      .backdropClick()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.dialogRef.close());
  }

  protected async addToCalendar(): Promise<void> {
    if (this.addToCalendarLoading()) return;
    this.addToCalendarLoading.set(true);
    const { _id, title } = this.event;
    this.report('Download_Event_Ics', `Download ICS: ${title}`);
    try {
      const now = new Date();
      const calendar = withStamp(await firstValueFrom(this.events.getEventItemICS(_id)), now);
      if (!Capacitor.isNativePlatform()) this.download(`${title}.ics`, calendar);
      else if (await this.documents.mayWrite())
        void this.documents.saveAndOpen({
          name: `${title.replace(/\s+/g, '_')}_${now.getTime()}.ics`,
          data: calendar,
          isText: true,
          contentType: 'text/calendar',
        });
    } catch (error) {
      console.error(error);
      this.messages.failure(error, 'common.errors.download-error');
    } finally {
      this.addToCalendarLoading.set(false);
    }
  }

  private download(name: string, calendar: string): void {
    const link = this.window.document.createElement('a');
    link.href = `data:text/calendar;charset=utf-8,${encodeURIComponent(calendar)}`;
    link.download = name;
    link.click();
  }

  private findMapLink(place: string): string {
    const query = encodeURIComponent(place);
    const { userAgent } = this.window.navigator;
    if (/Android/i.test(userAgent)) return `geo:0,0?q=${query}`;
    return /iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i.test(userAgent)
      ? `maps://?q=${query}`
      : privateSettings.mapSearchUrl + query;
  }
}

import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { injectReport } from '@core/services/analytics/report';
import type { ServiceState } from '@models';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { InlineHtmlPipe } from '@shared/pipes/inline-html.pipe';
import { TimeFormatPipe } from '@shared/pipes/time-format.pipe';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { datesOfWeek, isOverridden, listDays } from './service-rules';

/** All about one municipal service, with its hours of this week. */
@Component({
  selector: 'app-service-state-detail-dialog',
  imports: [
    DialogTitleComponent,
    FallbackImgDirective,
    InlineHtmlPipe,
    RichTextComponent,
    TimeFormatPipe,
    TranslatePipe,
  ],
  templateUrl: './service-state-detail-dialog.component.html',
  styleUrl: './service-state-detail-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ServiceStateDetailDialogComponent {
  protected readonly dialogRef = inject(MatDialogRef);
  protected readonly service = inject<{ service: ServiceState }>(MAT_DIALOG_DATA).service;
  private readonly language = inject(TranslateService).currentLang;
  private readonly today = new Date();

  protected readonly override = isOverridden(this.service) ? this.service.override : undefined;
  protected readonly address = this.writeAddress();
  protected readonly showsHours = this.service.displaySchedules !== false;
  protected readonly days = listDays(this.service, this.today);
  protected readonly week = computed(() => {
    const dates = datesOfWeek(this.today);
    return [dates[0], dates[6]]
      .map((date) => this.write(date, { month: 'long', day: 'numeric' }))
      .join(' - ');
  });

  constructor() {
    injectReport('User Interaction')('Service_Details_Click', 'Service Clicked', {
      service_Clicked: this.service.name,
    });
  }

  protected labelOf(date: Date): string {
    const weekday = this.write(date, { weekday: 'short' }).toUpperCase();
    return `${weekday}, ${this.write(date, { month: 'short', day: 'numeric' })}`;
  }

  private write(date: Date, options: Intl.DateTimeFormatOptions): string {
    return date.toLocaleDateString(`${this.language()}-CA`, options);
  }

  private writeAddress(): string {
    const { number, streetName, direction, city, province, postCode } = this.service.address ?? {};
    const street = [streetName, direction].filter(Boolean).join(' ');
    return [number, street, city, province, postCode].filter(Boolean).join(', ');
  }
}

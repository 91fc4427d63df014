import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { MatTooltip } from '@angular/material/tooltip';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AvatarComponent } from '@features/family';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { SafeHtmlPipe } from '@shared/pipes/safe-html.pipe';
import { QRCodeComponent } from 'angularx-qrcode';
import { formatCardDate } from '../card-date';
import { BarCodeComponent } from '../code/bar-code.component';
import { CardComponent } from './card.component';

/** A relative's card, on whose behalf the citizen acts. */
@Component({
  selector: 'app-family-card',
  imports: [
    AvatarComponent,
    BarCodeComponent,
    LoadingButtonComponent,
    MatProgressSpinner,
    MatTooltip,
    NgTemplateOutlet,
    QRCodeComponent,
    RouterLink,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './card.component.html',
  styleUrl: './card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FamilyCardComponent extends CardComponent {
  protected override readonly isOwn = false;

  protected override subscriptionDate(date: string | undefined): string {
    return formatCardDate(date, this.language(), { year: 'numeric', month: 'short', day: 'numeric' });
  }

  /** One pass at a time for each relative. */
  protected override walletKey(): string {
    return '';
  }

  protected override report(): void {
    // Only what citizens do with cards of their own is counted.
  }

  protected override watch(): void {
    // Nor is the page loaded anew.
  }
}

import { ChangeDetectionStrategy, Component } from '@angular/core';
import { formatCardDate } from '../card-date';
import { CardComponent, cardParts } from './card.component';

/** A relative's card, on whose behalf the citizen acts. */
@Component({
  selector: 'app-family-card',
  imports: cardParts,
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

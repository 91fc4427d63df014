import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { CitizenRequest } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { openRequestInfoDialog } from '../detail/open-request-info-dialog';
import { StateIndicatorComponent } from '../state-indicator/state-indicator.component';

/** One request of a list; a press opens its details. */
@Component({
  selector: 'app-request-card',
  imports: [DatePipe, StateIndicatorComponent, TranslatePipe],
  templateUrl: './request-card.component.html',
  styleUrl: './request-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestCardComponent {
  readonly request = input.required<CitizenRequest>();
  /** The public one tells what was written, the other what it is about. */
  readonly variant = input<'my' | 'public'>('my');

  protected readonly isPublicVariant = computed(() => this.variant() === 'public');

  private readonly dialog = inject(MatDialog);

  protected onCardClick(): void {
    openRequestInfoDialog(this.dialog, this.request());
  }
}

/*
 * Renders one request as a small card with its state, category and a single date. All of it
 * derives from the `request` input; the button merely emits `detailsPressed`, so whoever creates
 * the card decides what opens.
 */
import { DatePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { type CitizenRequest, RequestStateId } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { baseStateOf, getChipBackgroundColor } from '../request-rules';

/** The small card over a pin. */
@Component({
  selector: 'app-request-popup',
  imports: [DatePipe, TranslatePipe],
  template: `
    @let shown = request();
    <div class="row">
      <span class="chip" [style.background-color]="getChipBackgroundColor(stateColor())">
        <span class="dot" [style.background-color]="stateColor()"></span>
        {{ shown.state?.name }}
      </span>
      <button
        type="button"
        class="details icon-caret-right"
        [attr.aria-label]="'user-requests.mobile-page.details' | translate"
        (click)="detailsPressed.emit()"
      ></button>
    </div>
    <p class="name">{{ shown.category?.name }}</p>
    <p class="date">
      @if (isResolved()) {
        {{ 'user-requests.mobile-page.resolved-on' | translate }} {{ shown.resolvedAt | date: 'MM/dd/yy' }}
      } @else {
        {{ 'user-requests.mobile-page.created-on' | translate }} {{ shown.createdAt | date: 'MM/dd/yy' }}
      }
    </p>
  `,
  styleUrl: './request-popup.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestPopupComponent {
  readonly request = input.required<CitizenRequest>();
  readonly detailsPressed = output();

  /**
   * A template reaches only members of its class, so the imported function needs a field.
   */
  protected readonly getChipBackgroundColor = getChipBackgroundColor;
  /**
   * With `||` an empty colour falls back too, which `??` would let through. The dot and the chip's
   * background both start from this value.
   */
  protected readonly stateColor = computed(() => this.request().state?.color || '#ff3b30');
  /**
   * Chooses the date: `resolvedAt` when the base state is Completed, otherwise `createdAt`.
   */
  protected readonly isResolved = computed(
    () => baseStateOf(this.request().state) === RequestStateId.Completed,
  );
}

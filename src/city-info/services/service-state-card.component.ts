import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { ServiceState } from '@models';
import { FallbackImgDirective } from '@shared/images/fallback-img.directive';
import { InlineHtmlPipe } from '@shared/pipes/inline-html.pipe';
import { isOverridden } from './service-rules';

export enum ServiceStateCardSizeMode {
  OVERRIDE = 'OVERRIDE',
  NORMAL = 'NORMAL',
  CAROUSEL = 'CAROUSEL',
}

/** One municipal service and its state right now. Its page listens to clicks on the element itself. */
@Component({
  selector: 'app-service-state-card',
  imports: [FallbackImgDirective, InlineHtmlPipe],
  templateUrl: './service-state-card.component.html',
  styleUrl: './service-state-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.clickable]': 'clickable()',
    '[class.carousel-mode]': 'cardSizeMode() === modes.CAROUSEL',
    '[class.override-mode]': 'cardSizeMode() === modes.OVERRIDE',
    '[attr.role]': 'clickable() ? "button" : null',
    '[attr.tabindex]': 'clickable() ? 0 : null',
    '(keydown.enter)': 'press($event)',
    '(keydown.space)': 'press($event)',
  },
})
export class ServiceStateCardComponent {
  readonly service = input.required<ServiceState>();
  readonly clickable = input(false);
  readonly cardSizeMode = input(ServiceStateCardSizeMode.NORMAL);

  protected readonly modes = ServiceStateCardSizeMode;
  protected readonly status = computed(() => {
    const service = this.service();
    if (!isOverridden(service)) return service.currentStatus;
    return this.cardSizeMode() === ServiceStateCardSizeMode.NORMAL ? undefined : service.override?.status;
  });
  /** A changed service stands among the regular ones without any state. */
  protected readonly nextState = computed(() =>
    isOverridden(this.service()) && this.cardSizeMode() === ServiceStateCardSizeMode.NORMAL
      ? undefined
      : this.service().nextStates?.[0],
  );
  protected readonly band = computed(() => {
    const { override } = this.service();
    if (this.cardSizeMode() !== ServiceStateCardSizeMode.OVERRIDE || !isOverridden(this.service()))
      return undefined;
    const color = override?.status?.color;
    return {
      reason: override?.reason,
      color: color ? `color-mix(in srgb, ${color} 20%, transparent)` : '#fff',
    };
  });

  protected press(event: Event): void {
    if (!this.clickable()) return;
    event.preventDefault();
    (event.currentTarget as HTMLElement).click();
  }
}

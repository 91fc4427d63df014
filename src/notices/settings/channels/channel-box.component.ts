/*
 * Draws the common frame of a channel's settings, with the content of the parent projected below
 * the heading. It keeps no state of its own and does not judge whether the channel works: the
 * parent passes that in.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Icon, type NotificationChannel } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { channelIcons } from '../channel-rules';

/** The frame of one channel: its name, whether it works, and below what it takes. */
@Component({
  selector: 'app-channel-box',
  imports: [TranslatePipe],
  template: `
    <div class="head">
      <span [class]="icon()" aria-hidden="true"></span>
      <h3>{{ 'pages.notificationSettings.channel.name.' + channel() | translate }}</h3>
      <div role="status">
        @if (validated()) {
          <span class="mark">
            <span aria-hidden="true" [class]="checkIcon"></span>
            <span class="mark__text">
              {{ validatedText() || ('pages.notificationSettings.validated' | translate) }}
            </span>
          </span>
        }
      </div>
    </div>
    <ng-content />
  `,
  styleUrl: './channel-box.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'box' },
})
export class ChannelBoxComponent {
  /**
   * The value also ends the translation key of the heading, so a new channel needs a text under
   * that key.
   */
  readonly channel = input.required<NotificationChannel>();
  readonly validated = input(false, { transform: booleanAttribute });
  /**
   * Left empty, it gives way to the general "validated" text.
   */
  readonly validatedText = input('');

  protected readonly checkIcon = Icon.CHECK_CIRCLE;
  /**
   * Undefined for a channel that channelIcons does not list; the heading then stands without an
   * icon class.
   */
  protected readonly icon = computed(() => channelIcons[this.channel()]);
}

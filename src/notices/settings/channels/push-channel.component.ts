/*
 * Shows whether the phone lets push messages through and, in the native app, offers to ask for
 * that permission. The mark, the hint and the button all hang on the same permission signal, so
 * they change together. In a browser there is no button, only a hint of its own. A refusal leads
 * to a warning dialog.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Icon, NotificationChannel } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { injectPushPermission } from '../push-permission';
import { injectValidateChannelDialog } from '../validate-channel-dialog';
import { ChannelBoxComponent } from './channel-box.component';

/** Push messages, which the phone itself has to allow. */
@Component({
  selector: 'app-push-channel',
  imports: [ChannelBoxComponent, TranslatePipe],
  template: `
    <app-channel-box
      [channel]="channel"
      [validated]="permission.isGranted()"
      [validatedText]="'pages.notificationSettings.tabs.channels.PUSH.enabled.label' | translate"
    >
      <p class="hint">
        @if (permission.isGranted()) {
          {{ 'pages.notificationSettings.tabs.channels.PUSH.enabled.hint' | translate }}
        } @else {
          <span aria-hidden="true" [class]="infoIcon"></span>
          {{
            (isNative
              ? 'pages.notificationSettings.tabs.channels.PUSH.disabled.hint'
              : 'pages.notificationSettings.tabs.channels.PUSH.webHint'
            ) | translate
          }}
        }
      </p>
      @if (isNative && !permission.isGranted()) {
        <button type="button" class="nuvik-button" (click)="askNotificationPermission()">
          {{ 'pages.notificationSettings.tabs.channels.PUSH.enable' | translate }}
        </button>
      }
    </app-channel-box>
  `,
  styleUrl: './channel-content.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PushChannelComponent {
  /**
   * Obtained while the component is created, because the function it gives back is called later,
   * after an await, when inject() no longer works.
   */
  private readonly showWarning = injectValidateChannelDialog();

  protected readonly channel = NotificationChannel.PUSH;
  protected readonly infoIcon = Icon.INFO;
  /**
   * A plain value is enough, since the platform cannot change while the app runs.
   */
  protected readonly isNative = Capacitor.isNativePlatform();
  protected readonly permission = injectPushPermission();

  /**
   * Can be reached only from the button, and so only in the native app. The dialog opens for any
   * answer that is not a grant, and what the citizen does in it is not used here.
   */
  protected async askNotificationPermission(): Promise<void> {
    // A phone that was refused once does not ask again; only its settings help.
    if (!(await this.permission.ask())) this.showWarning(NotificationChannel.PUSH).subscribe();
  }
}

import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { openInBrowser } from '@core/services/web-address';
import { TranslatePipe } from '@ngx-translate/core';

const names = ['driversLicense', 'vehicleReg'];

/** The files of a permit, whose addresses come without a scheme: the driver's license first. */
@Component({
  selector: 'app-attachment-links',
  imports: [TranslatePipe],
  template: `
    @for (link of links(); track link.name) {
      <a target="_blank" rel="noopener" [href]="'//' + link.address" (click)="openLink($event, link.address)">
        {{ 'user-permit.' + link.name | translate }}
      </a>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
    }

    a {
      line-height: 28px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AttachmentLinksComponent {
  readonly attachments = input.required<readonly string[]>();

  protected readonly links = computed(() =>
    this.attachments()
      .slice(0, names.length)
      .map((address, index) => ({ address, name: names[index] })),
  );

  /** The phone app has no windows, and its own pages no scheme that the file could share. */
  protected openLink(event: Event, address: string): void {
    if (!Capacitor.isNativePlatform()) return;
    event.preventDefault();
    void openInBrowser(`https://${address}`);
  }
}

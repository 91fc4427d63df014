import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { MessageService } from '@core/services/message/message.service';
import { openInBrowser } from '@core/services/web-address';
import type { OrganisationResource } from '@models';
import { resourceAddress } from './resource-link';

@Component({
  selector: 'app-resource',
  template: `
    <h2>
      @if (resource().icon; as icon) {
        <span aria-hidden="true" [class]="'icon ' + icon"></span>
      }
      {{ resource().name }}
    </h2>
    <p>{{ resource().description }}</p>
    @if (address(); as url) {
      <a
        class="nuvik-button"
        target="_blank"
        rel="noopener noreferrer"
        [href]="url"
        (click)="openLink($event, url)"
        >{{ resource().caption || resource().name }}</a
      >
    }
  `,
  styleUrl: './resource.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'box' },
})
export class ResourceComponent {
  readonly resource = input.required<OrganisationResource>();

  private readonly messages = inject(MessageService);
  protected readonly address = computed(() => resourceAddress(this.resource().link));

  protected async openLink(event: Event, url: string): Promise<void> {
    if (Capacitor.isNativePlatform()) {
      event.preventDefault();
      await openInBrowser(url);
    }
    if (this.resource().onClickMessage) this.messages.success();
  }
}

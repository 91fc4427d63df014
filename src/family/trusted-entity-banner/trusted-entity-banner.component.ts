/*
 * Shows a translated title with an icon and, if the parent gives one, a link to further
 * information; there is no logic beyond the template's conditions.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Tells, above forms that ask for identity data, whom the citizen entrusts them to. */
@Component({
  selector: 'app-trusted-entity-banner',
  imports: [TranslatePipe],
  template: `
    <p>
      <span class="icon-trusted" aria-hidden="true"></span>
      {{ 'nuvik-trusted-entity-banner.title' | translate }}
    </p>
    @if (link(); as link) {
      @if (link.url) {
        <a [href]="link.url">
          {{ link.label || ('nuvik-trusted-entity-banner.learn-more-text' | translate) }}
        </a>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 4px 16px;
      width: 100%;
      padding: 10px 16px;
      border-radius: var(--radius-small);
      background: var(--ground);
      font-size: var(--text-small);
      font-weight: 600;
    }

    p {
      display: flex;
      align-items: center;
      gap: 8px;
    }

    .icon-trusted {
      color: var(--green-strong);
      font-size: 1.25rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TrustedEntityBannerComponent {
  /**
   * Optional as a whole and in its parts. Undefined or an empty url leaves just the title, and an
   * empty label falls back to the translated 'learn more' text, so a url alone is enough for a
   * link.
   */
  readonly link = input<{ url: string; label: string }>();
}

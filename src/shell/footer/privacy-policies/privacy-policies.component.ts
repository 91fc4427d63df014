/*
 * Gives the template the kinds of policy link and the current year, and reports a followed link to
 * analytics under the organisation's name.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { GaService } from '@core/services/analytics/ga.service';
import { selectOrganisationName } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { InlineHtmlPipe } from '@shared/pipes/inline-html.pipe';

/**
 * The keys are the kinds of link; the values go into analytics labels, which thus stay English in
 * every language.
 */
const links = { privacyPolicy: 'Privacy Policy', termsOfUse: 'Terms of Use' } as const;
type LinkKind = keyof typeof links;

@Component({
  selector: 'app-privacy-policies',
  imports: [InlineHtmlPipe, TranslatePipe],
  templateUrl: './privacy-policies.component.html',
  styleUrl: './privacy-policies.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrivacyPoliciesComponent {
  /** Chooses the form of the rights notice. */
  readonly isMobile = input(true, { transform: booleanAttribute });

  private readonly analytics = inject(GaService);
  private readonly organisationName = inject(Store).selectSignal(selectOrganisationName);

  /**
   * `Object.keys` is typed as plain strings, hence the cast.
   */
  protected readonly kinds = Object.keys(links) as LinkKind[];
  protected readonly translateParam = { year: new Date().getFullYear() };

  /** The link itself opens the page. */
  protected navigateToLink(kind: LinkKind): void {
    // Without a name the brackets go too: 'Click on Terms of Use'.
    const name = this.organisationName();
    this.analytics.event('click_link', {
      event_category: 'Navigation',
      event_label: `Click on ${links[kind]}${name ? ` (${name})` : ''}`,
      value: 1,
    });
  }
}

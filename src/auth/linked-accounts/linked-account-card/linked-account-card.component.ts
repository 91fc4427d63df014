/*
 * Shows one provider as a card and opens the account link dialog for it. The label, the expired
 * flag and the image are computed from the provider input, so they follow a new input without
 * further code.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { LinkedAccountState, type SsoProvider } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountLinkDialogComponent } from '../account-link-dialog/account-link-dialog.component';

/** One external provider, with the state of the citizen's account there. */
@Component({
  selector: 'app-linked-account-card',
  imports: [TranslatePipe],
  templateUrl: './linked-account-card.component.html',
  styleUrl: './linked-account-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'box' },
})
export class LinkedAccountCardComponent {
  readonly ssoProvider = input.required<SsoProvider>();

  private readonly dialog = inject(MatDialog);

  protected readonly isExpired = computed(() => this.ssoProvider().state === LinkedAccountState.Expired);
  protected readonly imageUrl = computed(() => {
    const { image } = this.ssoProvider();
    // JSON.stringify quotes the address and escapes quotes inside it, so a bracket or a space does
    // not end the CSS url early.
    return image ? `url(${JSON.stringify(image)})` : 'none';
  });
  /**
   * Only a linked account is offered for editing; any other state, Expired included, gets the link
   * label.
   */
  protected readonly actionButtonLabel = computed(() =>
    this.ssoProvider().state === LinkedAccountState.Linked
      ? 'pages.linkedAccounts.edit'
      : 'pages.linkedAccounts.link',
  );

  protected actionButtonClicked(): void {
    this.dialog.open(AccountLinkDialogComponent, {
      panelClass: 'account-link-dialog',
      width: '37.25rem',
      maxWidth: '90vw',
      autoFocus: false,
      data: this.ssoProvider(),
    });
  }
}

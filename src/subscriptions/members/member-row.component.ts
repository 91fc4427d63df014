/*
 * Lays out a person's picture beside the name, with room for projected content below it, and holds
 * no state beyond its input.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { SubscriptionMember } from '@models';
import { AvatarComponent } from '@shared/avatar/avatar.component';

/** A person with picture and name; what else is said of the person stands below the name. */
@Component({
  selector: 'app-member-row',
  imports: [AvatarComponent],
  template: `
    <app-avatar showsLoading [picture]="member().picture" [size]="32" />
    <div class="text">
      <span class="name">{{ (member().firstName + ' ' + member().lastName).trim() }}</span>
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 10px;
    }

    .text {
      min-width: 0;
    }

    .name {
      display: block;
      font-weight: 500;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MemberRowComponent {
  /**
   * First and last name are joined by a space and then trimmed, so an empty one leaves no stray
   * gap at either end.
   */
  readonly member = input.required<SubscriptionMember>();
}

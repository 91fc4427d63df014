/*
 * Draws one person of a family strip from the values its parent hands in. The class keeps no state
 * of its own and derives just the initials.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AvatarComponent } from '@shared/avatar/avatar.component';

/** One person of a family strip. The page hears its clicks; one whose link is still open has none. */
@Component({
  selector: 'app-family-member-button',
  imports: [AvatarComponent, TranslatePipe],
  templateUrl: './family-member-button.component.html',
  styleUrl: './family-member-button.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FamilyMemberButtonComponent {
  readonly firstName = input('');
  readonly lastName = input('');
  readonly picture = input<string>();
  readonly active = input(false, { transform: booleanAttribute });
  readonly showWarning = input(false, { transform: booleanAttribute });
  readonly linkStatus = input<'PENDING' | 'INVITED'>();

  /**
   * Spreading a name splits it by code point, so a first character made of two UTF-16 units stays
   * whole. An empty name adds nothing: 'Ana' with '' gives 'A', 'Ana' with 'Berg' gives 'AB'.
   */
  protected readonly initials = computed(() =>
    [this.firstName(), this.lastName()].map((name) => [...(name ?? '')][0] ?? '').join(''),
  );
}

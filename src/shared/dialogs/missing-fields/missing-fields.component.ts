/*
 * Draws a profile icon, a translated message and a list of translated field names. The inputs are
 * all required and carry translation keys, so a parent passes keys rather than finished words.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The part of a dialog that tells what a profile lacks. */
@Component({
  selector: 'app-missing-fields',
  imports: [TranslatePipe],
  template: `
    <span class="profile icon-user-profile" aria-hidden="true"><span class="mark">!</span></span>
    <p>{{ message() | translate }}</p>
    <ul class="fields">
      @for (field of fields(); track $index) {
        <li>{{ texts() + field | translate }}</li>
      }
    </ul>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 16px;
      text-align: center;
    }

    .profile {
      position: relative;
      color: var(--slate);
      font-size: 4rem;
    }

    .mark {
      position: absolute;
      right: -8px;
      bottom: 0;
      width: 28px;
      height: 28px;
      border: 2px solid var(--surface);
      border-radius: 50%;
      background: var(--error-text);
      color: #fff;
      font: 700 1rem / 24px var(--font);
    }

    .fields {
      color: var(--error-text);
      font-weight: 600;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MissingFieldsComponent {
  readonly message = input.required<string>();
  /**
   * Each entry is appended to texts() as it stands before the translation: 'profile.' and 'phone'
   * look up 'profile.phone', and no dot is put in between. Entries are tracked by position, so a
   * duplicate is simply drawn twice.
   */
  readonly fields = input.required<readonly string[]>();
  /** The key that the names of the fields begin with. */
  readonly texts = input.required<string>();
}

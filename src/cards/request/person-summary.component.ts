/*
 * Shows the picture, name, sex, birth date and, if wanted, the address held by a request's form.
 * The template reads the form's raw value whenever the view is checked, while the picture and the
 * birth date are signals that follow the form input. The form is read and never written.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { formatAddress } from '@shared/forms/format-address';
import { defaultAvatar } from '@shared/pictures/default-avatar';
import { formatCardDate } from '../card-date';
import type { CardRequestForm } from './card-request-form';

/** The person that a card is asked for; projected content stands in the place of the address. */
@Component({
  selector: 'app-person-summary',
  imports: [TranslatePipe],
  template: `
    @let person = form().getRawValue();
    <img alt="demo-avatar" [src]="picture()" (error)="picture.set(defaultAvatar)" />
    <div class="facts">
      <p class="name">{{ person.firstName }} {{ person.lastName }}</p>
      <p>
        <span>{{ 'user-cards.create.steps.information.sex' | translate }}:</span>
        {{ person.sex ? ('user-cards.create.steps.confirmation.' + person.sex | translate) : '' }}
      </p>
      <p>
        <span>{{ birthDateLabel() | translate }}:</span>
        {{ birthDate() }}
      </p>
      @if (showAddress()) {
        <p>
          <span>{{ 'user-cards.create.steps.confirmation.address' | translate }}:</span>
          {{ person.address ? formatAddress(person.address, '') : '' }}
        </p>
      }
    </div>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: flex-start;
      gap: 16px 20px;
      padding: 20px;
      border: 1px solid var(--line);
      border-radius: var(--radius);
    }

    img {
      flex: none;
      width: 80px;
      height: 80px;
      border-radius: 50%;
      object-fit: cover;
    }

    .facts {
      display: grid;
      flex: 1 1 180px;
      gap: 4px;
      min-width: 0;
      overflow-wrap: anywhere;
    }

    .name {
      font-size: var(--text-lead);
      font-weight: 700;
    }

    span {
      color: var(--text-muted);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PersonSummaryComponent {
  readonly form = input.required<CardRequestForm>();
  /**
   * A translation key, since the template translates it.
   */
  readonly birthDateLabel = input.required<string>();
  readonly showAddress = input(false, { transform: booleanAttribute });

  /**
   * Kept as a signal so that the birth date is written anew when the language changes.
   */
  private readonly language = inject(TranslateService).currentLang;

  /**
   * The template reaches only members of the class, so the imported value and function are
   * repeated here.
   */
  protected readonly defaultAvatar = defaultAvatar;
  protected readonly formatAddress = formatAddress;
  /**
   * Starts from the form's picture, or the default one when that is missing or empty. The template
   * sets the default when loading fails, and a new form input starts over. Should the default fail
   * too, setting the same value changes nothing, so it does not load in a loop.
   */
  protected readonly picture = linkedSignal(() => this.form().value.picture || defaultAvatar);
  /**
   * Recomputed for a new form or language. A change inside the same form does not trigger it,
   * because a form's value is not a signal.
   */
  protected readonly birthDate = computed(() => formatCardDate(this.form().value.birthDate, this.language()));
}

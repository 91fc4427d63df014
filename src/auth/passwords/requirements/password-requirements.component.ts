import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';
import { map, startWith, switchMap } from 'rxjs';

interface Requirement {
  /** The last part of the text's key. */
  key: string;
  isMet: (control: FormControl<string>) => boolean;
}

const passwordRequirements: readonly Requirement[] = [
  { key: 'number', isMet: ({ value }) => /[0-9]/.test(value) },
  { key: 'uppercase', isMet: ({ value }) => /[A-Z]/.test(value) },
  { key: 'lowercase', isMet: ({ value }) => /[a-z]/.test(value) },
  { key: 'length', isMet: ({ value }) => value.length >= 8 },
];

/** What a confirmation has to do. */
export const matchRequirement: readonly Requirement[] = [{ key: 'match', isMet: ({ valid }) => valid }];

/** Ticks off what a password fulfils. Feedback only: the rules of the form decide. */
@Component({
  selector: 'app-password-requirements',
  imports: [TranslatePipe],
  templateUrl: './password-requirements.component.html',
  styleUrl: './password-requirements.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PasswordRequirementsComponent {
  readonly control = input.required<FormControl<string>>();
  /** For the field to name as its description. */
  readonly id = crypto.randomUUID();
  readonly requirements = input(passwordRequirements);

  private readonly state = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(undefined),
          map(() => ({ control })),
        ),
      ),
    ),
  );

  /** Nothing is judged before the first edit. */
  protected readonly items = computed(() => {
    const control = this.state()?.control;
    return this.requirements().map(({ key, isMet }) => ({
      key,
      isMet: control?.dirty ? isMet(control) : undefined,
    }));
  });
}

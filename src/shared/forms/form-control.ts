import {
  type AfterContentChecked,
  booleanAttribute,
  ChangeDetectorRef,
  computed,
  DestroyRef,
  Directive,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  type AbstractControl,
  type ControlValueAccessor,
  NgControl,
  type ValidationErrors,
} from '@angular/forms';
import type { Subscription } from 'rxjs';

const states = ['invalid', 'valid', 'pristine', 'dirty', 'touched'] as const;

/** An empty field may be in order, yet there is nothing in it to approve of. */
const isFilled = (value: unknown) => value !== null && value !== undefined && value !== '' && value !== false;

/**
 * What all form controls of the kit share: a control is the value accessor of the form binding written on
 * its own element, and mirrors the state of the bound control as signals and style classes.
 * `Native` is what else a page hears under `change`, when the native notification leaves the control.
 */
@Directive()
export abstract class FormControlBase<Value, Native = never>
  implements ControlValueAccessor, AfterContentChecked
{
  readonly disableMessages = input(false, { transform: booleanAttribute });
  // eslint-disable-next-line @angular-eslint/no-input-rename -- the form disables the control too
  readonly disabledInput = input(false, { alias: 'disabled', transform: booleanAttribute });
  /** Shows the page's errors also while the field itself has none to show. */
  readonly forceErrors = input(false, { transform: booleanAttribute });
  // eslint-disable-next-line @angular-eslint/no-output-rename, @angular-eslint/no-output-native -- named like the native event
  readonly changeOutput = output<Value | Native>({ alias: 'change' });

  /** Ties the native element to its label. */
  readonly id = crypto.randomUUID();

  protected readonly value = signal<Value | undefined>(undefined);
  /** The value the form holds; of several controls on one binding, only the one used knows it otherwise. */
  protected readonly boundValue = signal<unknown>(undefined);
  protected readonly errors = signal<ValidationErrors | null>(null);
  protected readonly stateClasses = signal('');
  protected readonly showsError = signal(false);
  protected readonly showsMessages = computed(() => this.showsError() || this.forceErrors());
  protected readonly isDisabled = computed(() => this.disabledInput() || this.disabledByForm());

  protected onChange?: (value: Value) => void;
  protected onTouched?: () => void;

  protected readonly binding = inject(NgControl, { optional: true, self: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly disabledByForm = signal(false);
  private mirrored?: AbstractControl | null;
  private mirror?: Subscription;

  constructor() {
    if (this.binding) this.binding.valueAccessor = this;
  }

  /** The binding finds its control after this element is created, and the page may exchange it later. */
  ngAfterContentChecked(): void {
    const control = this.binding?.control;
    // Silent updates raise no event, so each redraw reads the state too.
    if (control) this.readState(control);
    if (control === this.mirrored) return;
    this.mirrored = control;
    this.mirror?.unsubscribe();
    this.mirror = control?.events.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      this.readState(control);
      // The page's messages depend on the same state.
      this.changeDetector.markForCheck();
    });
  }

  writeValue(value: Value): void {
    this.value.set(value);
  }

  registerOnChange(onChange: (value: Value) => void): void {
    this.onChange = onChange;
  }

  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }

  setDisabledState(disabled: boolean): void {
    this.disabledByForm.set(disabled);
  }

  /** Takes a value that the citizen chose; without a form binding nobody is told. */
  protected choose(value: Value): void {
    this.edit(value);
    if (this.onChange) this.onTouched?.();
  }

  /** The same while the citizen is still at it: too early to speak of errors. */
  protected edit(value: Value): void {
    this.value.set(value);
    if (!this.onChange) return;
    this.changeOutput.emit(value);
    this.onChange(value);
  }

  private readState(control: AbstractControl): void {
    const classes = states.filter((state) => control[state]);
    this.stateClasses.set([...classes, ...(isFilled(control.value) ? ['filled'] : [])].join(' '));
    this.showsError.set(control.touched && control.invalid);
    this.boundValue.set(control.value);
    this.errors.set(control.errors);
  }
}

import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  input,
  output,
  type Signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TextControlBase } from '../text-control';
import { HelpPopoverComponent } from './help-popover.component';

/** A mask is a list of one-character patterns and fixed characters. */
interface TextMask {
  mask: (RegExp | string)[];
  guide?: boolean;
  showMask?: boolean;
}

/** The length of a ten-digit number written as "(123) 456-7890". */
const phoneLength = 14;

@Component({
  selector: 'app-form-input',
  imports: [HelpPopoverComponent, TranslatePipe],
  templateUrl: './form-input.component.html',
  styleUrl: './form-input.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormInputComponent extends TextControlBase {
  readonly label = input('');
  readonly hideLabel = input(false, { transform: booleanAttribute });
  readonly placeholder = input<string>();
  readonly type = input('text');
  readonly autocompleteLabel = input<string>();
  readonly inputmode = input<string>();
  readonly mask = input<TextMask>();
  readonly maxLength = input(99999999);
  readonly pattern = input<string>();
  readonly hint = input<string>();
  /** The id of words beside the field that belong to it. */
  readonly describedById = input<string>();
  readonly popoverTitle = input<string>();
  readonly popoverBody = input<string>();
  readonly appendButtonIcon = input<string>();
  /** Names the appended icon for those who cannot see it. */
  readonly appendButtonLabel = input<string>();
  readonly validation = input(true, { transform: booleanAttribute });

  readonly blurEvent = output<FocusEvent>();
  readonly buttonIconClick = output<MouseEvent>();

  protected readonly autocomplete: Signal<string | undefined> = this.autocompleteLabel;
  protected readonly isPhone = computed(() => this.type() === 'phone');
  protected readonly shownPlaceholder = computed(() => {
    if (this.hideLabel()) return this.placeholder();
    return this.isPhone() ? this.label() || this.placeholder() : this.placeholder() || this.label();
  });
  protected readonly shownMaxLength = computed(() => (this.isPhone() ? phoneLength : this.maxLength()));
  protected readonly describedBy = computed(() =>
    [this.describedById(), this.hint() && `${this.id}-hint`, !this.disableMessages() && `${this.id}-messages`]
      .filter(Boolean)
      .join(' '),
  );

  /** Puts a previous value back; only the confirm input offers it. */
  protected readonly undo?: { shown: Signal<boolean>; run: () => void };

  constructor() {
    super();
    // The masking code loads with the first field that needs it.
    effect((onCleanup) => {
      const mask = this.mask()?.mask;
      const field = this.native()?.nativeElement;
      if (!mask || !field || this.isPhone()) return;
      const masking = import('@maskito/core').then(({ Maskito }) => new Maskito(field, { mask }));
      onCleanup(() => void masking.then((maskito) => maskito.destroy()));
    });
  }

  protected valueChange(text: string): void {
    this.value.set(text);
    this.changeOutput.emit(text);
    this.onChange?.(text);
    // Some browsers fill in saved passwords without entering the fields, which so are never left.
    if (document.activeElement !== this.native()?.nativeElement) this.onTouched?.();
  }

  protected onBlurEvent(event: FocusEvent): void {
    this.onTouched?.();
    this.blurEvent.emit(event);
  }

  protected buttonIconClicked(event: MouseEvent): void {
    this.buttonIconClick.emit(event);
  }
}

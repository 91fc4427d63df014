import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { TextControlBase } from '../text-control';

export const countWords = (text: string | null | undefined): number =>
  text?.trim() ? text.trim().split(/\s+/).length : 0;

/** The part of a limit from which on the citizen is told. */
const almost = 0.9;

/** A text of several lines that counts, but neither cuts nor validates: limits are the page's. */
@Component({
  selector: 'app-form-textarea',
  imports: [TranslatePipe],
  templateUrl: './form-textarea.component.html',
  styleUrl: './form-textarea.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormTextareaComponent extends TextControlBase {
  readonly label = input<string>();
  readonly placeholder = input<string>();
  readonly rows = input(3);
  readonly charLimit = input<number>();
  readonly wordLimit = input<number>();
  readonly hint = input<string>();
  readonly validation = input(true, { transform: booleanAttribute });
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly blur = output<FocusEvent>();

  protected readonly currentCharactersAmount = computed(() => this.value()?.length ?? 0);
  protected readonly currentWordCount = computed(() => countWords(this.value()));
  protected readonly hasMaxWordError = computed(() => {
    const limit = this.wordLimit();
    return !!limit && this.currentWordCount() > limit;
  });
  /** Changes only where a limit comes near or is passed, so that it is not said after every word. */
  protected readonly limitText = computed(() => {
    const [words, characters] = [this.wordLimit(), this.charLimit()];
    if (words && this.currentWordCount() > words) return { key: 'words-exceeded', max: words };
    if (words && this.currentWordCount() >= almost * words) return { key: 'words-almost-used', max: words };
    // Of too many characters, the page's own message tells.
    const used = this.currentCharactersAmount() / (characters ?? Infinity);
    if (characters && used >= almost && used <= 1) return { key: 'characters-almost-used', max: characters };
    return undefined;
  });
  protected readonly hasMaxLengthError = computed(() => !!this.errors()?.['maxlength']);

  protected onBlur(event: FocusEvent): void {
    this.blur.emit(event);
    this.onTouched?.();
  }
}

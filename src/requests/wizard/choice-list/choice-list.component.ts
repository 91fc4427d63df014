/*
 * Filters the given choices by a search text and emits the one that is picked. The search text is
 * the only state kept here; the selected id comes from the parent. Arrow keys move the focus
 * between the options that are on the page.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { SearchFieldComponent } from '@shared/search-field/search-field.component';

interface ListedChoice {
  _id: string;
  name: string;
  description?: string;
  icon?: string;
}

/**
 * Other keys find no entry here, and moveFocus leaves them to the browser.
 */
const steps: Record<string, number | undefined> = { ArrowDown: 1, ArrowUp: -1 };

/** A list to choose one entry of, with a search above it. */
@Component({
  selector: 'app-choice-list',
  imports: [EmptyStateComponent, SearchFieldComponent, TranslatePipe],
  templateUrl: './choice-list.component.html',
  styleUrl: './choice-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChoiceListComponent<Choice extends ListedChoice> {
  readonly choices = input.required<readonly Choice[]>();
  readonly selectedId = input<string>();
  /** Keys of texts, like the two below. */
  readonly placeholder = input.required<string>();
  readonly label = input.required<string>();
  readonly emptyTexts = input.required<string>();
  readonly selected = output<Choice>();

  protected readonly searchQuery = signal('');
  /**
   * An empty search matches every choice, since any text includes ''. Surrounding blanks are
   * dropped, so ' Road ' finds 'road works'.
   */
  protected readonly filtered = computed(() => {
    const searched = this.searchQuery().trim().toLowerCase();
    return this.choices().filter(({ name, description = '' }) =>
      [name, description].some((text) => text.toLowerCase().includes(searched)),
    );
  });

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected moveFocus(event: Event): void {
    const step = steps[(event as KeyboardEvent).key];
    if (!step) return;
    event.preventDefault();
    const options = [...this.element.querySelectorAll<HTMLElement>('[role=option]')];
    // Past either end the index finds nothing and the focus stays. From an element that is no
    // option, indexOf gives -1, so ArrowDown reaches the first option.
    options[options.indexOf(event.target as HTMLElement) + step]?.focus();
  }
}

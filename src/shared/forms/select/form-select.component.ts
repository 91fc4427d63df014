/*
 * Lets the user pick one of several options from a dropdown, by mouse or keyboard, and passes its
 * value to the form. Values from the form enter through `writeValue`, while a choice, including
 * the preselected one, leaves through `select`. The text in the box is computed from the value,
 * the options and a label of its own, so the options may arrive after the value. The key manager
 * only moves an index; `activate` stores it and scrolls to the option.
 */
import { ListKeyManager } from '@angular/cdk/a11y';
import {
  type AfterContentInit,
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  input,
  type OnDestroy,
  signal,
  viewChild,
} from '@angular/core';
import { FormControlBase } from '../form-control';
import { SelectDropdownComponent } from './select-dropdown.component';
import type { SelectOption } from './select-option';

@Component({
  selector: 'app-form-select',
  imports: [SelectDropdownComponent],
  templateUrl: './form-select.component.html',
  styleUrl: './form-select.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormSelectComponent<Value>
  extends FormControlBase<Value>
  implements AfterContentInit, OnDestroy
{
  readonly options = input<readonly SelectOption<Value>[]>();
  readonly label = input<string>();
  readonly placeholder = input<string>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly hideLabel = input(false, { transform: booleanAttribute });
  readonly selectedOnInit = input<Value>();

  protected readonly activeIndex = signal(-1);

  /** A label that no option gives: set by the page, or written along with the value. */
  private readonly ownLabel = signal<string | undefined>(undefined);
  /**
   * An empty label counts as none, hence `||`: a written { value: 'n', label: '' } shows the label
   * of the option "n".
   */
  protected readonly shownLabel = computed(
    () => this.ownLabel() || this.options()?.find(({ value }) => value === this.value())?.label,
  );
  protected readonly labelValue = computed(() => this.shownLabel() || this.placeholder() || this.label());

  private readonly injector = inject(Injector);
  private readonly dropdown = viewChild.required(SelectDropdownComponent);
  private readonly box = viewChild.required<ElementRef<HTMLButtonElement>>('box');
  /**
   * The items carry just the label that the type-ahead searches. The manager knows positions and
   * not values, so its index has to be looked up in `options`.
   */
  private readonly keys = new ListKeyManager(
    computed(() => (this.options() ?? []).map(({ label }) => ({ getLabel: () => label }))),
    this.injector,
  )
    .withTypeAhead()
    .withHomeAndEnd()
    .withPageUpDown();

  constructor() {
    super();
    this.keys.change.subscribe((index) => this.activate(index));
  }

  ngAfterContentInit(): void {
    // After the form's first write, and outside the redraw that the answer to the form would disturb.
    queueMicrotask(() => this.preselect());
  }

  ngOnDestroy(): void {
    this.keys.destroy();
  }

  /** The form may give a plain value, or a pair of value and label; an empty one clears the box. */
  override writeValue(input: Value | SelectOption<Value>): void {
    const pair = this.isPair(input) ? input : undefined;
    // Set on every write, even to undefined, or the label of an earlier pair would outlive its
    // value.
    this.ownLabel.set(pair?.label);
    super.writeValue(pair ? pair.value : (input as Value));
  }

  select(option: SelectOption<Value>): void {
    // A listed option is found again by its value, so its label can follow later changes of the
    // list. One from elsewhere has to keep its label here.
    this.ownLabel.set(this.options()?.includes(option) ? undefined : option.label);
    this.choose(option.value);
    this.hideDropdown();
  }

  setLabel(text: string): void {
    this.ownLabel.set(text);
  }

  toggleDropdown(): void {
    if (this.dropdown().showing()) this.hideDropdown();
    else this.showDropdown();
  }

  showDropdown(): void {
    if (this.isDisabled()) return;
    // Not every browser gives a clicked button the focus, and the keys go to the box.
    this.box().nativeElement.focus();
    this.dropdown().show();
    const chosen = this.options()?.findIndex(({ value }) => value === this.value()) ?? -1;
    // This moves the manager without a `change` event, so `activate` has to be called as well.
    // With no chosen option both get -1.
    this.keys.updateActiveItem(chosen);
    this.activate(chosen);
  }

  hideDropdown(): void {
    this.dropdown().hide();
  }

  protected onKeydown(event: KeyboardEvent): void {
    if (event.ctrlKey || event.metaKey) return;
    const isShowing = this.dropdown().showing();
    // During a type-ahead a space belongs to the search, as in "New York", and does not confirm.
    const confirms = event.key === 'Enter' || (event.key === ' ' && !this.keys.isTyping());
    if (event.key === 'Tab') this.hideDropdown();
    else if (confirms) {
      event.preventDefault();
      const option = this.options()?.[this.activeIndex()];
      if (!isShowing) this.showDropdown();
      else if (option) this.select(option);
      else this.hideDropdown();
    } else {
      const opens = ['ArrowDown', 'ArrowUp'].includes(event.key);
      if (!isShowing && (opens || event.key.length === 1)) this.showDropdown();
      // An arrow that opens the list does no more, so the chosen option stays the active one. A
      // letter that opens it also starts the search.
      if (isShowing || !opens) this.keys.onKeydown(event);
      // The manager has not seen an arrow that opened the list, so the page would scroll.
      if (opens) event.preventDefault();
    }
  }

  private preselect(): void {
    const written = this.value();
    // The two differ when the form wrote a pair: it then holds the whole object while `written` is
    // the bare value, which `select` below hands back to it.
    if (written && written === this.boundValue()) return;
    const start = written || this.selectedOnInit();
    const option = this.options()?.find(({ value }) => value === start);
    if (option) this.select(option);
  }

  private activate(index: number): void {
    this.activeIndex.set(index);
    // An option of a list just opened is not in the document before the next rendering. The
    // injector is passed because this runs outside an injection context.
    afterNextRender(
      () => document.getElementById(`${this.id}-${index}`)?.scrollIntoView({ block: 'nearest' }),
      { injector: this.injector },
    );
  }

  /**
   * An option's value may itself be an object with a `value` field; if it is found among the
   * options, it is a plain value and no pair.
   */
  private isPair(input: unknown): input is SelectOption<Value> {
    return (
      typeof input === 'object' &&
      input !== null &&
      'value' in input &&
      !this.options()?.some(({ value }) => value === input)
    );
  }
}

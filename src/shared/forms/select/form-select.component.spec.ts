/*
 * Runs the select inside a page that binds it to a form control, and looks at the text in its box,
 * the value in the form and the changes it reports. The helper `open` lets a test prepare the page
 * before it waits for the rendering, so that first values and the preselection can be tried as
 * well as later writes.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { FormSelectComponent } from './form-select.component';
import type { SelectOption } from './select-option';

@Component({
  imports: [FormSelectComponent, ReactiveFormsModule],
  template: `
    <app-form-select
      placeholder="Choose"
      [formControl]="control"
      [options]="options()"
      [selectedOnInit]="start"
      (change)="changes.push($event)"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PageComponent {
  readonly control = new FormControl<unknown>(null);
  /**
   * The 0 is here because it is falsy: it must still find its option and show "None".
   */
  readonly options = signal<SelectOption[]>([
    { value: 'n', label: 'North' },
    { value: 0, label: 'None' },
  ]);
  start?: unknown;
  readonly changes: unknown[] = [];
}

describe('FormSelectComponent', () => {
  const open = async (setUp?: (page: PageComponent) => void) => {
    const fixture = TestBed.createComponent(PageComponent);
    const page = fixture.componentInstance;
    setUp?.(page);
    await fixture.whenStable();
    const shown = async () => {
      await fixture.whenStable();
      return fixture.nativeElement.querySelector('[role=combobox]').textContent.trim();
    };
    return { page, shown };
  };

  it('shows whatever the form writes later, and nothing after a reset', async () => {
    const { page, shown } = await open();
    // A label written along with a value wins, unless it is empty; then the option with that value
    // gives the text. A value with neither shows the placeholder.
    const written: [unknown, string][] = [
      ['n', 'North'],
      [0, 'None'],
      [{ value: 'x', label: 'Elsewhere' }, 'Elsewhere'],
      [{ value: 'n', label: '' }, 'North'],
      ['unknown', 'Choose'],
      ['n', 'North'],
    ];
    for (const [value, text] of written) {
      page.control.setValue(value);
      expect(await shown()).toBe(text);
    }
    page.control.reset();
    expect(await shown()).toBe('Choose');
    // What the form writes is no choice of the user, so nothing may come out as a change.
    expect(page.changes).toEqual([]);
  });

  it('shows a value whose option arrives after it', async () => {
    const { page, shown } = await open((page) => page.control.setValue('late'));
    page.options.set([{ value: 'late', label: 'Late' }]);
    expect(await shown()).toBe('Late');
  });

  // The columns are the value written first, `selectedOnInit`, the value the form ends with, and
  // whether that was reported. In the second row the form holds the whole pair until the select
  // answers with "n"; in the third there is nothing to correct, so the 0 is ignored.
  it.each([
    ['the first choice of the page', null, 'n', 'n', true],
    ['a written pair, of which the form keeps the value', { value: 'n', label: 'Old name' }, 0, 'n', true],
    ['a plain value, which the form already holds', 'n', 0, 'n', false],
    ['no option for the first choice', null, 'missing', null, false],
  ])('starts with %s', async (_, written, start, value, isReported) => {
    const { page } = await open((page) => {
      page.control.setValue(written);
      page.start = start;
    });
    expect([page.control.value, page.control.dirty]).toEqual([value, isReported]);
    expect(page.changes).toEqual(isReported ? [value] : []);
  });
});

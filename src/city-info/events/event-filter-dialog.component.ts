import { ChangeDetectionStrategy, Component, computed, inject, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import type { EventCategory } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { FormCheckboxComponent, isTicked } from '@shared/forms/checkbox/form-checkbox.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { SearchFieldComponent } from '@shared/search-field/search-field.component';
import { debounceTime } from 'rxjs';

/** Chooses event categories on a phone. It works on a copy; its page saves the result and then closes it. */
@Component({
  selector: 'app-event-filter-dialog',
  imports: [
    FormCheckboxComponent,
    LoadingButtonComponent,
    MatDialogTitle,
    SearchFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './event-filter-dialog.component.html',
  styleUrl: './event-filter-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventFilterDialogComponent {
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onApply = output<EventCategory[]>();
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onReset = output<EventCategory[]>();
  readonly applyLoading = signal(false);
  readonly resetLoading = signal(false);

  private readonly dialogRef = inject(MatDialogRef);
  private readonly categories = signal(inject<{ categories: EventCategory[] }>(MAT_DIALOG_DATA).categories);
  protected readonly search = signal('');
  private readonly takenSearch = toSignal(toObservable(this.search).pipe(debounceTime(500)), {
    initialValue: '',
  });
  protected readonly shown = computed(() => {
    const search = this.takenSearch().toLowerCase();
    return this.categories().filter(({ title }) => title.toLowerCase().includes(search));
  });
  protected readonly hasChoice = computed(() => this.shown().some(({ favorite }) => favorite));

  closeDialog(): void {
    this.dialogRef.close();
  }

  protected tick({ _id }: EventCategory, change: boolean | Event): void {
    const favorite = isTicked(change);
    this.categories.update((categories) =>
      categories.map((category) => (category._id === _id ? { ...category, favorite } : category)),
    );
  }

  protected apply(): void {
    if (!this.isSaving()) this.onApply.emit(this.categories());
  }

  protected reset(): void {
    if (this.isSaving() || !this.hasChoice()) return;
    this.categories.update((categories) => categories.map((category) => ({ ...category, favorite: false })));
    this.onReset.emit(this.categories());
  }

  private isSaving(): boolean {
    return this.applyLoading() || this.resetLoading();
  }
}

/*
 * Offers the loaded categories as a searchable list and hands the chosen one to the parent. The
 * parent owns the list, the state of its loading and the selection; this component stores none of
 * them. A choice goes up through categorySelected and comes back down as selectedCategory.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type LoadSource, LoadStateComponent } from '@shared/load-state/load-state.component';
import type { RequestCategory } from '../../request-rules';
import { SkeletonLoaderComponent } from '../../skeleton-loader/skeleton-loader.component';
import { ChoiceListComponent } from '../choice-list/choice-list.component';

/**
 * The error is tested first, as a failed load leaves no categories and would otherwise show
 * skeletons for good. An empty array is truthy, so it goes to the choice list and not to the
 * skeletons.
 */
@Component({
  selector: 'app-category-selection',
  imports: [ChoiceListComponent, LoadStateComponent, SkeletonLoaderComponent, TranslatePipe],
  template: `
    <h3>{{ 'category-selection.title' | translate }}</h3>
    <p class="muted">{{ 'category-selection.subtitle' | translate }}</p>
    @if (source().error()) {
      <app-load-state [source]="source()" [errorText]="'category-selection.load-error' | translate" />
    } @else if (categories(); as categories) {
      <app-choice-list
        placeholder="category-selection.input-placeholder"
        label="category-selection.search-label"
        emptyTexts="category-selection.no-results"
        [choices]="categories"
        [selectedId]="selectedCategory()?._id"
        (selected)="categorySelected.emit($event)"
      />
    } @else {
      @for (row of [1, 2, 3, 4]; track row) {
        <app-skeleton-loader height="90px" borderRadius="var(--radius)" />
      }
    }
  `,
  styleUrl: '../step.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CategorySelectionComponent {
  /** Absent until they have loaded. */
  readonly categories = input.required<readonly RequestCategory[] | undefined>();
  /**
   * Goes on to the load state component once it reports an error.
   */
  readonly source = input.required<LoadSource>();
  readonly selectedCategory = input<RequestCategory | null>(null);
  readonly categorySelected = output<RequestCategory>();
}

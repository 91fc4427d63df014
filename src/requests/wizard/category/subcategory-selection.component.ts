/*
 * Shows the category chosen before and lets the citizen pick one of its subcategories. The entries
 * come from the category itself, so nothing loads here. The parent keeps the selection: a pick is
 * emitted and returns through selectedSubcategory.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { RequestSubcategory } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import type { RequestCategory } from '../../request-rules';
import { ChoiceBoxComponent } from '../choice-box/choice-box.component';
import { ChoiceListComponent } from '../choice-list/choice-list.component';

@Component({
  selector: 'app-subcategory-selection',
  imports: [ChoiceBoxComponent, ChoiceListComponent, TranslatePipe],
  template: `
    <h4>{{ 'location-selection.category-title' | translate }}</h4>
    <app-choice-box [name]="selectedCategory().name" />
    <h3>{{ 'subcategory-selection.title' | translate }}</h3>
    <app-choice-list
      placeholder="subcategory-selection.search-placeholder"
      label="subcategory-selection.search-placeholder"
      emptyTexts="subcategory-selection.no-results"
      [choices]="selectedCategory().subCategories"
      [selectedId]="selectedSubcategory()?._id"
      (selected)="subcategorySelected.emit($event)"
    />
  `,
  styleUrl: '../step.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubcategorySelectionComponent {
  /**
   * Required, so this step can be rendered only once a category is chosen. A normalised category
   * has an array of subcategories, empty at worst, which the list can take without a check.
   */
  readonly selectedCategory = input.required<RequestCategory>();
  readonly selectedSubcategory = input<RequestSubcategory | null>(null);
  readonly subcategorySelected = output<RequestSubcategory>();
}

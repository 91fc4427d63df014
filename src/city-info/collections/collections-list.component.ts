/*
 * Draws a section for each day that listMonth returns, with a cartridge for each of its
 * collections. The selected day is there even without collections, and the empty block then says
 * so: with 31 March selected and nothing on it, the list is that one heading and the text below
 * it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { nameDay } from '../days';
import { CollectionCartridgeComponent } from './collection-cartridge.component';
import { listMonth, type WasteCollection } from './collection-rules';

/** The collections of the selected day and of the rest of its month. */
@Component({
  selector: 'app-collections-list',
  imports: [CollectionCartridgeComponent, TranslatePipe],
  template: `
    @for (group of groupedCollections(); track group.day.getTime()) {
      <section>
        <h2>{{ nameDay(group.day, language()) }}</h2>
        @for (collection of group.entries; track collection.id) {
          <app-collection-cartridge [collection]="collection" [alwaysShowsAreas]="coversAllAreas()" />
        } @empty {
          <p class="box">
            {{ 'components.collections.collection-cartridge.no-collections' | translate }}
          </p>
        }
      </section>
    }
  `,
  styles: `
    section + section {
      margin-top: 24px;
    }

    h2 {
      margin-bottom: 12px;
      font-size: var(--text-lead);
    }

    p {
      color: var(--text-muted);
      text-align: center;
    }

    app-collection-cartridge + app-collection-cartridge {
      margin-top: 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CollectionsListComponent {
  /**
   * May hold other months too, since listMonth keeps only what falls from the selected day to the
   * end of its month.
   */
  readonly collections = input.required<readonly WasteCollection[]>();
  readonly selectedDate = input.required<Date>();
  /** The citizen has chosen no area, so that each entry has to say whose it is. */
  readonly coversAllAreas = input(false);

  /**
   * A signal that the template reads, so the headings change with the language.
   */
  protected readonly language = inject(TranslateService).currentLang;
  /**
   * Held as a member because the template can call only what the class offers.
   */
  protected readonly nameDay = nameDay;
  protected readonly groupedCollections = computed(() => listMonth(this.collections(), this.selectedDate()));
}

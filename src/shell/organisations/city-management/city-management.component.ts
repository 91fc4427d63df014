/*
 * Lets the citizen choose, reorder and remove cities, while the list itself stays with the parent
 * and changes go through MyCitiesService. Three signals, for editing, swiping and ordering, keep
 * the gestures apart: a city can be chosen only when all are off. Ticked and swiped cities take
 * the same route to removal, which refuses an empty selection or the whole list, and asks for
 * confirmation in edit mode only. When the current city is removed, the first remaining one is
 * emitted as the new choice.
 */
import { DragDropModule, moveItemInArray } from '@angular/cdk/drag-drop';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  Injector,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { GaService } from '@core/services/analytics/ga.service';
import { selectHasOrganisations } from '@core/store/global/global.selectors';
import type { Organisation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DialogsService } from '@shared/dialogs/dialogs.service';
import { DialogSeverity } from '@shared/dialogs/informational-dialog/informational-dialog.component';
import { FormCheckboxComponent, isTicked } from '@shared/forms/checkbox/form-checkbox.component';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { MovableRowDirective, type RowMove } from '@shared/movable-rows/movable-row.directive';
import { MoveArrowsComponent } from '@shared/movable-rows/move-arrows.component';
import { MoveHandleComponent } from '@shared/movable-rows/move-handle.component';
import { filter, from } from 'rxjs';
import { CityCardComponent } from '../city-card/city-card.component';
import { formatOrgNames, type MyCityEntry } from '../my-cities';
import { MyCitiesService } from '../my-cities.service';
import { SwipeAwayDirective } from './swipe-away.directive';

/**
 * Milliseconds during which cities stay unselectable after a swipe has ended.
 */
const settlingTime = 200;

/** "My cities": choose one, put them in order, remove some. */
@Component({
  selector: 'app-city-management',
  imports: [
    CityCardComponent,
    DragDropModule,
    EmptyStateComponent,
    FormCheckboxComponent,
    MovableRowDirective,
    MoveArrowsComponent,
    MoveHandleComponent,
    SwipeAwayDirective,
    TranslatePipe,
  ],
  templateUrl: './city-management.component.html',
  styleUrl: './city-management.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CityManagementComponent {
  readonly selectedOrg = input.required<Organisation>();
  readonly organisations = input.required<MyCityEntry[]>();
  readonly selected = output<MyCityEntry>();

  readonly isEditModeEnabled = signal(false);

  private readonly myCities = inject(MyCitiesService);
  private readonly analytics = inject(GaService);
  private readonly translate = inject(TranslateService);
  private readonly dialogs = inject(DialogsService);
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Each of the two queries is undefined while its button is not rendered, hence the optional
   * calls on their results.
   */
  private readonly editButton = viewChild<ElementRef<HTMLElement>>('edit');
  private readonly cancelButton = viewChild<ElementRef<HTMLElement>>('cancel');

  /** Before the list of all cities is there, nobody can say that the citizen has none. */
  protected readonly hasCities = inject(Store).selectSignal(selectHasOrganisations);
  protected readonly isTicked = isTicked;
  protected readonly isSwiping = signal(false);
  protected readonly isOrdering = signal(false);
  /**
   * Tags of the ticked cities. The set is replaced, never changed in place.
   */
  protected readonly checked = signal<ReadonlySet<string>>(new Set());
  protected readonly isSelectable = computed(
    () => !this.isEditModeEnabled() && !this.isSwiping() && !this.isOrdering(),
  );
  /**
   * Leaves out isSwiping on purpose of the gesture: a swipe that has begun must not switch itself
   * off.
   */
  protected readonly isSwipeEnabled = computed(
    () => Capacitor.isNativePlatform() && !this.isEditModeEnabled() && !this.isOrdering(),
  );

  /**
   * Keeps the ticks; cancelEdit is the one that also clears them.
   */
  disableEditMode(): void {
    this.isEditModeEnabled.set(false);
  }

  cancelEdit(): void {
    this.disableEditMode();
    this.checked.set(new Set());
  }

  /** The pressed button gives way to others, of which one takes over the focus. */
  protected switchEditMode(isOn: boolean): void {
    if (isOn) this.isEditModeEnabled.set(true);
    else this.cancelEdit();
    const next = isOn ? this.cancelButton : this.editButton;
    // The button to focus exists only once the new mode is rendered, so focusing at once would
    // find nothing. The injector is passed because an event handler runs outside an injection
    // context.
    afterNextRender(() => next()?.nativeElement.focus(), { injector: this.injector });
  }

  protected check(tag: string, isChecked: boolean): void {
    // A signal compares by identity: adding to the same set and setting it again would notify
    // nobody.
    const tags = new Set(this.checked());
    if (isChecked) tags.add(tag);
    else tags.delete(tag);
    this.checked.set(tags);
  }

  protected onSelect(city: MyCityEntry): void {
    // Stops the click that follows a swipe, as well as clicks during editing or ordering.
    if (!this.isSelectable()) return;
    this.analytics.event('select_organisation', {
      event_category: 'Organisation Selection',
      event_label: `Selected: ${city.name} from ${this.selectedOrg().name}`,
      value: 1,
    });
    this.selected.emit(city);
  }

  /**
   * Sends the complete new order to the service, not just the one move, and records the event only
   * when the service reports success.
   */
  protected async onMove({ previousIndex, currentIndex }: RowMove): Promise<void> {
    if (previousIndex === currentIndex) return;
    const tags = this.organisations().map(({ tag }) => tag);
    // Changes the array in place, which is harmless to the input because map has made a new one.
    // Moving 0 to 2 turns a, b, c into b, c, a.
    moveItemInArray(tags, previousIndex, currentIndex);
    if (!(await this.myCities.reorder(tags))) return;
    this.analytics.event('Cities_Re_Ordered', {
      event_category: 'Navigation',
      event_label: 'Cities Re-Ordered',
      value: 1,
    });
  }

  protected onDeleteOrgs(): void {
    // Starts from the current list, so a ticked tag that is no longer in it is left out.
    this.startDeleteOrgProcess(this.organisations().filter(({ tag }) => this.checked().has(tag)));
  }

  protected onSwiping(isSwiping: boolean): void {
    if (isSwiping) this.isSwiping.set(true);
    // The click that ends the gesture must not count as a choice.
    else setTimeout(() => this.isSwiping.set(false), settlingTime);
  }

  protected onSwipedAway(city: MyCityEntry): void {
    this.startDeleteOrgProcess([city]);
  }

  /**
   * The order of the tests matters. An empty selection is caught first, so an empty list reports
   * 'noSelection' rather than 'atLeastOne'. Next, at least one city must stay: with a single city
   * in the list, swiping it away is refused. Only then does the mode decide between asking first
   * and deleting directly.
   */
  private startDeleteOrgProcess(cities: MyCityEntry[]): void {
    if (!cities.length) this.refuseDeletion('noSelection');
    else if (cities.length === this.organisations().length) this.refuseDeletion('atLeastOne');
    else if (this.isEditModeEnabled()) this.openDeleteConfirmationDialog(cities);
    else void this.deleteCities(cities);
  }

  private refuseDeletion(reason: 'noSelection' | 'atLeastOne'): void {
    const texts = 'components.city-management.deleteErrors';
    this.dialogs
      .inform({
        title: this.translate.instant(`${texts}.title`),
        body: this.translate.instant(`${texts}.${reason}.body`),
        errorSeverity: DialogSeverity.Error,
      })
      .subscribe();
  }

  private openDeleteConfirmationDialog(cities: MyCityEntry[]): void {
    const texts = 'components.city-management.deleteConfirmation';
    const names = cities.map(({ name = '' }) => name);
    const list = formatOrgNames(names, this.translate.instant('common.and'));
    const question = {
      title: this.translate.instant(`${texts}.title`),
      body: this.translate.instant(`${texts}.body`, { list }),
      isIrrevocable: true,
      // A function, because the edit button is absent while editing and can only be looked up once
      // it is rendered again.
      focusAfter: () => this.editButton()?.nativeElement,
    };
    // Read before the dialog opens: the deletion may make another city the current one, and the
    // event should name the one that was current at the start.
    const current = this.selectedOrg();
    this.dialogs
      .confirmAndDo(question, () => from(this.deleteCities(cities)))
      .pipe(filter((removed) => removed.length > 0))
      .subscribe((removed) =>
        this.analytics.event('City_Deleted', {
          event_category: 'Navigation',
          event_label: 'City Deleted',
          value: 1,
          city: current.name,
          city_deleted: removed.join(', '),
        }),
      );
  }

  /** Answers the tags of the cities that are gone. */
  private async deleteCities(cities: MyCityEntry[]): Promise<string[]> {
    // Taken before the wait, during which the input may change.
    const current = this.selectedOrg();
    const removed = await this.myCities.remove(cities.map(({ tag }) => tag));
    // After a partial success edit mode and ticks remain, so the citizen can see what was left and
    // try again.
    if (removed.length === cities.length) this.cancelEdit();
    // The list on screen still holds the removed cities until the next rendering.
    const next = this.organisations().find(({ tag }) => !removed.includes(tag));
    // With a, b, c in the list, a current, and a and b removed, c is emitted. If another city is
    // current, the choice stays as it is. The component may be gone after the wait, and an output
    // throws when it emits after destruction.
    if (current.tag && removed.includes(current.tag) && next && !this.destroyRef.destroyed)
      this.selected.emit(next);
    return removed;
  }
}

import { LiveAnnouncer } from '@angular/cdk/a11y';
import {
  CdkDrag,
  type CdkDragDrop,
  CdkDragHandle,
  CdkDropList,
  moveItemInArray,
} from '@angular/cdk/drag-drop';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  inject,
  Injector,
  input,
  output,
} from '@angular/core';
import type { Vehicle } from '@features/parking';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

/** The citizen's vehicles: on a wide page to order, star and delete, on a narrow one to open. */
@Component({
  selector: 'app-vehicle-list',
  imports: [CdkDrag, CdkDragHandle, CdkDropList, TranslatePipe],
  templateUrl: './vehicle-list.component.html',
  styleUrl: './vehicle-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VehicleListComponent {
  readonly vehicles = input.required<readonly Vehicle[]>();
  readonly isNarrow = input(false);
  /** While the vendor numbers a new vehicle, the list cannot be sent to it. */
  readonly isLocked = input(false);

  readonly opened = output<Vehicle>();
  readonly deleted = output<Vehicle>();
  readonly starred = output<Vehicle>();
  readonly reordered = output<Vehicle[]>();

  private readonly injector = inject(Injector);
  private readonly announcer = inject(LiveAnnouncer);
  private readonly translate = inject(TranslateService);

  protected drop({ previousIndex, currentIndex }: CdkDragDrop<unknown>): void {
    this.move(previousIndex, currentIndex);
  }

  protected moveBy(event: Event, from: number, step: number): void {
    event.preventDefault();
    const to = from + step;
    const vehicle = this.vehicles()[from];
    if (this.isLocked() || !vehicle || to < 0 || to >= this.vehicles().length) return;
    this.move(from, to);
    const text = { vehicle: this.nameOf(vehicle), position: to + 1, count: this.vehicles().length };
    void this.announcer.announce(this.translate.instant('user-vehicule.moved', text));
    this.keepFocus(event.currentTarget as HTMLButtonElement);
  }

  protected nameOf({ make, model }: Vehicle): string {
    return `${make} ${model}`;
  }

  /** A row that changes place loses the focus, and at the end of the list so does its arrow. */
  private keepFocus(button: HTMLButtonElement): void {
    afterNextRender(
      () => {
        const handle = button.closest('li')?.querySelector('button');
        (button.disabled ? handle : button)?.focus();
      },
      { injector: this.injector },
    );
  }

  private move(from: number, to: number): void {
    const vehicles = [...this.vehicles()];
    moveItemInArray(vehicles, from, to);
    this.reordered.emit(vehicles);
  }
}

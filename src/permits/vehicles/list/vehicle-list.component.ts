import { CdkDrag, CdkDropList, moveItemInArray } from '@angular/cdk/drag-drop';
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Vehicle } from '@features/parking';
import { TranslatePipe } from '@ngx-translate/core';
import { MovableRowDirective, type RowMove } from '@shared/movable-rows/movable-row.directive';
import { MoveArrowsComponent } from '@shared/movable-rows/move-arrows.component';
import { MoveHandleComponent } from '@shared/movable-rows/move-handle.component';

/** The citizen's vehicles: on a wide page to order, star and delete, on a narrow one to open. */
@Component({
  selector: 'app-vehicle-list',
  imports: [
    CdkDrag,
    CdkDropList,
    MovableRowDirective,
    MoveArrowsComponent,
    MoveHandleComponent,
    TranslatePipe,
  ],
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

  protected move({ previousIndex, currentIndex }: RowMove): void {
    const vehicles = [...this.vehicles()];
    moveItemInArray(vehicles, previousIndex, currentIndex);
    this.reordered.emit(vehicles);
  }

  protected nameOf({ make, model }: Vehicle): string {
    return `${make} ${model}`;
  }
}

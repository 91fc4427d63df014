import { CdkDragHandle } from '@angular/cdk/drag-drop';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MovableRowDirective } from './movable-row.directive';

/** Drags the row that it stands in; the arrow keys move it too. */
@Component({
  selector: 'app-move-handle',
  imports: [CdkDragHandle, TranslatePipe],
  template: `
    <button
      type="button"
      class="nuvik-icon-button icon-drag-handle"
      cdkDragHandle
      [disabled]="row.isLocked()"
      [attr.aria-label]="'common.moveRow.handle' | translate: row.place()"
      (keydown.arrowUp)="$event.preventDefault(); row.move(-1)"
      (keydown.arrowDown)="$event.preventDefault(); row.move(1)"
    ></button>
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
    }

    button {
      cursor: grab;
      /* A scrolling list would cut off a ring around it. */
      outline-offset: -2px;
      touch-action: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MoveHandleComponent {
  protected readonly row = inject(MovableRowDirective);
}

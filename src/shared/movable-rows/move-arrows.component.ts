import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { MovableRowDirective } from './movable-row.directive';

/** Moves the row that it stands in without dragging. At the end of the list an arrow rests, and keeps the focus. */
@Component({
  selector: 'app-move-arrows',
  imports: [TranslatePipe],
  template: `
    @for (arrow of arrows; track arrow.name) {
      @let isOff = !row.canMove(arrow.step);
      <button
        type="button"
        class="nuvik-icon-button"
        [class]="'icon-arrow-' + arrow.name"
        [class.is-disabled]="isOff"
        [attr.aria-disabled]="isOff || null"
        [attr.aria-label]="'common.moveRow.' + arrow.name | translate: row.place()"
        (click)="row.move(arrow.step)"
      ></button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
    }

    /* A scrolling list would cut off a ring around it. */
    button {
      outline-offset: -2px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MoveArrowsComponent {
  protected readonly row = inject(MovableRowDirective);
  protected readonly arrows = [
    { name: 'up', step: -1 },
    { name: 'down', step: 1 },
  ];
}

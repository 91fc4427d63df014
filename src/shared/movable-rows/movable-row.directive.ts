import { LiveAnnouncer } from '@angular/cdk/a11y';
import { Directive, inject, input, output } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

interface Place {
  name: string;
  index: number;
  count: number;
}

/** What a drop tells as well. */
export interface RowMove {
  previousIndex: number;
  currentIndex: number;
}

/** A row of an ordered list, which its handle and arrows move by one place. */
@Directive({
  selector: '[appMovableRow]',
})
export class MovableRowDirective {
  readonly place = input.required<Place>({ alias: 'appMovableRow' });
  readonly isLocked = input(false);
  readonly moved = output<RowMove>();

  private readonly announcer = inject(LiveAnnouncer);
  private readonly translate = inject(TranslateService);

  canMove(step: number): boolean {
    const { index, count } = this.place();
    return !this.isLocked() && index + step >= 0 && index + step < count;
  }

  move(step: number): void {
    if (!this.canMove(step)) return;
    const { name, index, count } = this.place();
    this.moved.emit({ previousIndex: index, currentIndex: index + step });
    const text = { name, position: index + step + 1, count };
    void this.announcer.announce(this.translate.instant('common.moveRow.moved', text));
  }
}

import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** Shows or hides the whole toolbar. A page that hides it has to show it again when it closes. */
@Injectable({ providedIn: 'root' })
export class ToolbarVisibilityService {
  private readonly visibility = new BehaviorSubject(true);
  readonly visibility$ = this.visibility.asObservable();

  hideToolbar(): void {
    this.visibility.next(false);
  }

  showToolbar(): void {
    this.visibility.next(true);
  }

  toggleToolbar(): void {
    this.visibility.next(!this.visibility.value);
  }
}

import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterOutlet } from '@angular/router';

@Component({
  selector: 'app-layout-floating-center',
  imports: [RouterOutlet],
  template: '<router-outlet />',
  styles: ':host { display: grid; place-content: center; min-height: 100dvh; padding: 24px 16px; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LayoutFloatingCenterComponent {}

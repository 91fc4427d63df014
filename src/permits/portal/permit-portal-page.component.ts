import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { selectPgPermit } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CitizenPortalComponent } from '@shared/embedded-page/citizen-portal.component';

/** The outside portal where some organisations sell their permits. */
@Component({
  selector: 'app-permit-portal-page',
  imports: [CitizenPortalComponent, TranslatePipe],
  template: `<app-citizen-portal [url]="portal()?.url" [title]="'user-permit.permit' | translate" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PermitPortalPageComponent {
  protected readonly portal = inject(Store).selectSignal(selectPgPermit);
}

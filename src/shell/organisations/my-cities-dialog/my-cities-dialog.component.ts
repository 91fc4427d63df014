import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { startSwitchOrganisationAction } from '@core/store/auth/auth.actions';
import { selectAuthOrg } from '@core/store/auth/auth.selectors';
import { selectOrganisation } from '@core/store/global/global.selectors';
import type { Organisation } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { CityManagementComponent } from '../city-management/city-management.component';
import { CitySearchComponent } from '../city-search/city-search.component';
import { selectMyCities } from '../my-cities';

/** The city selector of phones. */
@Component({
  selector: 'app-my-cities-dialog',
  imports: [CityManagementComponent, CitySearchComponent, DialogTitleComponent, TranslatePipe],
  template: `
    <app-dialog-title isMobileFullScreen [title]="'common.myCities.heading' | translate" (close)="close()" />
    <app-city-search (citySelected)="handleCitySelect($event)" />
    <app-city-management
      [selectedOrg]="currentOrg()"
      [organisations]="organisations()"
      (selected)="handleCitySelect($event)"
    />
  `,
  styles: ':host { display: block; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MyCitiesDialogComponent {
  private readonly store = inject(Store);
  private readonly dialogRef = inject(MatDialogRef);
  private readonly authOrg = this.store.selectSignal(selectAuthOrg);
  private readonly cityManagement = viewChild.required(CityManagementComponent);

  protected readonly currentOrg = this.store.selectSignal(selectOrganisation);
  protected readonly organisations = this.store.selectSignal(selectMyCities);

  protected handleCitySelect(organisation: Organisation): void {
    if (organisation.tag !== this.authOrg()) this.switchTo(organisation);
    this.dialogRef.close();
  }

  protected close(): void {
    const signedIn = this.organisations().find(({ tag }) => tag === this.authOrg());
    if (signedIn && signedIn.tag !== this.currentOrg().tag) this.switchTo(signedIn);
    this.dialogRef.close();
  }

  private switchTo(organisation: Organisation): void {
    this.store.dispatch(startSwitchOrganisationAction({ organisation }));
    this.cityManagement().disableEditMode();
  }
}

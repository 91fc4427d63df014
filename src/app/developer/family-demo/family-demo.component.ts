import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { selectOrganisationConfiguration } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { openAddFamilyMember } from '@features/family';
import { Store } from '@ngrx/store';

/** The ways to add somebody to the family, also the one that no page offers. */
@Component({
  selector: 'app-family-demo',
  template: `
    <main class="page">
      <h1 class="page__title">Add to the family</h1>
      <div class="box">
        <button type="button" class="nuvik-button" (click)="choose()">New or existing user</button>
        <button type="button" class="nuvik-button" (click)="addInOneStep()">In one step</button>
      </div>
    </main>
  `,
  styles: '.box { display: grid; justify-items: start; gap: 16px; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FamilyDemoComponent {
  private readonly injector = inject(Injector);
  private readonly store = inject(Store);
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly orgConfig = this.store.selectSignal(selectOrganisationConfiguration);

  protected choose(): void {
    const [profile, orgConfig] = [this.profile(), this.orgConfig()];
    if (!profile || !orgConfig) return;
    const coreConfig = { maximumFileAttachments: 5 };
    openAddFamilyMember(this.injector, { profile, orgConfig, coreConfig }).subscribe();
  }

  protected addInOneStep(): void {
    openLazyDialog(
      this.injector,
      () =>
        import('../../../family/add-member/one-step/add-family-member-dialog.component').then(
          (m) => m.AddFamilyMemberDialogComponent,
        ),
      { panelClass: ['create-dialog', 'dialog-fills-phone'], data: { profile: this.profile() } },
    ).subscribe();
  }
}

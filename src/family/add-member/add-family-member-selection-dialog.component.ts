/*
 * Offers two ways to add a relative and opens the form for the chosen one. A click is reported,
 * the form's code is loaded, and the form receives the family data that this dialog was given.
 * This dialog then closes, while its subscription to the form lives on to refresh the page's list.
 */
import { ChangeDetectionStrategy, Component, DOCUMENT, inject, Injector, type Type } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { injectReport } from '@core/services/analytics/report';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogTitleComponent } from '@shared/dialogs/dialog-title/dialog-title.component';
import { type AddMemberData, type AddMemberSelectionData, memberDialogSize } from './add-member-data';

/**
 * load is a function so that the code of a form is fetched on the click and not when the choice is
 * shown.
 */
interface Option {
  id: 'add-new-user' | 'add-existing-user';
  icon: string;
  event: string;
  label: string;
  load: () => Promise<Type<unknown>>;
}

/** Asks whether the relative has an account already, and gives way to the form for the one or the other. */
@Component({
  selector: 'app-add-family-member-selection-dialog',
  imports: [DialogTitleComponent, TranslatePipe],
  templateUrl: './add-family-member-selection-dialog.component.html',
  styleUrl: './add-family-member-selection-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddFamilyMemberSelectionDialogComponent {
  private readonly dialog = inject(MatDialogRef);
  private readonly data = inject<AddMemberSelectionData>(MAT_DIALOG_DATA);
  private readonly injector = inject(Injector);
  private readonly report = injectReport('Family Member Selection');
  /** The button on the page, where the keyboard goes on after the form. */
  private readonly opener = inject(DOCUMENT).activeElement;

  protected readonly options: readonly Option[] = [
    {
      id: 'add-new-user',
      icon: 'icon-circle-plus',
      event: 'Add_New_Family_Member',
      label: 'Add family member',
      load: () =>
        import('./new-member/add-new-family-member-dialog.component').then(
          (m) => m.AddNewFamilyMemberDialogComponent,
        ),
    },
    {
      id: 'add-existing-user',
      icon: 'icon-link',
      event: 'Link_existing_Family_Member',
      label: 'Link existing user',
      load: () =>
        import('./existing-member/add-existing-user-dialog.component').then(
          (m) => m.AddExistingUserDialogComponent,
        ),
    },
  ];

  protected onOptionClick({ event, label, load }: Option): void {
    // The callback is kept back: the form gets plain AddMemberData and does not have to know who
    // refreshes the list.
    const { refreshFamilyLinks, ...data } = this.data;
    this.report(event, label);
    // By default the focus would return to what had it before the form opened, which lies in this
    // dialog and is gone by then. The default remains for an opener that is no HTMLElement.
    openLazyDialog<unknown, unknown, AddMemberData>(this.injector, load, {
      ...memberDialogSize,
      data,
      restoreFocus: this.opener instanceof HTMLElement ? this.opener : true,
    }).subscribe((form) => {
      // Must not be tied to the life of this component, which ends while the form is still open.
      // The refresh follows each closing, also a cancelled one.
      form.afterClosed().subscribe(() => refreshFamilyLinks?.());
      // Runs once the form is open, so the choice stays on the screen while the form loads.
      this.closeDialog();
    });
  }

  protected closeDialog(): void {
    this.dialog.close();
  }
}

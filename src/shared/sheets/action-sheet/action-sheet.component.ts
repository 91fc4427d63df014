import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MAT_BOTTOM_SHEET_DATA, MatBottomSheetRef } from '@angular/material/bottom-sheet';

interface BottomSheetAction {
  text: string;
  /** Class of the icon font. */
  icon?: string;
  /** What the opener gets when this entry is chosen. */
  choiceName: string;
}

export interface BottomSheetData {
  actions: BottomSheetAction[];
}

/** A short list of actions; opened with `MatBottomSheet`, it hands back the name of the chosen one. */
@Component({
  selector: 'app-bottom-sheet',
  templateUrl: './action-sheet.component.html',
  styleUrl: './action-sheet.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BottomSheetComponent {
  private readonly sheetRef = inject<MatBottomSheetRef<BottomSheetComponent, string>>(MatBottomSheetRef);
  protected readonly actions = inject<BottomSheetData>(MAT_BOTTOM_SHEET_DATA).actions;

  protected select(choiceName: string): void {
    this.sheetRef.dismiss(choiceName);
  }
}

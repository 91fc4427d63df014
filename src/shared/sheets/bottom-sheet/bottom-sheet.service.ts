/*
 * Creates a sheet around a component, adds both to the application and keeps a list of the open
 * ones. Closing runs through the sheet: its `closed` output brings the call to
 * `removeBottomSheet`, which destroys both.
 */
import { ApplicationRef, createComponent, DOCUMENT, inject, Injectable, type Type } from '@angular/core';
import { logout } from '@core/store/auth/auth.actions';
import { Actions, ofType } from '@ngrx/effects';
import { type BottomSheetConfig, BottomSheetRef } from './bottom-sheet-ref';
import { BottomSheetV2Component } from './bottom-sheet-v2.component';

/** Opens components in sheets that rise from the bottom edge of the screen. */
@Injectable({ providedIn: 'root' })
export class BottomSheetService {
  private readonly application = inject(ApplicationRef);
  private readonly document = inject(DOCUMENT);
  private readonly baseZIndex = 100;
  /** Oldest first; a sheet stays until it has finished closing. */
  private activeBottomSheets: BottomSheetRef[] = [];

  constructor() {
    inject(Actions)
      .pipe(ofType(logout))
      .subscribe(() => this.closeAll());
  }

  open<Content>(component: Type<Content>, config: BottomSheetConfig = {}): BottomSheetRef<Content> {
    const environmentInjector = this.application.injector;
    const content = createComponent(component, { environmentInjector });
    const sheet = createComponent(BottomSheetV2Component, {
      environmentInjector,
      projectableNodes: [[content.location.nativeElement]],
    });
    const ref = new BottomSheetRef(sheet, content);
    // Inputs are set before the views are attached, so the first rendering already has them.
    ref.setData(config.data);
    // `updateConfig` passes over the data and the first snap index. With two sheets open, the
    // third gets 100 + 10 * 2 = 120.
    ref.updateConfig({
      ...config,
      zIndex: config.zIndex || this.baseZIndex + 10 * this.activeBottomSheets.length,
    });
    sheet.setInput('initialSnapIndex', config.initialSnapIndex || 0);

    this.application.attachView(content.hostView);
    this.application.attachView(sheet.hostView);
    this.document.body.append(sheet.location.nativeElement);

    this.activeBottomSheets.push(ref);
    sheet.instance.closed.subscribe(() => this.removeBottomSheet(ref));
    return ref;
  }

  /**
   * Removes the sheet at once, without its closing motion; a repeated call does nothing.
   */
  removeBottomSheet(ref: BottomSheetRef): void {
    if (!this.activeBottomSheets.includes(ref)) return;
    this.activeBottomSheets = this.activeBottomSheets.filter((active) => active !== ref);
    ref.destroy();
  }

  /**
   * This may be a sheet that is still closing.
   */
  getTopSheet(): BottomSheetRef | null {
    return this.activeBottomSheets.at(-1) ?? null;
  }

  closeAll(): void {
    // Reverses a copy, since `reverse` would change the order of the list itself.
    for (const ref of [...this.activeBottomSheets].reverse()) ref.close();
  }
}

import type { ComponentRef } from '@angular/core';
import type { BottomSheetV2Component } from './bottom-sheet-v2.component';

export interface BottomSheetConfig<Data = unknown> {
  /** Heights in percent of the usable screen height, lowest first; [25, 50, 100] when absent. */
  snapPoints?: number[];
  initialSnapIndex?: number;
  /** A tap on the backdrop closes the sheet; true when absent. */
  backdropClose?: boolean;
  /** True when absent: no handle, no dragging. */
  disableHandle?: boolean;
  /** True when absent. Without the backdrop, the page around the sheet stays in use. */
  overlayVisible?: boolean;
  /** A sheet dragged shut returns to its first snap point. */
  preventAutoClose?: boolean;
  zIndex?: number;
  /** The sheet stands above the application's bottom navigation. */
  showUnderTheBottomNav?: boolean;
  /** Becomes the hosted component's `data` input. */
  data?: Data;
}

const updatable = [
  'snapPoints',
  'backdropClose',
  'disableHandle',
  'overlayVisible',
  'preventAutoClose',
  'zIndex',
  'showUnderTheBottomNav',
] as const;

/** The handle of one open sheet. */
export class BottomSheetRef<Content = unknown> {
  constructor(
    readonly containerRef: ComponentRef<BottomSheetV2Component>,
    private readonly contentRef: ComponentRef<Content>,
  ) {}

  get contentInstance(): Content {
    return this.contentRef.instance;
  }

  /** How much of the screen's foot is out of sight. */
  coveredHeight(): number {
    return this.containerRef.instance.coveredHeight();
  }

  close(): void {
    this.containerRef.instance.close();
  }

  toggleFullScreenMode(): void {
    this.containerRef.instance.toggleFullScreenMode();
  }

  setData(data: unknown): void {
    if (data !== undefined && data !== null) this.contentRef.setInput('data', data);
  }

  updateConfig(config: Omit<BottomSheetConfig, 'data' | 'initialSnapIndex'>): void {
    for (const name of updatable) {
      if (config[name] !== undefined) this.containerRef.setInput(name, config[name]);
    }
  }

  destroy(): void {
    this.containerRef.destroy();
    this.contentRef.destroy();
  }
}

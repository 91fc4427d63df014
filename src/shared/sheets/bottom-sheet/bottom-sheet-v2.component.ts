/*
 * Draws a sheet whose height in pixels follows snap points given in percent. The signal `height`
 * is the shared state: dragging, keys, resizing and full screen write it, and the percentage and
 * current snap point are computed from it. The sheet opens shortly after its first render, and
 * once 'closed' it does not open again. `close` only starts the closing motion; `closed` is
 * emitted when that time is over, so that the owner can destroy the sheet.
 */
import { A11yModule } from '@angular/cdk/a11y';
import { createBlockScrollStrategy } from '@angular/cdk/overlay';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { WINDOW } from '@core/services/window';
import { TranslatePipe } from '@ngx-translate/core';
import { nearestSnapIndex, restingSnapIndex } from './snap-points';

const BOTTOM_NAV_HEIGHT = 75;
/**
 * Milliseconds between the start of closing and `closed`. A longer transition in the style sheet
 * would be cut off.
 */
const MOTION = 300;

/** The sheet itself; only `BottomSheetService` creates it, with the hosted component as its content. */
@Component({
  selector: 'app-bottom-sheet-v2',
  imports: [A11yModule, TranslatePipe],
  templateUrl: './bottom-sheet-v2.component.html',
  styleUrl: './bottom-sheet-v2.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[style.z-index]': 'zIndex()',
    '(window:resize)': 'onResize()',
    '(document:keydown.escape)': 'onEscape($event)',
  },
})
export class BottomSheetV2Component {
  /** In percent of the usable height, lowest first. */
  readonly snapPoints = input([25, 50, 100]);
  readonly initialSnapIndex = input(0);
  readonly backdropClose = input(true);
  readonly disableHandle = input(true);
  readonly overlayVisible = input(true);
  readonly preventAutoClose = input(false);
  readonly zIndex = input(100);
  readonly showUnderTheBottomNav = input(false);
  readonly closed = output();

  private readonly window = inject(WINDOW);
  private readonly destroyRef = inject(DestroyRef);
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly probe = viewChild.required<ElementRef<HTMLElement>>('probe');

  protected readonly height = signal(0);
  protected readonly animationState = signal<'void' | 'open' | 'closed'>('void');
  protected readonly isDragging = signal(false);
  protected readonly isFullScreen = signal(false);
  /**
   * An open keyboard ends the lift, which gives the 75 pixels back to the usable height.
   */
  protected readonly isLifted = computed(() => this.showUnderTheBottomNav() && !this.isKeyboardOpen());
  /**
   * Follows the input but can be overwritten: leaving full screen sets it to true, and that lasts
   * until `disableHandle` changes.
   */
  protected readonly hasHandle = linkedSignal(() => !this.disableHandle());
  protected readonly snapIndex = computed(() => nearestSnapIndex(this.percentage(), this.snapPoints()));
  protected readonly headingId = signal<string | null>(null);

  private readonly isKeyboardOpen = signal(false);
  private readonly safeHeight = signal(this.window.innerHeight);
  /**
   * A window of 800 pixels with insets of 50 leaves 750, or 675 when lifted; a snap point of 50
   * percent is then 337.5 pixels high.
   */
  private readonly usableHeight = computed(
    () => this.safeHeight() - (this.isLifted() ? BOTTOM_NAV_HEIGHT : 0),
  );
  private readonly percentage = computed(() => (this.height() / this.usableHeight()) * 100);
  /**
   * Holds back dragging and resizing until the sheet has taken its first height.
   */
  private initialPositionSet = false;
  private lastSnapIndex?: number;
  private startY = 0;
  private hasMoved = false;

  constructor() {
    afterNextRender(() => {
      this.measureWindow();
      this.nameAfterHeading();
      // Both transitions need a start that was on screen.
      setTimeout(() => {
        // The sheet may have been closed during the 50 ms; opening it now would undo that.
        if (this.animationState() === 'closed') return;
        this.animationState.set('open');
        this.moveToSnapPoint(this.initialSnapIndex());
        this.initialPositionSet = true;
      }, 50);
    });
    // A page that lies dimmed behind the sheet stays where it is.
    const pageScroll = createBlockScrollStrategy(inject(Injector));
    // Closing runs the cleanup, so the page scrolls again as soon as the closing motion starts.
    // Destroying the sheet runs it too.
    effect((onCleanup) => {
      if (!this.overlayVisible() || this.animationState() === 'closed') return;
      pageScroll.enable();
      onCleanup(() => pageScroll.disable());
    });
    if (Capacitor.getPlatform() !== 'web') void this.watchKeyboard();
  }

  /**
   * Measured from the sheet's actual place on screen, so the value changes while the sheet moves,
   * and the strip below a lifted sheet is included.
   */
  coveredHeight(): number {
    return this.window.innerHeight - this.body().nativeElement.getBoundingClientRect().top;
  }

  close(): void {
    // A second call must not emit `closed` again.
    if (this.animationState() === 'closed') return;
    this.isDragging.set(false);
    this.animationState.set('closed');
    this.height.set(0);
    setTimeout(() => this.closed.emit(), MOTION);
  }

  toggleFullScreenMode(): void {
    if (this.isFullScreen()) {
      this.isFullScreen.set(false);
      // Whatever the sheet was opened with, it can be dragged from now on.
      this.hasHandle.set(true);
      this.moveToSnapPoint(this.lastSnapIndex ?? this.initialSnapIndex());
    } else {
      this.lastSnapIndex = this.lastSnapIndex ? this.snapIndex() : this.initialSnapIndex();
      this.isFullScreen.set(true);
      this.isDragging.set(false);
      this.height.set(this.usableHeight());
    }
  }

  protected onDragStart(event: PointerEvent): void {
    if (!this.initialPositionSet || !event.isPrimary || event.button !== 0) return;
    // With the pointer captured, moves and the release still arrive here when the finger leaves
    // the handle.
    (event.currentTarget as HTMLElement).setPointerCapture(event.pointerId);
    // The sheet may be caught while it still moves.
    this.height.set(this.body().nativeElement.offsetHeight);
    this.startY = event.clientY;
    this.hasMoved = false;
    this.isDragging.set(true);
  }

  protected onDragMove({ clientY }: PointerEvent): void {
    // An event without vertical movement must not set `hasMoved`, or a tap would count as a drag.
    if (!this.isDragging() || clientY === this.startY) return;
    // Moving up makes `clientY` smaller and the sheet higher: 300 + 500 - 480 = 320. `startY` then
    // moves along, so each event adds only its own distance.
    const height = this.height() + this.startY - clientY;
    this.height.set(Math.min(Math.max(height, 0), this.usableHeight()));
    this.startY = clientY;
    this.hasMoved = true;
  }

  protected onDragEnd(): void {
    if (!this.isDragging()) return;
    this.isDragging.set(false);
    if (this.hasMoved) this.snapToClosestPoint();
    // A tap steps through the snap points, for those who cannot drag.
    else this.moveToSnapPoint((this.snapIndex() + 1) % this.snapPoints().length);
  }

  protected onHandleKey(event: KeyboardEvent): void {
    const last = this.snapPoints().length - 1;
    const steps: Record<string, number | undefined> = {
      ArrowUp: this.snapIndex() + 1,
      ArrowRight: this.snapIndex() + 1,
      ArrowDown: this.snapIndex() - 1,
      ArrowLeft: this.snapIndex() - 1,
      Home: 0,
      End: last,
    };
    const index = steps[event.key];
    // Compared with undefined because Home leads to 0. Other keys keep their usual effect.
    if (index === undefined) return;
    event.preventDefault();
    // An arrow at either end gives an index outside the list, which `moveToSnapPoint` brings back
    // into range.
    this.moveToSnapPoint(index);
  }

  protected onEscape(event: Event): void {
    // Whatever lies above the sheet, a select's list for example, has taken its Escape by now.
    if (event.defaultPrevented || !this.body().nativeElement.contains(event.target as Node)) return;
    // With a backdrop, Escape follows the rule for tapping it; without one, the rule for dragging
    // the sheet shut.
    if (!(this.overlayVisible() ? this.backdropClose() : !this.preventAutoClose())) return;
    event.preventDefault();
    this.close();
  }

  protected onResize(): void {
    this.measureWindow();
    if (!this.initialPositionSet || this.animationState() === 'closed') return;
    if (this.isFullScreen()) this.height.set(this.usableHeight());
    else this.moveToSnapPoint(this.snapIndex());
  }

  private snapToClosestPoint(): void {
    // With points at 25, 50 and 100, a sheet released below 12.5 percent has no resting place and
    // closes, unless `preventAutoClose` sends it back to 25.
    const index = restingSnapIndex(this.percentage(), this.snapPoints());
    if (index !== undefined) this.moveToSnapPoint(index);
    else if (this.preventAutoClose()) this.moveToSnapPoint(0);
    else this.close();
  }

  /**
   * Accepts an index out of range and takes the nearest end; the list must hold at least one
   * point.
   */
  private moveToSnapPoint(index: number): void {
    const snapPoints = this.snapPoints();
    const point = snapPoints[Math.min(Math.max(index, 0), snapPoints.length - 1)];
    this.height.set((point / 100) * this.usableHeight());
  }

  private measureWindow(): void {
    const { paddingTop, paddingBottom } = this.window.getComputedStyle(this.probe().nativeElement);
    // A padding that cannot be read as a number counts as 0, so that no NaN reaches the heights.
    const insets = (parseFloat(paddingTop) || 0) + (parseFloat(paddingBottom) || 0);
    this.safeHeight.set(this.window.innerHeight - insets);
  }

  /** The hosted component's own heading names the sheet. */
  private nameAfterHeading(): void {
    const heading = this.body().nativeElement.querySelector('h1, h2, h3');
    if (!heading) return;
    // An id that the heading already has is kept, since other elements may refer to it.
    heading.id ||= crypto.randomUUID();
    this.headingId.set(heading.id);
  }

  private async watchKeyboard(): Promise<void> {
    const { Keyboard } = await import('@capacitor/keyboard');
    const listeners = await Promise.all([
      Keyboard.addListener('keyboardWillShow', () => this.isKeyboardOpen.set(true)),
      Keyboard.addListener('keyboardWillHide', () => this.isKeyboardOpen.set(false)),
    ]);
    const stop = () => listeners.forEach((listener) => void listener.remove());
    // The sheet may be gone before the plugin has loaded and answered; its listeners are then
    // removed at once.
    if (this.destroyRef.destroyed) stop();
    else this.destroyRef.onDestroy(stop);
  }
}

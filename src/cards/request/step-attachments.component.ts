/*
 * Lets the citizen choose proofs by file or, on Android, by camera, and shows those already there.
 * Both ways end in the same method, which waits for the permitted number of files and then hands
 * the files, the form control and the upload call to the shared uploads. The control belongs to
 * the parent's form and holds the list of proofs, from which the shown tiles are derived. Removing
 * a tile therefore means changing the control's value.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl } from '@angular/forms';
import { Capacitor } from '@capacitor/core';
import { UserCardsService } from '@core/services/cards/user-cards.service';
import { TranslatePipe } from '@ngx-translate/core';
import { takeCameraFile } from '@shared/pictures/camera-file';
import { RichTextComponent } from '@shared/rich-text/rich-text.component';
import { DropZoneComponent } from '@shared/uploads/drop-zone.component';
import { FileTilesComponent } from '@shared/uploads/file-tiles.component';
import { FileUploads } from '@shared/uploads/file-uploads';
import { catchError, firstValueFrom, map, of, startWith, switchMap } from 'rxjs';

/**
 * Used both when the configuration names no maximum and when it cannot be fetched.
 */
const usualMaximum = 10;

/** The proofs that a card request carries. Each file goes out as soon as it is chosen. */
@Component({
  selector: 'app-step-attachments',
  imports: [DropZoneComponent, FileTilesComponent, RichTextComponent, TranslatePipe],
  template: `
    <h3>{{ 'user-cards.create.steps.attachments.heading' | translate }}</h3>
    @if (instructionsStepsAttachments(); as instructions) {
      <app-rich-text class="instructions" [html]="instructions" />
    }
    <p class="caution">
      {{
        'user-cards.create.steps.attachments.requiredNumber' | translate: { number: numberOfAttachments() }
      }}
    </p>
    <h4>{{ 'user-cards.create.steps.attachments.input.label' | translate }}</h4>
    <app-drop-zone (files)="prepareFilesList($event)">
      {{ 'user-cards.create.steps.attachments.input.placeholder' | translate }}
    </app-drop-zone>
    @if (displayCameraButton) {
      <button type="button" class="nuvik-button nuvik-button--lightblue" (click)="takePicture()">
        <span class="icon-camera" aria-hidden="true"></span>
        {{ 'user-cards.create.steps.attachments.input.androidCamera' | translate }}
      </button>
    }
    <div class="caution" aria-live="polite">
      @if (tooManyFiles(); as number) {
        <p class="error">{{ 'user-cards.create.steps.attachments.tooManyFiles' | translate: { number } }}</p>
      }
      <p>{{ 'user-cards.create.steps.attachments.input.restrictions' | translate }}</p>
    </div>
    <h4>{{ 'user-cards.create.steps.attachments.uploaded.label' | translate }}</h4>
    <app-file-tiles
      removable
      [files]="files() ?? []"
      [loading]="loading()"
      (remove)="removeNewFile($event)"
    />
  `,
  styleUrl: './step.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StepAttachmentsComponent {
  readonly attachments = input.required<FormControl<string[]>>();
  readonly numberOfAttachments = input(0);
  /** HTML. */
  readonly instructionsStepsAttachments = input('');

  private readonly cards = inject(UserCardsService);
  private readonly uploads = inject(FileUploads);
  /** Files that are chosen before it is known wait for it. */
  private readonly maximum = firstValueFrom(
    this.cards.getAllCoreConfig().pipe(
      map(({ maximumFileAttachments }) => maximumFileAttachments ?? usualMaximum),
      catchError((error: unknown) => {
        // The failure is logged and replaced by a value, so the promise does not reject and files
        // can still be chosen.
        console.error('Failed to fetch the all core config. Stacktrace:', error);
        return of(usualMaximum);
      }),
    ),
  );

  /**
   * A plain value, as the platform does not change while the app runs.
   */
  protected readonly displayCameraButton = Capacitor.getPlatform() === 'android';
  protected readonly loading = computed(() => this.uploads.running() > 0);
  /** The most files that there may be, once a choice went beyond it. */
  protected readonly tooManyFiles = signal(0);
  /**
   * The events of a control say nothing on subscribing, so startWith makes the files already there
   * show at once, for example on coming back to this step. A different control replaces the
   * earlier subscription. Until the first value the signal is undefined, which the template turns
   * into an empty list.
   */
  protected readonly files = toSignal(
    toObservable(this.attachments).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(undefined),
          map(() => this.uploads.filesOf(control.value)),
        ),
      ),
    ),
  );

  /**
   * The maximum is requested when the component is made, so this usually waits little or not at
   * all. Later calls reuse the same promise.
   */
  protected async prepareFilesList(files: File[]): Promise<void> {
    const maximum = await this.maximum;
    const isTaken = this.uploads.add(files, this.attachments(), {
      maximum,
      // Of the addresses that the service answers with, only the first is kept for each file.
      upload: (file) => this.cards.postCardRequestFile(file).pipe(map(([url]) => [url])),
    });
    // Zero hides the message, because the template shows it only for a number other than 0. With a
    // maximum of 10, a refused choice sets 10, and the next accepted one clears it.
    this.tooManyFiles.set(isTaken ? 0 : maximum);
  }

  /**
   * Removes by position and not by value, so of two equal entries only the chosen one goes.
   * Setting a new array makes the control emit, which refreshes the tiles and the form's validity.
   * The message about too many files goes too, since there is room again.
   */
  protected removeNewFile(position: number): void {
    const control = this.attachments();
    control.setValue(control.value.filter((_, index) => index !== position));
    this.tooManyFiles.set(0);
  }

  protected async takePicture(): Promise<void> {
    // Without a picture nothing happens. With one, it passes through the same limit and upload as
    // a dropped file.
    const picture = await takeCameraFile('nuvik-cardimage');
    if (picture) await this.prepareFilesList([picture]);
  }
}

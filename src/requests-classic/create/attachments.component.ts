import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Capacitor } from '@capacitor/core';
import { selectOrganisationConfiguration } from '@core/store/global/global.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { takeCameraFile } from '@shared/pictures/camera-file';
import { DropZoneComponent } from '@shared/uploads/drop-zone.component';
import { FileTilesComponent } from '@shared/uploads/file-tiles.component';
import { FileUploads } from '@shared/uploads/file-uploads';
import { catchError, map, of, startWith, switchMap } from 'rxjs';
import { isPicture } from '../request-rules';
import { RequestsService } from '../requests.service';
import type { RequestForm } from './request-form';

const usualMaximum = 10;

/** The pictures of a request. Each is uploaded as soon as it is chosen. */
@Component({
  selector: 'app-attachments',
  imports: [DropZoneComponent, FileTilesComponent, TranslatePipe],
  template: `
    <h3>{{ 'requests.create.step-attachments.attachments.label' | translate }}</h3>
    <app-drop-zone (files)="prepareFilesList($event)">
      {{ 'requests.create.step-attachments.attachments.placeholder' | translate }}
    </app-drop-zone>
    @if (displayCameraButton) {
      <button type="button" class="nuvik-button nuvik-button--lightblue" (click)="takePicture()">
        <span class="icon-camera" aria-hidden="true"></span>
        {{ 'requests.create.step-attachments.attachments.androidCamera' | translate }}
      </button>
    }
    <div class="control__hint">
      <p role="status" [class.error]="tooManyFiles()">
        {{
          'requests.create.step-attachments.attachments.tooManyFiles'
            | translate: { number: maxAttachmentsCount() }
        }}
      </p>
      <p>{{ 'requests.create.step-attachments.attachments.restrictions' | translate }}</p>
    </div>
    @if (files().length || loading()) {
      <h3>{{ 'requests.create.step-attachments.uploaded.label' | translate }}</h3>
      <app-file-tiles removable [files]="files()" [loading]="loading()" (remove)="removeNewFile($event)" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
    }

    h3 {
      font-size: var(--text-small);
    }

    .error {
      color: var(--error-text);
      font-weight: 600;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AttachmentsComponent {
  readonly form = input.required<RequestForm>();

  private readonly service = inject(RequestsService);
  private readonly uploads = inject(FileUploads);
  private readonly configuration = inject(Store).selectSignal(selectOrganisationConfiguration);
  private readonly platformMaximum = toSignal(
    this.service.getAllCoreConfig().pipe(
      map(({ maximumFileAttachments }) => maximumFileAttachments),
      catchError((error: unknown) => {
        console.error('Failed to fetch settings:', error);
        return of(undefined);
      }),
    ),
  );

  protected readonly displayCameraButton = Capacitor.getPlatform() === 'android';
  protected readonly maxAttachmentsCount = computed(
    () => this.configuration()?.request?.maxAttachments || this.platformMaximum() || usualMaximum,
  );
  /** The last choice went beyond the limit. */
  protected readonly tooManyFiles = signal(false);
  protected readonly loading = computed(() => this.uploads.running() > 0);

  private readonly addresses = toSignal(
    toObservable(this.form).pipe(
      switchMap(({ controls: { attachments } }) =>
        attachments.valueChanges.pipe(startWith(attachments.value)),
      ),
    ),
    { initialValue: [] },
  );
  protected readonly files = computed(() => this.uploads.filesOf(this.addresses()));

  protected prepareFilesList(files: File[], accepts = isPicture): void {
    const isTaken = this.uploads.add(files, this.form().controls.attachments, {
      maximum: this.maxAttachmentsCount(),
      accepts,
      upload: (file) => this.service.postRequestImage(file),
    });
    this.tooManyFiles.set(!isTaken);
  }

  protected async takePicture(): Promise<void> {
    const picture = await takeCameraFile('nuvik-requestimage');
    // Its name has no extension to judge by.
    if (picture) this.prepareFilesList([picture], () => true);
  }

  protected removeNewFile(position: number): void {
    const { attachments } = this.form().controls;
    attachments.setValue(attachments.value.filter((_, index) => index !== position));
    this.tooManyFiles.set(false);
  }
}

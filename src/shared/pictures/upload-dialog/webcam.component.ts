/*
 * Shows the camera's stream in a video element and hands out still pictures of it as JPEG blobs.
 * The constructor asks for a camera at once; `start` fills `stream` and then the list of cameras,
 * and the video's playing event sets `ready`. The parent waits for `ready`, calls `capture` and
 * gets the picture through `captured`. A camera that cannot be opened leaves the error message in
 * place of the video.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  type OnDestroy,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { WINDOW } from '@core/services/window';
import { TranslatePipe } from '@ngx-translate/core';

/** The live picture of the computer's camera; starts with the one that faces away from the citizen. */
@Component({
  selector: 'app-webcam',
  imports: [TranslatePipe],
  template: `
    @if (failed()) {
      <p class="error" role="alert">{{ 'common.uploadModal.cameraError' | translate }}</p>
    } @else {
      <video
        #video
        autoplay
        muted
        playsinline
        [srcObject]="stream()"
        [attr.aria-label]="'common.uploadModal.cameraView' | translate"
        (playing)="ready.set(true)"
      ></video>
      @if (cameras().length > 1) {
        <button type="button" class="nuvik-inline-button" (click)="switchCamera()">
          {{ 'common.uploadModal.switchCameraButton' | translate }}
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 8px;
    }
    video {
      width: 100%;
      max-height: 320px;
      border-radius: var(--radius);
      background: var(--text);
    }
    .error {
      color: var(--error-text);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WebcamComponent implements OnDestroy {
  readonly captured = output<Blob>();

  /**
   * `capture` does not check this itself: before the video has data its width and height are 0,
   * and the canvas would yield no picture.
   */
  readonly ready = signal(false);

  protected readonly failed = signal(false);
  protected readonly stream = signal<MediaStream | null>(null);
  protected readonly cameras = signal<string[]>([]);

  private readonly devices = inject(WINDOW).navigator.mediaDevices;
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly cameraId = computed(() => this.stream()?.getVideoTracks()[0]?.getSettings().deviceId);
  /**
   * A pending request for the camera cannot be called back, so `start` looks here once it is
   * answered.
   */
  private isDestroyed = false;

  constructor() {
    void this.start({ facingMode: 'environment' });
  }

  ngOnDestroy(): void {
    this.isDestroyed = true;
    this.stop();
  }

  capture(): void {
    const { nativeElement: video } = this.video();
    const canvas = document.createElement('canvas');
    canvas.width = video.videoWidth;
    canvas.height = video.videoHeight;
    canvas.getContext('2d')?.drawImage(video, 0, 0);
    // The blob arrives later, perhaps after the component is gone, and emitting from a destroyed
    // output throws. An empty canvas gives null, which is dropped.
    canvas.toBlob((picture) => picture && !this.isDestroyed && this.captured.emit(picture), 'image/jpeg', 1);
  }

  protected switchCamera(): void {
    const cameras = this.cameras();
    // Goes round the list: from the last of three cameras, (2 + 1) % 3 = 0 leads to the first. An
    // unknown camera has index -1 and leads there too.
    const next = cameras[(cameras.indexOf(this.cameraId() ?? '') + 1) % cameras.length];
    this.stop();
    void this.start({ deviceId: { exact: next } });
  }

  private async start(video: MediaTrackConstraints): Promise<void> {
    try {
      this.stream.set(await this.devices.getUserMedia({ video }));
      // Asked only after the permission, since browsers hold back the device ids until then.
      const devices = await this.devices.enumerateDevices();
      this.cameras.set(devices.filter(({ kind }) => kind === 'videoinput').map(({ deviceId }) => deviceId));
    } catch {
      this.failed.set(true);
    }
    // The citizen may have closed the dialog before answering the browser's question.
    if (this.isDestroyed) this.stop();
  }

  private stop(): void {
    this.ready.set(false);
    for (const track of this.stream()?.getTracks() ?? []) track.stop();
  }
}

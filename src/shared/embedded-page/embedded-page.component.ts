import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { DomSanitizer } from '@angular/platform-browser';
import { isSecureAddress } from '@core/services/web-address';
import { TranslatePipe } from '@ngx-translate/core';

/** A page of an outside site, in a frame as large as this element. Nothing but a web address is opened. */
@Component({
  selector: 'app-embedded-page',
  imports: [MatProgressSpinner, TranslatePipe],
  template: `
    @if (frameUrl(); as url) {
      @if (isLoading()) {
        <mat-spinner diameter="32" [attr.aria-label]="'common.loading' | translate" />
      }
      <iframe
        #frame
        referrerpolicy="strict-origin-when-cross-origin"
        [src]="url"
        [title]="title()"
        (load)="onLoad(frame)"
      ></iframe>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }

    mat-spinner {
      position: absolute;
      top: 64px;
      left: calc(50% - 16px);
    }

    iframe {
      width: 100%;
      height: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  // A title written as plain attribute would else pop up as a browser tooltip.
  host: { '[attr.title]': 'null' },
})
export class EmbeddedPageComponent {
  /** The frame loads anew with each change. */
  readonly address = input<string>();
  readonly title = input.required<string>();
  /** The window of the page that has loaded, for those who have something to tell it. */
  readonly loaded = output<Window | null>();

  private readonly sanitizer = inject(DomSanitizer);
  protected readonly frameUrl = computed(() => {
    const address = this.address();
    return address && isSecureAddress(address)
      ? this.sanitizer.bypassSecurityTrustResourceUrl(address)
      : undefined;
  });
  protected readonly isLoading = linkedSignal({ source: this.frameUrl, computation: () => true });

  protected onLoad({ contentDocument, contentWindow }: HTMLIFrameElement): void {
    // A frame begins with an empty page of its own.
    if (contentDocument?.URL === 'about:blank') return;
    this.isLoading.set(false);
    this.loaded.emit(contentWindow);
  }
}

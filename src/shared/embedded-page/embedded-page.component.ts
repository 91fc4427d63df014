import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { isSecureAddress } from '@core/services/web-address';

/** A page of an outside site, in a frame as large as this element. Nothing but a web address is opened. */
@Component({
  selector: 'app-embedded-page',
  template: `
    @if (frameUrl(); as url) {
      <iframe
        #frame
        [src]="url"
        [title]="title()"
        (load)="frame.contentDocument?.URL === 'about:blank' || loaded.emit(frame.contentWindow)"
      ></iframe>
    }
  `,
  styles: `
    :host {
      display: block;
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
}

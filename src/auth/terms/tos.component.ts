import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { DomSanitizer } from '@angular/platform-browser';
import { ActivatedRoute } from '@angular/router';
import { WINDOW } from '@core/services/window';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { delay, map } from 'rxjs';
import { FloatingCenterHeaderComponent } from '../header/floating-center-header.component';

/** Terms of use and privacy policy, one after the other; the fragment of the address names one of them. */
@Component({
  selector: 'app-tos',
  imports: [FloatingCenterHeaderComponent, TranslatePipe],
  templateUrl: './tos.component.html',
  styleUrl: './tos.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'public-page' },
})
export class TosComponent {
  private readonly window = inject(WINDOW);
  private readonly sanitizer = inject(DomSanitizer);

  /** The text ships with the program. Sanitising would take the headings' ids away. */
  protected readonly content = toSignal(
    inject(TranslateService)
      .stream('pages.tos.html')
      // eslint-disable-next-line no-restricted-syntax
      .pipe(map((text: string) => this.sanitizer.bypassSecurityTrustHtml(text))),
  );

  constructor() {
    inject(ActivatedRoute)
      .fragment.pipe(delay(1000), takeUntilDestroyed())
      .subscribe((id) => id && this.window.document.getElementById(id)?.scrollIntoView());
  }

  /** Only a window that the program opened can be closed. */
  protected close(): void {
    this.window.close();
  }
}

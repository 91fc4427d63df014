import { inject, Injectable } from '@angular/core';
import { environment, privateSettings } from '@environments';
import { WINDOW } from '../window';

declare global {
  interface Window {
    dataLayer?: unknown[];
    gtag?: (...command: unknown[]) => void;
  }
}

/** Reports what citizens do to Google Analytics; without a measurement id it loads no script and stays silent. */
@Injectable({ providedIn: 'root' })
export class GaService {
  private readonly window = inject(WINDOW);

  constructor() {
    if (environment.gaTrackingId) this.loadGA4Script(environment.gaTrackingId);
  }

  event(name: string, parameters: Record<string, unknown> = {}): void {
    if (!this.window.gtag) return;
    console.log('Sending GA event:', name, parameters);
    this.setPage();
    this.window.gtag('event', name, { ...parameters, environment: environment.label });
  }

  /** The query of an e-mailed link holds its token, which is nobody else's business. */
  private setPage(): void {
    const { origin, pathname } = this.window.location;
    this.window.gtag?.('set', { page_location: origin + pathname });
  }

  /** The commands wait in the data layer until the script has loaded, so that no early event is lost. */
  private loadGA4Script(measurementId: string): void {
    const dataLayer = (this.window.dataLayer ??= []);
    this.window.gtag ??= function () {
      // eslint-disable-next-line prefer-rest-params -- the script reads arguments objects only
      dataLayer.push(arguments);
    };
    this.setPage();
    this.window.gtag('js', new Date());
    this.window.gtag('config', measurementId, { send_page_view: false });

    const script = this.window.document.createElement('script');
    script.async = true;
    script.src = `${privateSettings.analyticsScriptUrl}?${new URLSearchParams({ id: measurementId })}`;
    this.window.document.head.append(script);
  }
}

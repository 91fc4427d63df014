import { DOCUMENT, inject, Injectable } from '@angular/core';
import { environment, privateSettings } from '@environments';

declare global {
  interface Window {
    dataLayer?: unknown[];
    gtag?: (...command: unknown[]) => void;
  }
}

/** Reports what citizens do to Google Analytics; a deployment without a measurement id loads no script. */
@Injectable({ providedIn: 'root' })
export class GaService {
  private readonly document = inject(DOCUMENT);
  private readonly window = this.document.defaultView;

  constructor() {
    if (environment.gaTrackingId) this.loadGA4Script(environment.gaTrackingId);
  }

  event(name: string, parameters: Record<string, unknown> = {}): void {
    console.log('Sending GA event:', name, parameters);
    if (!this.window?.gtag) {
      console.error('gtag not initialized');
      return;
    }
    this.window.gtag('event', name, { ...parameters, environment: environment.label });
  }

  /** The commands wait in the data layer until the script has loaded, so that no early event is lost. */
  private loadGA4Script(measurementId: string): void {
    const page = this.window;
    if (!page) return;
    const dataLayer = (page.dataLayer ??= []);
    page.gtag ??= function () {
      // eslint-disable-next-line prefer-rest-params -- the script reads arguments objects only
      dataLayer.push(arguments);
    };
    page.gtag('js', new Date());
    page.gtag('config', measurementId, { send_page_view: false });

    const script = this.document.createElement('script');
    script.async = true;
    script.src = `${privateSettings.analyticsScriptUrl}?${new URLSearchParams({ id: measurementId })}`;
    this.document.head.append(script);
  }
}

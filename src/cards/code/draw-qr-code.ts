import { createComponent, type EnvironmentInjector } from '@angular/core';
import { QRCodeComponent } from 'angularx-qrcode';
import { firstValueFrom, from, timeout } from 'rxjs';

/** The code as a PNG data URL, with edges that stay sharp in print. */
export const drawQrCode = async (
  value: string,
  environmentInjector: EnvironmentInjector,
): Promise<string> => {
  const code = createComponent(QRCodeComponent, { environmentInjector });
  try {
    // It only logs what it cannot draw.
    const drawn = firstValueFrom(from(code.instance.qrCodeURL).pipe(timeout(5000)));
    for (const [name, setting] of Object.entries({
      qrdata: value,
      elementType: 'url',
      errorCorrectionLevel: 'H',
      scale: 12,
    }))
      code.setInput(name, setting);
    code.changeDetectorRef.detectChanges();
    await drawn;
    return (code.location.nativeElement as HTMLElement).querySelector('img')?.src ?? '';
  } finally {
    code.destroy();
  }
};

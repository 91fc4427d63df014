import { inject, Injectable, Injector } from '@angular/core';
import { ToastrService } from 'ngx-toastr';
import type { MessageOptions } from '../message/message.service';
import { openFromOutside } from '../open-from-outside';
import { ForegroundNotificationService } from './foreground-notification.service';

@Injectable()
export class ForegroundNotificationServiceImpl extends ForegroundNotificationService {
  private readonly toastr = inject(ToastrService);
  private readonly injector = inject(Injector);

  notification(body?: string, title?: string, options?: MessageOptions): void {
    this.toastr
      .show(body, title, {
        ...options,
        toastClass: 'ngx-toastr toast-notification',
        positionClass: 'toast-top-center',
        tapToDismiss: true,
      })
      ?.onTap.subscribe(() => void openFromOutside(this.injector, '/alerts-notifications'));
  }
}

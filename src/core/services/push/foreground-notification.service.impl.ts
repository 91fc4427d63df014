import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ToastrService } from 'ngx-toastr';
import type { MessageOptions } from '../message/message.service';
import { ForegroundNotificationService } from './foreground-notification.service';

@Injectable()
export class ForegroundNotificationServiceImpl extends ForegroundNotificationService {
  private readonly toastr = inject(ToastrService);
  private readonly router = inject(Router);

  notification(body?: string, title?: string, options?: MessageOptions): void {
    this.toastr
      .show(body, title, {
        ...options,
        toastClass: 'ngx-toastr toast-notification',
        positionClass: 'toast-top-center',
        tapToDismiss: true,
      })
      ?.onTap.subscribe(() => void this.router.navigateByUrl('/alerts-notifications'));
  }
}

/*
 * Turns each kind of message into a toast of one look. All methods end in `show`, which clears the
 * screen, picks the position from the current route and calls toastr. Titles are accepted and
 * dropped on the way.
 */
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { ToastrService } from 'ngx-toastr';
import { firstMessage } from '../failure';
import { type MessageOptions, MessageService } from './message.service';

@Injectable()
export class MessageServiceImpl extends MessageService {
  private readonly toastr = inject(ToastrService);
  private readonly router = inject(Router);
  private readonly translate = inject(TranslateService);

  info(message: string, _title?: string, options?: MessageOptions): void {
    this.show('info', 'info', message, options);
  }

  success(_message?: string, title?: string, options?: MessageOptions): void {
    this.customSuccess(this.translate.instant('common.success'), title, options);
  }

  customSuccess(message: string, _title?: string, options?: MessageOptions): void {
    this.show('success', 'check', message, options);
  }

  warning(message: string, _title?: string, options?: MessageOptions): void {
    this.show('warning', 'warning', message, options);
  }

  error(message: string, _title?: string, options?: MessageOptions): void {
    this.show('error', 'error', message, options);
  }

  /**
   * The key is translated only when `firstMessage` finds nothing, that is null or undefined.
   */
  failure(failure: unknown, fallback = 'common.errors.default'): void {
    this.error(firstMessage(failure) ?? this.translate.instant(fallback));
  }

  /**
   * `kind` names the toastr method and `icon` the CSS class; they differ for success, which uses
   * `check`. The list of toasts is copied before the loop because `remove` takes entries out of
   * it, and walking the list itself would skip some.
   */
  private show(
    kind: 'info' | 'success' | 'warning' | 'error',
    icon: string,
    message: string,
    options?: MessageOptions,
  ): void {
    // Unlike `clear`, this leaves no moment in which two toasts overlap.
    for (const { toastId } of [...this.toastr.toasts]) this.toastr.remove(toastId);

    // The caller's options are spread first, so the fields after them win: a caller can set
    // `timeOut`, but not the position or the class.
    this.toastr[kind](message, '', {
      ...options,
      newestOnTop: true,
      toastComponent: this.toastr.toastrConfig.toastComponent,
      positionClass: this.isFloatingCenter() ? 'login-toast-top-center' : 'toast-top-center',
      toastClass: `toast-icon custom-toast-${icon}`,
    });
  }

  /** Whether the page is one of those that stand alone in the middle of the screen, without a toolbar. */
  private isFloatingCenter(): boolean {
    // Compares the url without its slash with the top-level paths: `/login` finds `login`, while
    // `/login?redirect=x` or a nested page finds nothing and counts as not floating. The root is
    // left out beforehand, as its empty remainder would match a route with an empty path.
    const { url, config } = this.router;
    const route = url === '/' ? undefined : config.findLast(({ path }) => path === url.slice(1));
    return route?.data?.['floatingCenter'] === true;
  }
}

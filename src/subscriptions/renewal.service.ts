import { inject, Injectable } from '@angular/core';
import { MessageService } from '@core/services/message/message.service';
import { firstReply } from '@core/services/reply-cache';
import { UserSubscriptionService } from '@core/services/user-subscription/user-subscription.service';
import { selectProfileId } from '@core/store/user/user.selectors';
import type { CartItem } from '@models';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, type Observable, of, switchMap, throwError } from 'rxjs';
import { renewalLine } from './subscription-rules';

@Injectable({ providedIn: 'root' })
export class RenewalService {
  private readonly subscriptions = inject(UserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly citizen = inject(Store).selectSignal(selectProfileId);

  /** The cart line at the terms that the town offers the person now. Without one a message says so, and nothing comes. */
  findLine(code: string, person: string): Observable<CartItem> {
    return firstReply(this.subscriptions.getUserSubscriptionsBrowse(null, null, code, null, true)).pipe(
      switchMap(([plan]) => {
        const line = renewalLine(plan, person, this.citizen());
        return line ? of(line) : throwError(() => new Error(`Nothing renews ${code}`));
      }),
      catchError(() => {
        this.messages.error(this.translate.instant('user-subscriptions.renewal-error'));
        return EMPTY;
      }),
    );
  }
}

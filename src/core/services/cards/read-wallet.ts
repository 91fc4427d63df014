import { type HttpClient, HttpErrorResponse } from '@angular/common/http';
import type { Wallet } from '@models';
import { catchError, type Observable, of, throwError } from 'rxjs';

/** Who has never had a card in the town has no wallet there, which the gateway does not find. */
export const readWallet = (http: HttpClient, url: string): Observable<Wallet> =>
  http
    .get<Wallet>(url)
    .pipe(
      catchError((failure: unknown) =>
        failure instanceof HttpErrorResponse && failure.status === 404
          ? of({ cards: [] })
          : throwError(() => failure),
      ),
    );

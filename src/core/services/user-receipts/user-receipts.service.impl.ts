import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Page, Receipt } from '@models';
import type { Observable } from 'rxjs';
import { gatewayUrl, readPage } from '../gateway';
import { UserReceiptsService } from './user-receipts.service';

@Injectable()
export class UserReceiptsServiceImpl extends UserReceiptsService {
  private readonly http = inject(HttpClient);

  getUserReceipts(page = 1, limit = 10): Observable<Page<Receipt>> {
    return readPage(this.http, gatewayUrl`/payments/history?page=${page}&limit=${limit}`);
  }
}

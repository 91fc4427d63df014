import type { Page, Receipt } from '@models';
import type { Observable } from 'rxjs';

export abstract class UserReceiptsService {
  abstract getUserReceipts(page?: number, limit?: number): Observable<Page<Receipt>>;
}

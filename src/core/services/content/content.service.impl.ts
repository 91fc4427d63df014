/*
 * Reads content by key from the gateway, from either the general or the anonymous path. The body
 * is handed on as unknown, so callers must check its shape themselves.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { gatewayUrl } from '../gateway';
import { ContentService } from './content.service';

@Injectable()
export class ContentServiceImpl extends ContentService {
  private readonly http = inject(HttpClient);

  getContent(key: string): Observable<unknown> {
    return this.http.get(gatewayUrl`/contents/${key}`);
  }

  getAnonymousContent(key: string): Observable<unknown> {
    return this.http.get(gatewayUrl`/contents/anonymous/${key}`);
  }
}

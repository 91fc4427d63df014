import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  type WritableSignal,
} from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import type { Vehicle } from '@features/parking';
import { TranslatePipe } from '@ngx-translate/core';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { catchError, forkJoin, map, of } from 'rxjs';
import type { PermitEntry, PermitsAnswer } from '../permit-records';
import { permitsOf, toPermitEntry } from '../permit-rules';
import { VeskSelectPermitComponent } from '../select/vesk-select-permit.component';
import { MyPermitService } from '../services/my-permit.service';
import { PermitBasketService } from '../services/permit-basket.service';
import { PermitDetailComponent } from './permit-detail.component';

/** The citizen's permits. Each entry is a signal, which its card and dialogs change. */
@Component({
  selector: 'app-permit-info',
  imports: [
    EmptyStateComponent,
    LoadStateComponent,
    PermitDetailComponent,
    TranslatePipe,
    VeskSelectPermitComponent,
  ],
  template: `
    <app-load-state
      [source]="loaded"
      [empty]="!allPermits().length"
      emptyIcon="icon-parking-zone"
      [emptyText]="'user-permit.noPermits' | translate"
    >
      <app-vesk-select-permit class="filter" [options]="permitValue()" (selectChange)="status.set($event)" />
      <ul class="permits">
        @for (permit of permits(); track permit) {
          <li><app-permit-detail [permit]="permit" /></li>
        } @empty {
          <li>
            <app-empty-state icon="icon-parking-zone">
              {{ 'user-permit.noPermitsOfStatus' | translate }}
            </app-empty-state>
          </li>
        }
      </ul>
    </app-load-state>
  `,
  styles: `
    .filter {
      display: block;
      max-width: 360px;
      margin-bottom: 20px;
    }

    .permits {
      display: grid;
      gap: 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PermitInfoComponent {
  private readonly myPermits = inject(MyPermitService);
  private readonly basket = inject(PermitBasketService);

  protected readonly loaded = rxResource({
    stream: () =>
      forkJoin([
        this.myPermits.getPermits(),
        // Without the vehicles the permits are still worth seeing.
        this.myPermits.getVehicles().pipe(catchError(() => of<Vehicle[]>([]))),
      ]).pipe(map(([answer, vehicles]) => this.toEntries(answer, vehicles))),
  });
  protected readonly allPermits = computed(() => (this.loaded.hasValue() ? this.loaded.value() : []));
  protected readonly permitValue = computed(() => [
    ...new Set(this.allPermits().map((permit) => permit().status)),
  ]);
  protected readonly status = signal<unknown>('all');
  protected readonly permits = computed(() =>
    this.allPermits().filter((permit) => this.status() === 'all' || permit().status === this.status()),
  );

  private toEntries(answer: PermitsAnswer, vehicles: Vehicle[]): WritableSignal<PermitEntry>[] {
    const check = answer['-1'];
    if (check && 'qoraCheck' in check) this.basket.qoraCheck = Number(check.qoraCheck);
    return permitsOf(answer).map((permit) => signal(toPermitEntry(permit, vehicles)));
  }
}

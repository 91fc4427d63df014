/*
 * Lets the citizen tick notice categories and save them together, while a child component takes
 * care of the channels. The ticks are not copied from the profile: changes holds what was touched
 * here, and isChecked lays it over the saved list. Saving sends the merged list, and a successful
 * answer empties changes, so that the profile alone counts again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatTooltip } from '@angular/material/tooltip';
import { injectReport } from '@core/services/analytics/report';
import { MessageService } from '@core/services/message/message.service';
import { ActionSender } from '@core/store/action-sender';
import {
  getOrganisationNoticeCategories,
  getOrganisationNoticeCategoriesError,
  getOrganisationNoticeCategoriesSuccess,
} from '@core/store/global/global.actions';
import {
  selectOrganisationNoticeCategories,
  selectOrganisationTag,
} from '@core/store/global/global.selectors';
import {
  updateNoticeCategoriesError,
  updateNoticeCategoriesSuccess,
  updateNoticeCategorySubscriptions,
} from '@core/store/user/user.actions';
import { selectNoticeCategories } from '@core/store/user/user.selectors';
import { Icon, type NoticeCategory, type NotificationChannel } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FormCheckboxComponent } from '@shared/forms/checkbox/form-checkbox.component';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { injectStoreLoad } from '@shared/load-state/store-load';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { first, fromEvent, merge } from 'rxjs';
import { NotificationChannelConfigurationComponent } from './notification-channel-configuration.component';

/** How the organisation reaches the citizen, and about what. */
@Component({
  selector: 'app-notification-settings-notifications',
  imports: [
    FormCheckboxComponent,
    LoadingButtonComponent,
    LoadStateComponent,
    MatTooltip,
    NotificationChannelConfigurationComponent,
    TranslatePipe,
  ],
  templateUrl: './notification-settings-notifications.component.html',
  styleUrls: ['../settings-tab.scss', './notification-settings-notifications.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationSettingsNotificationsComponent {
  readonly invalidChannelClicked = output<NotificationChannel>();

  private readonly store = inject(Store);
  private readonly sender = inject(ActionSender);
  private readonly messages = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly report = injectReport('Notification');
  private readonly organisationTag = this.store.selectSignal(selectOrganisationTag);

  protected readonly infoIcon = Icon.INFO;
  protected readonly orgCategories = this.store.selectSignal(selectOrganisationNoticeCategories);
  protected readonly load = injectStoreLoad({
    load: () => getOrganisationNoticeCategories(),
    begin: getOrganisationNoticeCategories,
    success: getOrganisationNoticeCategoriesSuccess,
    failure: getOrganisationNoticeCategoriesError,
    list: computed(() => this.orgCategories() ?? []),
  });
  private readonly saved = this.store.selectSignal(selectNoticeCategories);
  /** What the citizen has ticked and unticked here; all else follows the profile. */
  private readonly changes = signal<Readonly<Record<string, boolean>>>({});
  /**
   * Counts the touched categories and does not compare them with the profile. One that is ticked
   * and then unticked keeps its entry, so this stays true until a save succeeds.
   */
  protected readonly dirty = computed(() => Object.keys(this.changes()).length > 0);
  protected readonly saveLoading = signal(false);

  protected isChecked(id: string): boolean {
    // An entry of false is a real answer, which is why this uses ?? and not ||. With a in the
    // saved list and { a: false } in changes the result is false, whereas || would fall back to
    // the saved tick.
    return this.changes()[id] ?? this.saved().includes(id);
  }

  protected channelSelectionChange({ _id: id, name }: NoticeCategory): void {
    // Worked out before the update, since afterwards isChecked would already give the new state.
    const isChosen = !this.isChecked(id);
    // Builds a new object for each tick. The signal needs that to notice the change, and
    // saveNotifications needs it to recognise a later tick.
    this.changes.update((changes) => ({ ...changes, [id]: isChosen }));
    const state = isChosen ? 'Selected' : 'Unselected';
    this.report(`Notification_Category_${state}`, `Notification ${name} is ${state}`, {
      city: this.organisationTag(),
    });
  }

  protected saveNotifications(): void {
    if (this.saveLoading()) return;
    this.saveLoading.set(true);
    // The object itself is kept, because the answer is checked against it by identity. After a
    // tick during the request changes() is another object and is left alone, with the ticks
    // already sent still in it; sending those again gives the same result.
    const changes = this.changes();
    // The profile also holds the categories of other organisations.
    const known = new Set([...this.saved(), ...Object.keys(changes)]);
    this.sender
      .send(
        updateNoticeCategorySubscriptions({ categories: [...known].filter((id) => this.isChecked(id)) }),
        updateNoticeCategoriesSuccess,
        updateNoticeCategoriesError,
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((answer) => {
        this.saveLoading.set(false);
        // The error action is recognised by its error property. Returning here keeps the changes,
        // so the citizen can try again without ticking anew.
        if ('error' in answer) return this.messages.failure(answer.error, 'frontEnd.common.errors.unknown');
        // What was ticked since the request stays unsaved.
        if (changes === this.changes()) this.changes.set({});
        this.messages.success();
      });
  }

  /** For fingers, which cannot rest on the icon nor leave it: the next touch or scroll hides the text. */
  protected showTooltip(tooltip: MatTooltip): void {
    tooltip.show();
    // Scroll events of an inner element do not bubble up to the window, so capture is needed to
    // hear them. With passive the listeners cannot hold up the scrolling.
    const options = { passive: true, capture: true };
    // Merged before first(), so that whichever event comes first ends all three listeners. With
    // first() on each stream, the other two would go on waiting.
    merge(...['scroll', 'touchstart', 'touchmove'].map((name) => fromEvent(window, name, options)))
      .pipe(first(), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => tooltip.hide());
  }
}

import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatMenu, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { Router, RouterLink } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { ChatBoxService } from '@core/services/chat/chat-box.service';
import { logout } from '@core/store/auth/auth.actions';
import { selectErrors, selectOrganisationTag } from '@core/store/global/global.selectors';
import { PlatformError } from '@core/store/global/global.state';
import { selectProfile } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-profile-widget',
  imports: [MatMenu, MatMenuItem, MatMenuTrigger, MatProgressSpinner, RouterLink, TranslatePipe],
  templateUrl: './profile-widget.component.html',
  styleUrl: './profile-widget.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileWidgetComponent {
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly report = injectReport('User Actions');
  private readonly chatBox = inject(ChatBoxService);
  private readonly organisationTag = this.store.selectSignal(selectOrganisationTag);
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly errors = this.store.selectSignal(selectErrors);

  protected readonly picture = computed(() => this.profile()?.picture);
  protected readonly loading = computed(
    () => !this.profile() && !this.errors().includes(PlatformError.PROFILE),
  );

  protected logout(): void {
    if (this.organisationTag()) this.report('Logout', 'Logout');
    this.chatBox.handleLogout();
    this.store.dispatch(logout());
    void this.router.navigateByUrl('/login');
  }
}

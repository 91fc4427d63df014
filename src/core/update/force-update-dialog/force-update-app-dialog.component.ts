import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatDialogTitle } from '@angular/material/dialog';
import { TranslatePipe } from '@ngx-translate/core';
import { UpdateDialog } from '../update-dialog';

/** Covers the app for good: this version no longer works with the platform. */
@Component({
  selector: 'app-force-update-app-dialog',
  imports: [MatDialogTitle, TranslatePipe],
  templateUrl: './force-update-app-dialog.component.html',
  styleUrl: './force-update-app-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ForceUpdateAppDialogComponent extends UpdateDialog {}

/*
 * Runs the import rule over one-line programs, each paired with the file it pretends to be in.
 * These files need not exist, since the rule judges by paths alone. The paths are relative, so the
 * tests have to start from the project's root folder.
 */
import { describe, it } from 'node:test';
import { RuleTester } from 'eslint';
import tseslint from 'typescript-eslint';
import { importDirections } from './import-directions.mjs';

// The tester reports its cases through these two; they must be set before run() is called.
RuleTester.describe = describe;
RuleTester.it = it;

const page = 'src/home/notices/notices.component.ts';
/**
 * The import with ${name} passes because its target cannot be known from the code. Files in
 * src/app/ may reach into any feature by path.
 */
const good = [
  [page, "import { WidgetComponent } from './notices/widget'"],
  [page, "import { rules } from '../home-rules'"],
  [page, "import { ReceiptDialogComponent } from '@features/profile'"],
  [page, "import('@features/shell/footer')"],
  [page, "import { Store } from '@ngrx/store'"],
  [page, "import { environment } from '@environments'"],
  [page, 'import(`./${name}.ts`)'],
  ['src/shared/toast/toast.ts', "import { MessageService } from '@core/services/message/message.service'"],
  ['src/core/store/news/news.effects.ts', "import { NewsService } from '@core/services/news/news.service'"],
  ['src/app/app.routes.ts', "import('../profile/profile-page/profile.component')"],
  ['src/app/core.module.ts', "import { EventsService } from '../home/events.service'"],
  [page, "import { describeBriefly } from '@features/city-info/events'"],
];
const bad = [
  [page, "import { receiptRules } from '../../profile'"],
  [page, "import('../../profile/receipts/page/user-receipts.component')"],
  [page, 'import(`../../profile`)'],
  [page, "type Receipt = import('../../profile/receipt').Receipt"],
  [page, "export * from '../../profile/receipts'"],
  [page, "import { rules } from '@features/home'"],
  [page, "import { routes } from '../../app/app.routes'"],
  ['src/city-info/events/event.ts', "import { WidgetComponent } from '@features/home'"],
  ['src/city-info/events/event.ts', "import { WidgetComponent } from '../../home/widget/widget'"],
  [page, "import { town } from '../../../gateway/data/towns'"],
  ['src/shared/toast/toast.ts', "import { ToolbarComponent } from '@features/shell'"],
  ['src/shared/toast/toast.ts', "import('../../shell/toolbar/toolbar.component')"],
  [
    'src/core/services/push/push.service.ts',
    "import { ToastComponent } from '@shared/toast/toast.component'",
  ],
  ['src/core/store/news/news.effects.ts', "import { routes } from '../../../app/app.routes'"],
  ['src/models/news.ts', "import { Store } from '@ngrx/store'"],
  ['src/models/news.ts', "import { gatewayUrl } from '../core/services/gateway'"],
];

const cases = (list) => list.map(([filename, code]) => ({ name: `${filename}: ${code}`, filename, code }));
new RuleTester({ languageOptions: { parser: tseslint.parser } }).run('import-directions', importDirections, {
  valid: cases(good),
  invalid: cases(bad).map((test) => ({ ...test, errors: 1 })),
});

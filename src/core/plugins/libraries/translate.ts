export { TranslatePipe, TranslateService } from '@ngx-translate/core';

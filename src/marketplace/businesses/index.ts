export { BusinessLikeButtonCompactComponent } from './business-like-button-compact.component';
export { BusinessPictureComponent } from './business-picture.component';
export { businessRoute } from './business-route';
export { BusinessStatusComponent } from './business-status.component';
export { injectOpenStatus } from './open-status';

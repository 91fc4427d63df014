/* What other features use of the frame. */
export { NotificationBannerComponent } from './banners/notification-banner/notification-banner.component';
export { CitySearchComponent } from './organisations/city-search/city-search.component';
export { ToolbarVisibilityService } from './toolbar/toolbar-visibility.service';

/* What the pages of shops, news, events, services and collections share with the widgets of the home page. */
export { BusinessLikeButtonCompactComponent } from './businesses/business-like-button-compact.component';
export { BusinessPictureComponent } from './businesses/business-picture.component';
export { businessRoute } from './businesses/business-route';
export { BusinessStatusComponent } from './businesses/business-status.component';
export {
  type DayHours,
  formatTimeAmPm,
  getBusinessOpenStatus,
  getDefaultWeek,
  type OpenStatus,
  weekdays,
} from './businesses/opening-hours';
export { CollectionAreaSelectorComponent } from './collections/collection-area-selector.component';
export { injectCollectionAreas, notSelected } from './collections/collection-areas';
export { CollectionSignComponent } from './collections/collection-sign.component';
export { EventCategoryComponent } from './events/event-category.component';
export { injectEventDetails } from './events/event-details';
export { FirstLetterUppercasePipe } from './events/first-letter-uppercase.pipe';
export { NewsCardComponent } from './news/news-card.component';
export { injectNews } from './news/news-list';
export { injectServiceDetails } from './services/service-details';
export { isOverridden } from './services/service-rules';
export { ServiceStateCardComponent, ServiceStateCardSizeMode } from './services/service-state-card.component';
export { ServiceStateCarouselComponent } from './services/service-state-carousel.component';

export { injectServiceDetails } from './service-details';
export { selectStarred } from './service-rules';
export { ServiceStateCarouselComponent } from './service-state-carousel.component';

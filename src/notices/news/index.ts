export { NewsCardComponent } from './card/news-card.component';
export { injectNews } from './news-list';

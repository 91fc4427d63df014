export { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';

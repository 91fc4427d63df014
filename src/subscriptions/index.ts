export { TabNavigationComponent } from './tab-navigation/tab-navigation.component';

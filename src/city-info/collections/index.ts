export { CollectionAreaSelectorComponent } from './collection-area-selector.component';
export { injectCollectionAreas, notSelected } from './collection-areas';
export { CollectionSignComponent } from './collection-sign.component';

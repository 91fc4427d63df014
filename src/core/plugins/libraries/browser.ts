export { BrowserModule, DomSanitizer, Title } from '@angular/platform-browser';

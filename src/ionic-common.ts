/**
 * Stands in for '@ionic/angular/common' in the bundle: see angular.json. Ionic's own index names each export, and
 * esbuild then puts all files behind it into a script that uses one of them, such as Angular's forms into the first
 * script. From files that are listed with `export *`, it takes only those that are used.
 */
export * from '../node_modules/@ionic/angular/dist/common/directives/control-value-accessors/value-accessor';
export * from '../node_modules/@ionic/angular/dist/common/directives/navigation/back-button';
export * from '../node_modules/@ionic/angular/dist/common/directives/navigation/nav';
export * from '../node_modules/@ionic/angular/dist/common/directives/navigation/nav-params';
export * from '../node_modules/@ionic/angular/dist/common/directives/navigation/router-link-delegate';
export * from '../node_modules/@ionic/angular/dist/common/directives/navigation/router-outlet';
export * from '../node_modules/@ionic/angular/dist/common/directives/navigation/tabs';
export * from '../node_modules/@ionic/angular/dist/common/overlays/modal';
export * from '../node_modules/@ionic/angular/dist/common/overlays/popover';
export * from '../node_modules/@ionic/angular/dist/common/providers/angular-delegate';
export * from '../node_modules/@ionic/angular/dist/common/providers/config';
export * from '../node_modules/@ionic/angular/dist/common/providers/dom-controller';
export * from '../node_modules/@ionic/angular/dist/common/providers/menu-controller';
export * from '../node_modules/@ionic/angular/dist/common/providers/nav-controller';
export * from '../node_modules/@ionic/angular/dist/common/providers/platform';
export * from '../node_modules/@ionic/angular/dist/common/utils/overlay';
export * from '../node_modules/@ionic/angular/dist/common/utils/proxy';
export * from '../node_modules/@ionic/angular/dist/common/utils/routing';
export * from '../node_modules/@ionic/angular/dist/common/utils/util';

/** The pages behind the settings tab, and some others that are fetched with them. */
export { updatepwd } from './changePassword';
export { display_photo } from './displayPhoto';
export { privacy_policy, terms_service } from './legal';
export { feedback, inboxmsg } from './letters';
export { pwa, storePage as store } from './outsidePages';
export { lb_verifypin } from './pin';
export { preferences } from './preferences';
export { profile, update_profile } from './profile';

import { lazyPages } from '../lobby/lazyPages';

/** The pages of the account, in groups that are fetched when a player first opens one of them. */
lazyPages(['regist', 'fbregist', 'reset_pswd', 'lb_resetpw_setnew', 'lb_verifycode'], () => import('./entry'));
lazyPages(
  [
    'profile',
    'update_profile',
    'updatepwd',
    'display_photo',
    'preferences',
    'feedback',
    'inboxmsg',
    'terms_service',
    'privacy_policy',
    'store',
    'pwa',
    'lb_verifypin',
  ],
  () => import('./settings'),
);
lazyPages(['version_info'], () => import('./settings/version'));
lazyPages(['update_head'], () => import('./photo'));
lazyPages(['lb_cashier'], () => import('./cashier'));
lazyPages(['create_club', 'manage_club', 'manage_players', 'manage_nick'], () => import('./clubs'));
lazyPages(['club_statement'], () => import('./statement/statement'));
lazyPages(['club_statement_detail'], () => import('./statement/day'));

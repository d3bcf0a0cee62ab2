/** The pages for a new account and a forgotten password. */
export { fbregist, regist } from './register';
export { lb_resetpw_setnew, reset_pswd } from './resetPassword';
export { lb_verifycode } from './verifyCode';

/** The pages before the first login. They come with the phone field, which nobody else needs. */
export { fbregist, regist } from './register';
export { lb_resetpw_setnew, reset_pswd } from './resetPassword';
export { lb_verifycode } from './verifyCode';

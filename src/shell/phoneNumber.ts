/** A mobile number, or one of two older kinds that are still in use. Nothing around it is allowed. */
export const phoneNumber = /^(1[3-9]\d{9}|[569]\d{7}|09\d{8})$/

/** Tells people of one name apart; empty without a number. */
export const numberEnd = (tel: string) => (tel ? `尾号${tel.slice(-4)}` : '')

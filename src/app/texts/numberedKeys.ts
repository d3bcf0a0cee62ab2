export const NOT_AVAILABLE = 'LB_03309';

/** The key of the text that the service is under maintenance, and will be back soon. */
export const MAINTENANCE = 'ST_03160';

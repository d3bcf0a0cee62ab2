/* While this file is here, this version of the client may start. */
UPDATE = { 0: 1 };

#pragma once

// The refusals of the game server that the client knows by name. Every number has its text in the string
// tables, under the number as text; one without is shown as it is.
//
// Whoever is refused at the login with ERR_NOT_FOUND_USER is registered and signs in again. ERR_RNKDEY is for
// requests whose `rnd` is not that of the newest login; it, ERR_PARAMS and ERR_TIMEOUT lead back to the
// title.
enum ErrorCode {
    ERR_PARAMS = -1,
    ERR_RNKDEY = -1000,
    ERR_DB = -1001,
    ERR_LOGIN_NO_ID = -1002,
    ERR_LOGIN_NOT_JOIN = -1003,
    ERR_LOGIN_INCORRECT_PASSWORD = -1004,
    ERR_COUPON_ALEADY_USE = -1006,
    ERR_COUPON_NOT_FOUND = -1007,
    ERR_ALEADY_REVIEW_REWARD = -1008,
    ERR_SEND_LIMIT_TIME = -1009,
    ERR_SEND_LIMIT_CNT = -1010,
    ERR_NOT_FOUND_USER = -1011,
    ERR_EXISTS_USER = -1012,
    ERR_DUP_NICKNAME = -1022,
    ERR_TIMEOUT = -1027,
    ERR_CHARACTER_WRONG_ID = -2001,
    ERR_CHARACTER_ALREADY_CONNECTED = -2002,
    ERR_CHARACTER_ALREADY_CREATE = -2003,
    ERR_NOT_ENOUGH_CASH = -2004,
    ERR_EXISTS_EQUIP_ITEM = -2005,
    ERR_NOT_FOUND_PET = -2006,
    ERR_LOCKED_PET = -2007,
    ERR_INCLUDE_DECK = -2008,
    ERR_NOT_ENOUGH_GHOSTPOINT = -2009,
    ERR_PET_NOT_ENOUGH_LEVEL = -2010,
    ERR_PET_NOT_ENOUGH_JAM = -2011,
};

#pragma once

// The numbers of texts in the language tables. Only texts that code names are listed.
struct enLanguage {
	// Without clang-format, which would align the comments: a new row would change other lines.
	// clang-format off
	enum : int {
		KEY_RESULT_OK = 8,
		KEY_DISCONECT_TIPS = 12,
		KEY_FEEDBACK_CANCEL = 25,
		KEY_CLEAR_BESIDE = 99,
		KEY_JUNXIAN_GROUP1 = 149, // too little gold
		KEY_MUST_UPGRADE = 155,
		KEY_STR_176 = 176, // "Not open yet"
		KEY_GOLD_NAME = 258,
		KEY_DIAMOND_NAME = 259,
		KEY_GIFT_AD_6_NAME = 366, // "Notice", the title of the boxes of the start
		KEY_GIFT_AD_8_NAME = 368, // "OK"
		KEY_GIFT_AD_9_NAME = 369, // "Cancel"
		KEY_WEAPON_5_USE_DESC = 400, // "That land is not on this map"
		KEY_WEAPON_6_USE_DESC = 401, // "You don't have one of those yet"
		KEY_MESSAGEBOX_CANCEL = 514,
		KEY_GIFT_DAILY_2_DESC = 372, // no room for the result of a combine
		KEY_THROW_AWAY = 461,
		KEY_STR_382 = 382, // no room for what a producer gives
		KEY_STR_448 = 448, // all workers are busy
		KEY_PLAYERINFO_ONLINEBYDAYS = 541,
		KEY_PLAYERINFO_ONLINEBYHOURS = 542,
		KEY_PLAYERINFO_ONLINEBYMINUTES = 543,
		KEY_SYS_ERROR = 558,
		KEY_STR_561 = 561, // "Earn some"
		KEY_STR_562 = 562, // "To the market"
		KEY_STR_563 = 563, // "More pieces"
		KEY_STR_586 = 586, // "To the map"
		KEY_NOGOLD_TIP = 644, // "More gold"
		KEY_DOWNLOAD_RES_TIPS = 650,
		KEY_DOWNLOAD_UNZIP_TIPS = 651,
		KEY_DOWNLOAD_NONETWORK_TIPS = 652,
		KEY_DOWNLOAD_SERVERBUSY_TIPS = 653,
		KEY_DOWNLOAD_LOWVERSION_TIPS = 654,
		KEY_CONFIRM = 656,
		KEY_GOLD_BOX = 676,
		KEY_CHATINFO_SENDTIME4 = 682,
		KEY_STR_750 = 750, // too few diamonds
		KET_KICKOFF_TIPS = 754,
		KEY_PLAYERINFO_DAYS = 786,
		KEY_PLAYERINFO_HOURS = 787,
		KEY_PLAYERINFO_MINUTES = 788,
		KEY_SYSTEMNOTICE_DES1 = 808,
		KEY_SYSTEMNOTICE_DES2 = 809,
		KEY_SYSTEMNOTICE_DES3 = 810,
		KEY_SYSTEMNOTICE_DES4 = 811,
		KEY_FIGHTTEAM_COLDTIMEDES1 = 823,
		KEY_FIGHTTEAM_COLDTIMEDES2 = 824,
		KEY_FIGHTTEAM_COLDTIMEDES3 = 825,
		KEY_CHAT_CHANGERIGHTDES = 872,
		KEY_CHAT_CHANGERIGHTCOMMAND = 876,
		KEY_CHAT_FIGHTTEAMSECRET = 878,
		KEY_NO_NET_TIPS = 881,
		KEY_MESSAGEBOX_NODIAMIND = 1012, // "More for your garden"
		KEY_STR_1019 = 1019, // the first of nine lines for the loading picture
		KEY_STR_1039 = 1039, // too little of {0}
		KEY_STR_1101 = 1101, // how an account is bound
		KEY_STR_1180 = 1180, // "Leave the garden?"
		KEY_RUNE_NAME10 = 1234, // "More skill pieces"
		KEY_RUNE_NAME11 = 1235, // "skill pieces"
		KEY_SIGHIN_MONTHDES = 1322,
		KEY_SIGHIN_COUNTDES = 1323, // "Days collected: {0}"
		KEY_SHELL_NAME_4 = 1377, // "Update"
		KEY_STR_1484 = 1484, // "d", after a number of days
		KEY_STR_1485 = 1485, // "h"
		KEY_STR_1486 = 1486, // "min"
		KEY_GAMEMODEL_DSC_HOUR = 1546,
		KEY_GAMEMODEL_DSC_MINTUTE = 1547,
		KEY_STR_1598 = 1598,
		KEY_STR_1600 = 1600,
		KEY_SKINNAME_19 = 1601,
		KEY_FIGHTTEAM_MESSAGE_ACCEPT_APPLY = 1731,
		KEY_VORN_NOPAY_TIP = 1733,
		KEY_GAMEMODEL_DSC_DAY = 1756,
		KEY_LOGIN_SERVER_TESTING = 1795,
		KEY_LOGIN_GUEST = 1845,
		KEY_LOGIN_GOOGLE = 1846,
		KEY_LOGIN_FACEBOOK = 1848,
		KEY_JIESUAN_TITLE13 = 1871, // "pieces"
		KEY_STR_1938 = 1938, // "Could not sign in"
		KEY_MESSAGEBOX_NOGOLDMES = 2224, // "You don't have enough {0}"
		KEY_MESSAGEBOX_NOGOLDBUTTON = 2225, // "Get more"
		KEY_STR_2283 = 2283, // too few conches, and so on: clover, flowers
		KEY_STR_2284 = 2284,
		KEY_STR_2285 = 2285,
		KEY_STR_2335 = 2335, // "Opens at level {0}"
		KEY_TUVO_SSO_TIPS_0 = 2416, // the first of ten tips for the first screen
		KEY_STR_2499 = 2499, // "Garden {0}"
		KEY_STR_2511 = 2511, // "This account cannot be used here"
		KEY_START_DAMAGED = 90001, // "Some files of the game cannot be read"
		KEY_START_QUIT = 90002,
		KEY_START_AGAIN = 90003,
		KEY_SICK_LAND = 90017,
	};
	// clang-format on
};

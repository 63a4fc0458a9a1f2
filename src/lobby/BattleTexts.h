#pragma once

// Texts of the battles' windows, by number (content/texts/en.battles.csv).
struct battleText {
	// The comments are not aligned, so that a new row changes no other line.
	// clang-format off
	enum : int {
		KEY_SETTINGS_OK = 55,
		KEY_A_TEAM = 58,
		KEY_B_TEAM = 59,
		KEY_GUESTURE = 71,
		KEY_LEFT_MOVE = 72,
		KEY_RIGHT_FIRE = 73,
		KEY_INVITE_WAIT_CREATE = 134,
		KEY_INVITE_WAIT_JOIN = 135,
		KEY_INVITE_CLOSE_JOIN = 432,
		KEY_AUDIONOTE_TALKING = 498,
		KEY_SEGCHG_RANKUP = 604,
		KEY_SEGCHG_RANKDOWN = 605,
		KEY_GUIDE_SKILL_DES = 891,
		KEY_PASSWD_NULLNOTICE = 929,
		KEY_TEAMGUIDE_STEP1DES = 1365,
		KEY_TEAMGUIDE_STEP2DES = 1366,
		KEY_TEAMGUIDE_STEP4DES = 1368,
		KEY_TEAMGUIDE_STEP5DES = 1369,
		KEY_TEAMGUIDE_STEP6DES = 1370,
		KEY_SKINNAME_11 = 1593, // "Missed!"
		KEY_STR_2597 = 2597, // "+{0} energy"
	};
	// clang-format on
};

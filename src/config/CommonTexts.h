#pragma once

// Numbers of texts (see TextOf) that many windows share. The texts of a single window are named beside its code, and
// those of the older windows in enLanguage.h.
struct CommonText {
	enum : int {
		Yes = 1,
		No = 2,
		Notice = 366, // the title of a question
		Ok = 368,
		Cancel = 369,
		Taken = 503,     // "Collected"
		DayNumber = 540, // "Day {0}"
		Thanks = 1125,   // thanks for a purchase
		OpenNowQuestion = 1865,
		OpenNow = 1867,
		SignInExpired = 59104, // the sign-in at a social network has expired
		LevelNumber = 59803,   // "Level {0}"
		HighestLevel = 59805,  // "Max"
		FestivalOver = 64500,
	};
};

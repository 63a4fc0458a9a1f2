#pragma once

// What many windows say in the same words, for TextOf. Texts that one window alone names stand beside it, and those of
// the older windows in enLanguage.h.
struct CommonText {
	enum : int {
		Yes = 1,
		No = 2,
		Notice = 366, // as the title of a question
		Ok = 368,
		Cancel = 369,
		Taken = 503,     // "Collected"
		DayNumber = 540, // "Day {0}"
		Thanks = 1125,   // for a purchase
		OpenNowQuestion = 1865,
		OpenNow = 1867,
		SignInExpired = 59104, // at a social network
		LevelNumber = 59803,   // "Level {0}"
		HighestLevel = 59805,  // "Max"
		FestivalOver = 64500,
	};
};

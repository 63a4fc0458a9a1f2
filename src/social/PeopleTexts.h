#pragma once

// The numbers of texts in windows about other players (most of them are in content/texts/en.people.csv).
struct peopleText {
	// Without clang-format, which would align the comments: a new row would change other lines.
	// clang-format off
	enum : int {
		KEY_INPUT_RESERVED_WORLDS = 418, // "Please choose other words"
		KEY_FANSSTATE_ONLINE = 458, // "Playing now"
		KEY_PLAYERINFO_NEEDFOCUSBTNDES = 469, // "Follow"
		KEY_PLAYERINFO_FOCUSBTNDES = 470, // "Following"
		KEY_PLAYERINFO_MYDES = 548,
		KEY_PLAYERINFO_OTHERDES = 549,
		KEY_MESSAGEBOX_NOTICE = 571,
		KEY_PLAYERINFO_SIGNCHANGE = 587,
		KEY_FUNC_NOOPEN = 629,
		KEY_MESSAGEBOX_CANCELFOCUSDES = 630, // "Do you want to stop following?"
		KEY_PLAYERINFO_SIGNATURE = 906, // "Nothing written yet", in place of an empty signature
		KEY_PLAYERINFO_TEAMSEGMENT_POINT = 1123,
		KEY_PLAYERINFO_NOTEAM = 61553,
		KEY_PLAYERINFO_ACHIEVEMENT = 61554,
		PlayerIsGone = 61555,
		Age = 61556,
		NeighbourLine = 61650, // the first of four, which the local server sends by number
	};
	// clang-format on
};

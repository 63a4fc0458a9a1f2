#pragma once

// Texts of the lobby's windows, by number (most of them in content/texts/en.people.csv).
struct lobbyText {
	// The comments are not aligned, so that a new row changes no other line.
	// clang-format off
	enum : int {
		KEY_FUNC_CREATEGAME_TYPE_0 = 104, // how a battle is played
		KEY_FUNC_CREATEGAME_TYPE_1 = 105,
		KEY_FUNC_CREATEGAME_TYPE_2 = 433,
		KEY_JUNXIAN_RULE1 = 143, // the titles of the texts about ranks
		KEY_JUNXIAN_RULE6 = 1510,
		KEY_INPUT_NICK_MUST = 148, // "Please write a name"
		KEY_INPUT_RESERVED_WORLDS = 418, // "Please choose other words"
		KEY_PLAYERSHARE_DEFAULTSHAREDES = 609,
		KEY_PLAYERSHARE_DESSAVE = 625, // "Please choose other words"
		KEY_PLAYERSHARE_NOSAVETIP = 626, // "Your words are saved"
		KEY_FUNC_NOOPEN = 629,
		NoSuchService = 59103, // "Not available here"
		KEY_FIGHTTEAM_CHATINPUTSENSITIVE = 744,
		KEY_FIGHTTEAM_CHATINPUTNONULL = 745,
		KEY_CHATINVITATION_DES1 = 800, // the invitation itself; the server passes on only its number
		KEY_CHAT_SENDFAST = 818,
		KEY_CHAT_INVITATION = 821, // "You have just invited them"
		Copied = 1018,
		KEY_NO_FOCUS_ON_SELF = 1512,
		ChatWith = 61507,
		TeamInvitation = 61510,
		KEY_FIGHTTEAM_INVATATIONDES = 61571, // "Your team is invited"
		ChatTeam = 61572,
		ChatNews,
		ChatRoom,
		ChatPrivate,
		ChatNobody,
		RoomInvitation = 63604,
		KEY_RANKING_SENTIMENTDES = 588, // the tabs of the rankings
		KEY_RANKING_SEGMENTDES = 589,
		KEY_RANKING_TEAMSEGMENTDES = 590,
		KEY_RANKING_FIGHTTEAMDES = 781,
		KEY_RANK_NOPEOPLE = 606,
		KEY_RANKING_MYRANK = 607,
		KEY_RANKING_OUTRANK = 608,
		KEY_RANK_FANSNUM = 631, // the titles of the columns
		KEY_RANK_SEGMENTDES = 632,
		KEY_RANK_TEAMSEGMENTDES = 633,
		KEY_RANKING_CAPDES = 677,
		KEY_RANKING_FIGHTTEAMDES2 = 783,
		KEY_RANKING_FIGHTTEAMDES3 = 784,
		KEY_RANKING_FIGHTTEAMDES4 = 785,
		KEY_RANKING_PLAYERDES = 61570,
		KEY_RANK_MYTEAMRANK = 789,
		KEY_RANK_NOMYTEAMRANK = 790,
		KEY_RANK_NOMYTEAM = 791,
	};
	// clang-format on
};

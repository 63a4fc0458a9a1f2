#pragma once

// The names under which the game keeps its small notes on this device. Those listed under "Of one player" belong to one
// account in one zone and go through PlayerNotes, all others through engine/Preferences.h.
struct LocalConstKey {
	// The account that is bound to a sign-in service. Its token is a secret: only ever in the ProtectedStore.
	static constexpr char SSOType[] = "SSOType"; // one of the four kinds below
	static constexpr char SSOUserID[] = "SSOUserID";
	static constexpr char SSOToken[] = "SSOToken";
	static constexpr char SSOGooglePrefix[] = "google";
	static constexpr char SSOApplePrefix[] = "apple";
	static constexpr char SSOFacebookPrefix[] = "fb";
	static constexpr char SSOWeChatPrefix[] = "wx";
	static constexpr char UserUUID[] = "UserUUID"; // the account of the last login; a guest signs in with it alone
	static constexpr char GuestUUID[] = "GuestUUID";
	static constexpr char ZoneId[] = "ZoneId";     // -1 until one is chosen
	static constexpr char NewGuide[] = "NewGuide"; // 1: the account is new, and the first tutorial is due
	static constexpr char FenroPrivacyPolicyInit[] = "FenroPrivacyPolicyInit"; // "true" once it was shown

	// Settings. 1 is off for both sounds.
	static constexpr char SoundMute[] = "SoundMute";
	static constexpr char MusicMute[] = "MusicOpr";
	static constexpr char WaterDropTip[] = "WaterDropTip";
	static constexpr char UIShow[] = "UIShow"; // 1 hides the screens over the boards, in test builds
	static constexpr char DoubleRocker[] = "OpenClickFire";
	static constexpr char SwitchScreen[] = "Landscape";
	static constexpr char _3DView[] = "3DView";

	// The profile as last heard from the server.
	static constexpr char NickName[] = "NickName";
	static constexpr char Age[] = "Age";
	static constexpr char HeadID[] = "HeadID";
	static constexpr char Sex[] = "Sex";
	static constexpr char Signature[] = "Signature";
	static constexpr char Country[] = "Country";
	static constexpr char CurSegmentID[] = "CurSegmentID";
	static constexpr char CurTeamSegmentID[] = "CurTeamSegmentID";

	// Parts of keys.
	static constexpr char DailyBattle[] = "DailyBattle";                     // followed by a number
	static constexpr char LastViewChatTime[] = "Tuvo_LastViewTime";          // preceded by the account
	static constexpr char FenroGetLimitGiftTime[] = "FenroGetLimitGiftTime"; // preceded by the account

	// Of one player. Times are texts of whole numbers.
	static constexpr char FenroLoginTimeToday[] = "FenroLoginTimeToday"; // time of a day's first login (GetServerTimeS)
	static constexpr char FenroEnergyGiftCoolingTime[] = "FenroEnergyGiftCoolingTime";
	static constexpr char FenroDiamondGiftCoolingTime[] = "FenroDiamondGiftCoolingTime";
	// When energy was bought for gold last, and how often on that day: "time#count".
	static constexpr char FenroGold2EnergyBuyTime[] = "FenroGold2EnergyBuyTime";
	static constexpr char FenroActivityGold2EnergyBuyTime[] = "FenroActivityGold2EnergyBuyTime";
	// "Get" once the additional reward was bought; followed by "_" and the number of the element.
	static constexpr char FenroBuyAdditionalReward[] = "FenroBuyAdditionalReward";
	static constexpr char FenroActivityOpenExp[] = "FenroActivityOpenExp"; // followed by the activity's name
	static constexpr char FenroNewShopGift[] = "FenroNewShopGift";
	static constexpr char FenroNewInstanceShopGift[] = "FenroNewInstanceShopGift";
	static constexpr char FenroActivityMapTip[] = "FenroActivityMapTip"; // "false" once the player has closed it
	static constexpr char KnownDoors[] = "FenroKnownDoors"; // names of the home screen's doors, each between spaces
	static constexpr char FenroGDPRTip[] = "FenroGDPRTip";  // "true" once it was shown

	// Not in use. The names stay taken, since a device may still hold them.
	static constexpr char MockUserID[] = "MockUserID";
	static constexpr char ControlMode[] = "LeftOperation";
	static constexpr char FixedJoystick[] = "FightOpr2";
	static constexpr char Effect[] = "FractureEffect";
	static constexpr char pveSwitch[] = "PVESwitch";
	static constexpr char EnableComoboCombine[] = "EnableComoboCombine";
	static constexpr char MustOverlapCombine[] = "MustOverlapCombine";
	static constexpr char AutoUseSkill[] = "Tuvo_Auto";
	static constexpr char x2GameTime[] = "Tuvo_x2GameTime";
	static constexpr char ArenaScore[] = "Tuvo_ArenaScore";
	static constexpr char ArenaRank[] = "Tuvo_ArenaRank";
	static constexpr char NoticeBox[] = "NoticeBox";
	static constexpr char ExpeditionFightValue[] = "ExpeditionFightValue";
	static constexpr char FenroNewElement[] = "FenroNewElemnt";
	static constexpr char FenroEnergyAdCoolingTime[] = "FenroEnergyAdCoolingTime";
	static constexpr char FenroSpeedAdCoolingTime[] = "FenroSpeedAdCoolingTime";
	static constexpr char FenroNotificationID[] = "FenroNotificationID";
	static constexpr char FenroActivityEnergyAdCoolingTime[] = "FenroActivityEnergyAdCoolingTime";
	static constexpr char FenroActivitySpeedAdCoolingTime[] = "FenroActivitySpeedAdCoolingTime";
	static constexpr char FenroRewardAdCount[] = "FenroRewardAdCount";

	// Not names but the maker's pages, for the information window.
	static constexpr char VornMarchTwitterUrl[] = "https://fenro.example/twitter";
	static constexpr char VornMarchDiscordUrl[] = "https://fenro.example/discord";
	static constexpr char VornMarchFaceBookUrl[] = "https://fenro.example/facebook";
	static constexpr char VornMarchRedditUrl[] = "https://fenro.example/reddit";
	static constexpr char VornMarchGoogleUrl[] = "https://fenro.example/google";
	static constexpr char VornMarchIOSUrl[] = "https://fenro.example/ios";
};

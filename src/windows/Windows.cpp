#include "windows/Windows.h"

#include "core/Distinct.h"
#include "engine/Description.h"
#include "engine/Log.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <iterator>

namespace {
constexpr enFuncName OffTheStack = WindowRow::OffTheStack;

constexpr WindowRow windows[] = {
	{"UILanguageSelect", enFuncName_Language, "LanguageSelect"},
	{"MailMainScript", enFuncName_Mail, "MailNew"},
	{"NoticeBoxScript", enFuncName_Tuvo_NoticeBox, "NoticeBoxPanel", false, WindowEnd::Hidden, WindowTurn::Beside},
	{"FenroTaskScript", enFuncName_FenroTask, "FenroTaskPanel", false, WindowEnd::Hidden, WindowTurn::Beside},
	{"FenroTaskInfoScript", enFuncName_FenroTaskInfo, "FenroTaskInfoPanel"},
	{"FenroOrderScript", enFuncName_FenroOrder, "FenroOrder"},
	{"FenroTaskFinishScript", enFuncName_FenroTaskFinish, "FenroTaskFinish", false, WindowEnd::Hidden,
		WindowTurn::Beside},
	{"FenroMaterialMessageBoxScript", enFuncName_FenroMaterialMessageBox, "MaterialMessageBox"},
	{"FenroOrderShopScript", enFuncName_FenroOrderShop, "FenroOrderShop"},
	{"FenroStoreScript", enFuncName_FenroStore, "FenroStore"},
	{"FenroSpeedUpMessageBoxScript", enFuncName_FenroSpeedUpMessageBox, "SpeedUpMessageBox"},
	{"FenroElementSeriesScript", enFuncName_FenroElementSeries, "FenroElementSeries"},
	{"FenroPlayerUpgradeScript", enFuncName_FenroPlayerUpgrade, "FenroPlayerUpgrade", false, WindowEnd::Hidden},
	{"FenroMarketScript", enFuncName_FenroMarket, "FenroMarket"},
	{"FenroChestMessageBoxScript", enFuncName_FenroChestMessageBox, "ChestMessageBox", false, WindowEnd::Hidden},
	{"FenroDailyTaskScript", enFuncName_FenroDailyTask, "FenroDailyTask"},
	{"FenroSetUpScript", enFuncName_FenroSetUp, "FenroSetUp"},
	{"FenroLandscapeScript", enFuncName_FenroLandcape, "FenroLandscape"},
	{"FenroNoticeSuperFenroScript", enFuncName_NoticeSuperFenro, "NoticeSuperFenro"},
	{"FenroRotaryScript", enFuncName_FenroRotary, "FenroRotary"},
	{"FenroEnergyActivityScript", enFuncName_FenroEnergyActivity, "FenroEnergyActivity"},
	{"FenroActivityScript", enFuncName_FenroActivity, "FenroActivity"},
	{"FenroActivityRewardScript", enFuncName_FenroActivityReward, "FenroActivityReward", false, WindowEnd::Hidden,
		WindowTurn::Beside},
	{"FenroActivityRewardMessageBoxScript", enFuncName_FenroActivityRewardMessageBox, "ActivityRewardMessageBox", false,
		WindowEnd::Destroyed, WindowTurn::AfterPlay},
	{"FenroStaytunedScript", enFuncName_FenroStaytuned, "FenroStaytuned"},
	{"FenroGameOpenScript", enFuncName_FenroGameOpen, "Camanim2"},
	{"FenroAdvertisingScript", enFuncName_FenroAdvertising, "FenroAdvertising"},
	{"FenroElementBuyScript", enFuncName_FenroElementBuy, "FenroElementBuy"},
	{"FenroActivityHelpScript", enFuncName_FenroActivityHelp, "FenroActivityHelp"},
	{"FenroRedWorkerScript", enFuncName_FenroRedWorker, "FenroRedWorker"},
	{"FenroLandscapeLevelScript", enFuncName_FenroLandscapeLevel, "FenroLandscapeLevel"},
	{"FenroLandscapeHelpScript", enFuncName_FenroLandscapeHelp, "FenroLandscapeHelp"},
	{"FenroLandscapeRewardScript", enFuncName_FenroLandscapeReward, "FenroLandscapeReward"},
	{"FenroLandscapeUpgradeScript", enFuncName_FenroLandscapeUpgrade, "FenroLandscapeUpgrade"},
	{"FenroUnLockFenroTipScript", enFuncName_UnLockFenroTip, "FenroUnLockFenroTip"},
	{"FenroMapSelectScript", enFuncName_FenroMapSelect, "FenroMapSelect"},
	{"FenroBuyWorkerScript", enFuncName_FenroBuyWorker, "FenroBuyWorker"},
	{"FenroBuyLandScript", enFuncName_FenroBuyLand, "FenroBuyLand", false, WindowEnd::Destroyed, WindowTurn::AfterPlay},
	{"FenroLandscapeDecorationTipScript", enFuncName_FenroLandscapeDecorationTip, "FenroLandscapeDecorationTip"},
	{"FenroLoginRewardScript", enFuncName_FenroLoginReward, "FenroLoginReward", false, WindowEnd::Destroyed,
		WindowTurn::OnArrival},
	{"FenroLoginWorkerActivityScript", enFuncName_FenroLoginWorkerActivity, "FenroLoginWorkerActivity"},
	{"FenroDeBugMenuScript", enFuncName_FenroDeBugMenu, "FenroDeBugMenu"},
	{"FenroPetHouseScript", enFuncName_FenroPetHouse, "FenroPetHouse"},
	{"FenroPetHelpScript", enFuncName_FenroPetHelp, "FenroPetHelp"},
	{"FenroGDPRTipScript", enFuncName_FenroGDPRTip, "FenroGDPRTip"},
	{"FenroScheduleTipScript", enFuncName_FenroScheduleTip, "FenroScheduleTip"},
	{"FenroCornAdTipScript", enFuncName_FenroCornAdTip, "FenroCornAdTip"},
	{"FenroBuyMonthCardScript", enFuncName_FenroBuyMouthCard, "FenroBuyMonthCard", false, WindowEnd::Destroyed,
		WindowTurn::OnArrival},
	{"FenroBuyNewPlayerGiftScript", enFuncName_FenroBuyNewPlayerGift, "FenroBuyNewPlayerGift", false,
		WindowEnd::Destroyed, WindowTurn::AfterPlay},
	{"FenroBuyDiamondScript", enFuncName_FenroBuyDiamond, "FenroBuyDiamond"},
	{"FenroGoldMesssageBoxScript", enFuncName_FenroGoldMessageBox, "GoldMessageBox"},
	{"FenroHabitatTipScript", enFuncName_FenroHabitatTip, "FenroHabitatTip"},
	{"FenroNoSpecialGoldTipScript", enFuncName_FenroNoSpecialGoldTip, "FenroNoSpecialGoldTip"},
	{"FenroHabitatScript", enFuncName_FenroHabitat, "FenroHabitat"},
	{"FenroHabitatHelpScript", enFuncName_FenroHabitatHelp, "FenroHabitatHelp"},
	{"FenroHabitatUpgradeScript", enFuncName_FenroHabitatUpgrade, "FenroHabitatUpgrade"},
	{"FenroBuyMagicStickScript", enFuncName_FenroBuyMagicStick, "FenroBuyMagicStick"},
	{"FenroBuyAnimalGiftScript", enFuncName_FenroBuyAnimalGift, "FenroBuyAnimalGift", false, WindowEnd::Detached,
		WindowTurn::AfterPlay},
	{"FenroBuyMagicStickGiftScript", enFuncName_FenroBuyMagicStickGift, "FenroBuyMagicStickGift", false,
		WindowEnd::Detached, WindowTurn::AfterPlay},
	{"FenroCommonPrivacyPolicyMessageBoxScript", enFuncName_FenroCommonPrivacyPolicyMessageBox,
		"FenroCommonPrivacyPolicyMessageBox"},
	{"FenroActivityHelp2Script", enFuncName_FenroActivityHelp2, "FenroActivityHelp2"},
	{"FenroVideoGamesCityHelpScript", enFuncName_FenroVideoGamesCityHelp, "FenroVideoGamesCityHelp"},
	{"FenroBuyVipMessageBoxScript", enFuncName_FenroBuyVipMessageBox, "FenroBuyVipMessageBox"},
	{"FenroFirstLandscapeHelpScript", enFuncName_FenroFirstLandscapeHelp, "FenroFirstLandscapeHelp"},
	{"FenroUniversalCrystalHelpScript", enFuncName_FenroUniversalCrystalHelp, "FenroUniversalCrystalHelp"},
	{"FenroGoldSpeedUpActivityScript", enFuncName_FenroGoldSpeedUpActivity, "FenroGoldSpeedUpActivity"},
	{"FenroBuildSpeedActivityScript", enFuncName_FenroBuildSpeedActivity, "FenroBuildSpeedActivity"},
	{"FenroPearlMerchantsActivityScript", enFuncName_FenroPearlMerchantsActivity, "FenroPearlMerchantsActivity"},
	{"templateScript", enFuncName_Max, "template"},

	// Older windows, by the class of their opener (WindowOpener).
	{"BattlePiecesSgl", OffTheStack, "BattlePieces"},
	{"CoinInfoPanelSgl", enFuncName_Tuvo_CoinInfoPanel, "CoinInfoPanel"},
	{"CommonTipSgl", OffTheStack, "UI/CommonTip"},
	{"TuvoClearBlockSgl", enFuncName_Tuvo_ClearBlock, "TuvoClearBlock"},
	{"TuvoShowMessageSgl", OffTheStack, "TuvoShowMessageBox"},
	{"FunctionLockPanelSgel", enFuncName_Tuvo_FunctionLockPanel, "FunctionLockPanel"},
	{"GuidPanelSgl", enFuncName_GuidPanel, "GuidPanel"},
	{"GuidePanelSgl", OffTheStack, "GuidePanel"},
	{"GuideTrainSgl", enFuncName_GuideTrain, "CommanderTrain", true},
	{"HelpInforSgl", enFuncName_Tuvo_GameDescribe, "GameDescribe"},
	{"InfoShowSgl", OffTheStack, "InfoShow"},
	{"RankingListSgl", enFuncName_RankingList, "UI/RankingList", true},
	{"RoleDialogSgl", OffTheStack, "BattleGuideChat"},
	{"SampleTipsSgl", OffTheStack, "SampleTips"},
	{"SignInSgl", enFuncName_SignIn, "UI/SignIn", true},
	{"TileMapSampleTipsSgl", OffTheStack, "TileMapSampleTips"},
	{"UIAIMessageBoxSgl", OffTheStack, "AIMessageBox"},
	{"UIAnnouncementSgl", OffTheStack, "AnnouncementMessageBox"},
	{"UIBuyTankMessageBoxSgl", enFuncName_BuyTankMessage, "UI/TankBuyMessageBox"},
	{"UIChatSgl", enFuncName_Chat, "UI/Chat", true},
	{"UICommonGoldAnimationSgl", OffTheStack, "GoldAnimation"},
	{"UIEvaluateSgl", enFuncName_Evaluate, "Feedback"},
	{"UIFTGroupInvitationMessageBoxSgl", enFuncName_FTInvatationMessageBox, "UI/FTGroupInvatationMessageBox"},
	{"UIGetFocusBoxSgl", enFuncName_GetFocusBox, "UI/GetFocusBox"},
	{"UIGuideSgl", enFuncName_Guide, "UI/Guide", true},
	{"UIHelpSgl", enFuncName_Help, "UI/HelpBox"},
	{"UIInvatationMessageBoxSgl", enFuncName_InvatationMessageBox, "UI/InvatationMessageBox"},
	{"UILoginGuideSgl", OffTheStack, "LoginGuide"},
	{"UIMessageAuthInput", enFuncName_MessageBox, "UI/MessageAuthorizationBox", true},
	{"UIMessageBoxSgl", OffTheStack, "UI/MessageBox"},
	{"UIMessageBoxSgl_New", enFuncName_MessageBox_New, "MessageBox_new"},
	{"UINetTipsSgl", OffTheStack, "NetTips"},
	{"UINewVersionSgl", enFuncName_NewVersion, "UI/NewVersion"},
	{"UINormalTipsSgl", enFuncName_Tips, "UI/Tips", true},
	{"UIPassworldInputSgl", enFuncName_PasswordInput, "UI/PasswordInput"},
	{"UIPlayerInfoHeadPoratoitSgl", enFuncName_HeadPoratoitSelect, "UI/ChangeHeadPortait", true},
	{"UIPlayerInfoSgl", enFuncName_PlayerInfo, "UI/PlayerInfo", true},
	{"UIPlayerShareSgl", enFuncName_PlayerShare, "UI/PlayerShare", true},
	{"UIQRCodeBoxScriptSgl", enFuncName_QRCodeBox, "UI/QRCodeBox"},
	{"UIQRScanSgl", enFuncName_QRScan, "UI/QRScan", true},
	{"UIReNameMessageBoxSgl", enFuncName_ReName, "SetNameMessageBox"},
	{"UIRepeatAccountSgl", enFuncName_AccountSwitch, "UI/AccountSwitch", true},
	{"UIRewardsShowSgl", enFuncName_RewardsShow, "RewardsShow"},
	{"UISeasonSettlementSgl", enFuncName_SeasonSettlement, "SeasonReward"},
	{"UISegmentSgl", enFuncName_Segment, "UI/JunxianDes", true},
	{"UIShareMessageSgl", enFuncName_ShareMessage, "UI/ShareMessageBox"},
	{"UIShowRoleSgl", enFuncName_ShowRole, "UI/SelectTank", true},
	{"UISkillGuideSgl", enFuncName_SkillGuide, "UI/SkillGuide", true},
	{"UITeamGuideSgl", OffTheStack, "UI/TeamGuide"},
	{"UITeamSegmentSgl", enFuncName_TeamSegment, "UI/DuanweiDes", true},
	{"UIWaitVSSgl", enFuncName_WaitVS, "WaitVS"},
	{"VornDayTaskSgl", enFuncName_DayTask, "VornDayTask", true},
	{"VornNewsSgl", enFuncName_VornNews, "News", true},
	{"VornRoomSgl", enFuncName_VornRoom, "Room", true},
	{"VornSeasonRewardViewSgl", OffTheStack, "SeasonRewardView"},
	{"VornUpSeasonLevelSgl", enFuncName_VornUpSeasonLevel, "UpSeasonLevel"},
};

static_assert(AreDistinct(windows,
				  [](const WindowRow &one, const WindowRow &other) {
					  return one.className == other.className || (one.id != OffTheStack && one.id == other.id);
				  }),
	"each window has a class and a number of its own");

template <class Key, class Value>
const WindowRow *FindBy(Key key, Value value)
{
	const auto *row = std::ranges::find(windows, value, key);
	return row == std::end(windows) ? nullptr : row;
}

// Returns the class of a window. Returns null, and writes a line to the log, when the window is not built yet.
const Description *FindClass(enFuncName id)
{
	const WindowRow *row = FindWindow(id);
	const Description *window = row ? Description::Find(row->className) : nullptr;
	if (!window)
		LogInfo("not built yet: " + (row ? std::string(row->className) : "window " + std::to_string(id)));
	return window;
}
}

const WindowRow *FindWindow(std::string_view className)
{
	return FindBy(&WindowRow::className, className);
}

const WindowRow *FindWindow(enFuncName id)
{
	return id == WindowRow::OffTheStack ? nullptr : FindBy(&WindowRow::id, id);
}

void OpenWindow(enFuncName id, std::initializer_list<Value> about)
{
	const Description *window = FindClass(id);
	if (!window)
		return OpenWindow(enFuncName_FenroStaytuned);
	const Operation *open = window->FindOperation("Open");
	if (!open)
		open = window->FindOperation("OpenTask");
	if (!open)
		return LogError(std::string("the DESCRIBE line of ") + window->Name() + " does not name how it opens");
	open->call(nullptr, about);
}

void OfferWindow(enFuncName id, std::initializer_list<Value> about)
{
	const Description *window = FindClass(id);
	if (!window)
		return;
	const Operation *open = window->FindOperation("Open"), *wait = window->FindOperation("OpenTask");
	if (wait)
		wait->call(nullptr, about);
	else if (open)
		UIRootCacheManager::OpenTask(id, [open, about = std::vector(about)] { open->call(nullptr, about); });
}

// The lobby's doors (see Lobby.h) to message boxes. Of their windows, only the one about an item is also opened by the
// board.

#include "config/CommonTexts.h"
#include "config/Currencies.h"
#include "config/HelpInforFactory.h"
#include "config/TextOf.h"
#include "lobby/Lobby.h"
#include "lobby/UIWaitVSSgl.h"
#include "login/UIAnnouncementScript.h"
#include "login/UIRepeatAccount.h"
#include "model/OwnPlayer.h"
#include "records/gs_battle_room.h"
#include "records/gs_shared.h"
#include "ui/HelpInforSgl.h"
#include "ui/UIInvatationMessageBoxSgl.h"
#include "ui/UIMessageBoxSgl.h"
#include "ui/UIMessageBoxSgl_New.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

namespace {
enum Text { MapQuestion = 63510, Invitation, ChestWaits };

// Opens a row of the table "HelpInfor" in one of the two help windows.
template <class Window, int Row>
void Explain()
{
	if (const auto &help = HelpInforFactory::GetInstance().GetItem(Row))
		Window::Open(TextOf(help->mTitle), TextOf(help->mContent));
}

const LobbyDoor help(63500, Explain<HelpInforSgl, 1>);
const LobbyDoor shortHelp(63501, Explain<UIHelpSgl, 2>);
const LobbyDoor chest(63502, [] {
	constexpr int chestOfShop = 9101;
	UIMessageBoxSgl_New::Open({.mTitle = TextOf(CommonText::OpenNowQuestion),
								  .mContent = TextOf(ChestWaits),
								  .mRightBtnDes = TextOf(CommonText::OpenNow),
								  .mShopId = chestOfShop,
								  .mstrTime = 90,
								  .mTimeToOpen = 7200},
		{});
});
const LobbyDoor invitation(63503, [] {
	const RecordRef<PlayInfoData> inviter = OwnProfile();
	UIInvatationMessageBoxSgl::Open({.mTitle = inviter->mName,
										.mContent = TextOf(Invitation),
										.mLeftBtnDes = TextOf(CommonText::Cancel),
										.mRightBtnDes = TextOf(CommonText::Ok),
										.mHeadID = inviter->mPortraitID,
										.mRank = inviter->mSegmentID,
										.mRankStar = inviter->mSegmentStars,
										.mRoomRule = GSProto::enRoomGameRule_OnePKOne},
		[](enClickType) { UIInvatationMessageBoxSgl::PopHidden(); });
});
const LobbyDoor waiting(63504, [] { UIWaitVSSgl::Open(0, GSProto::enRoomGameRule_OnePKOne); });
const LobbyDoor gardens(63505, [] { UIRepeatAccountSgl::Open({.iSegment = 3, .iTeamSegment = 2}); });
const LobbyDoor announcement(63506, [] { UIAnnouncementScript::SetAnnouncement({}); });
const LobbyDoor item(63508, [] { OpenWindow(enFuncName_Tuvo_CoinInfoPanel, {int(CounterItem::Diamonds)}); });
const LobbyDoor map(63507, [] {
	UIAIMessageBoxSgl::Open({.mTitle = TextOf(63507),
		.mContent = TextOf(MapQuestion),
		.mLeftBtnDes = TextOf(CommonText::Cancel),
		.mRightBtnDes = TextOf(CommonText::Ok),
		.mMessageBoxShowType = enMessageBoxShowType::enType_MapEdit});
});
}

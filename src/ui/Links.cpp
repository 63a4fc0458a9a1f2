#include "ui/Links.h"

#include "config/LocManager.h"
#include "engine/Device.h"
#include "engine/Text.h"
#include "model/FightTeamSystem.h"
#include "model/PlayerSystem.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

namespace {
void AskToJoin(const std::string &player, const std::string &team)
{
	const LocManager &texts = LocManager::GetInstance();
	UIMessageBoxSgl::Open({.mTitle = texts.GetText(enLanguage::KEY_GIFT_AD_6_NAME),
							  .mContent = texts.GetText(enLanguage::KEY_FIGHTTEAM_MESSAGE_ACCEPT_APPLY),
							  .mLeftBtnDes = texts.GetText(enLanguage::KEY_MESSAGEBOX_CANCEL),
							  .mRightBtnDes = texts.GetText(enLanguage::KEY_CONFIRM)},
		OnEventCallBack([=](enClickType type) {
			if (type == enClickType::enType_YES)
				FightTeamSystem::SendDealWithApplyRequest(team, player, true);
			UIMessageBoxSgl::PopHidden();
		}));
}
}

void FollowLink(const std::string &link)
{
	const std::vector<std::string> parts = Split(link, '#');
	if (parts[0] == "player" && parts.size() >= 2) {
		OpenWindow(enFuncName_PlayerInfo, {parts[1], true});
	} else if (parts[0] == "RoomID" && parts.size() >= 4) {
		if (const std::optional<int> room = TryReadInt(parts[1]))
			PlayerSystem::SendAnswerInvitationRequest(*room, parts[2], parts[3]);
	} else if (parts[0] == "Join" && parts.size() >= 3) {
		AskToJoin(parts[1], parts[2]);
	} else if (link.find("://") != link.npos) {
		ThisDevice().OpenAddress(link);
	}
}

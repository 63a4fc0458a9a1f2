#include "ui/UIRichLinkClick.h"

#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "model/FightTeamSystem.h"
#include "model/PlayerSystem.h"
#include "ui/LocManager.h"
#include "ui/UIMessageBoxSgl.h"

DESCRIBE(UIRichLinkClick)

void UIRichLinkClick::TouchClicked()
{
	Ref<Label> label = GetObject().Get<Label>();
	const std::string *link = label ? label->TouchedLink() : nullptr;
	if (!link)
		return;
	const std::vector<std::string> parts = Split(*link, '#');
	if (parts[0] == "player" && parts.size() >= 2) {
		LogWarning("other players cannot be shown yet");
	} else if (parts[0] == "RoomID" && parts.size() >= 4) {
		if (const std::optional<int> room = TryReadInt(parts[1]))
			PlayerSystem::SendAnswerInvitationRequest(*room, parts[2], parts[3]);
	} else if (parts[0] == "Join" && parts.size() >= 3) {
		strJoin = parts;
		AskToJoin();
	} else if (link->find("://") != link->npos) {
		ThisDevice().OpenAddress(*link);
	}
}

void UIRichLinkClick::AskToJoin()
{
	const LocManager &texts = LocManager::GetInstance();
	UIMessageBoxSgl::Open({.mTitle = texts.GetText(enLanguage::KEY_FIGHTTEAM_MESSAGE_ACCEPT_APPLY),
							  .mLeftBtnDes = texts.GetText(enLanguage::KEY_MESSAGEBOX_CANCEL),
							  .mRightBtnDes = texts.GetText(enLanguage::KEY_CONFIRM)},
		Bind<&UIRichLinkClick::HandMessageClick>(this));
}

void UIRichLinkClick::HandMessageClick(enClickType type)
{
	if (type == enClickType::enType_YES)
		FightTeamSystem::SendDealWithApplyRequest(strJoin.at(2), strJoin.at(1), true);
	UIMessageBoxSgl::PopHidden();
}

#include "lobby/TierWindows.h"

#include "config/TextOf.h"
#include "engine/ui/Label.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyTexts.h"
#include "lobby/guide/UILoginGuide.h"
#include "lobby/guide/UITeamGuide.h"

DESCRIBE(UISegmentAbout, mTitle, OnBackEvnet)
DESCRIBE(UISegmentSgl, Open)
DESCRIBE(UITeamSegmentAbout, OnBackEvnet, OnTeamGuideClick)
DESCRIBE(UITeamSegmentSgl, Open)
DESCRIBE(UIShowRole, OnBackEvnet)
DESCRIBE(UIShowRoleSgl)

namespace {
const LobbyDoor ranks(61513, [] { UISegmentSgl::Open(false); });
const LobbyDoor ranksOfFights(61514, [] { UISegmentSgl::Open(true); });
const LobbyDoor teamRanks(61515, UITeamSegmentSgl::Open);
const LobbyDoor role(61516, [] { UIShowRoleSgl::Open(); });
}

void UISegmentSgl::Open(bool bIsJueSha)
{
	if (Ref<UISegmentAbout> window = UIWindowSgl::Open())
		window->SetDisplay(bIsJueSha);
}

void UISegmentAbout::SetDisplay(bool bIsJueSha)
{
	UILoginGuideSgl::Hidden();
	mTitle->SetText(TextOf(bIsJueSha ? lobbyText::KEY_JUNXIAN_RULE6 : lobbyText::KEY_JUNXIAN_RULE1));
}

void UISegmentAbout::OnBackEvnet()
{
	UISegmentSgl::PopHidden();
}

void UITeamSegmentSgl::Open()
{
	UILoginGuideSgl::Hidden();
	UIWindowSgl::Open();
}

void UITeamSegmentAbout::OnBackEvnet()
{
	UITeamSegmentSgl::PopHidden();
}

void UITeamSegmentAbout::OnTeamGuideClick()
{
	UITeamGuideSgl::Open();
}

void UIShowRole::OnBackEvnet()
{
	UIShowRoleSgl::PopHidden();
}

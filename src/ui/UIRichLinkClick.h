#pragma once

#include "engine/Component.h"
#include "engine/ui/TouchListener.h"
#include "ui/MessageBoxData.h"

#include <string>
#include <vector>

// Beside a label with links: does what the touched one says. A link is a kind and what belongs to it, joined by "#":
//
//     player#<id>               shows that player
//     RoomID#<room>#<id>#<id>   accepts an invitation to a game
//     Join#<id>#<team>          lets somebody into the team, after a question
//     https://...               shows that page in the browser
//
// Any other kind, and a link that lacks a part, does nothing.
class UIRichLinkClick : public Component, public TouchListener {
public:
	void TouchClicked() override;

private:
	void AskToJoin();
	void HandMessageClick(enClickType type);

	std::vector<std::string> strJoin; // the link that the question is about

	DESCRIBED(UIRichLinkClick, Component)
};

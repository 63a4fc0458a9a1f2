#pragma once

#include "engine/Record.h"
#include "ui/UIRewardsShowScript.h"
#include "ui/UIWindowSgl.h"

namespace GSProto {
struct AwardUnit;
}

// Shows what the player has won or bought. What comes while the window is open joins the rest.
class UIRewardsShowSgl : public UIWindowSgl<UIRewardsShowSgl, UIRewardsShowScript> {
public:
	// The handler is called when the player has closed it. Nothing opens for no awards.
	static void Open(const std::vector<RecordRef<GSProto::AwardUnit>> &awards, Handler<> operaEvent = {});
	static void Open(const std::vector<ShopItemInfo> &rewards, Handler<> operaEvent = {});

	DESCRIBED(UIRewardsShowSgl, WindowOpener)
};

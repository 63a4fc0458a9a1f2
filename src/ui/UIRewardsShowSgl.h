#pragma once

#include "engine/Record.h"
#include "ui/UIRewardsShowScript.h"
#include "ui/UIWindowSgl.h"

namespace GSProto {
struct AwardUnit;
struct ItemInfo;
}

// Shows what the player has won or bought. What comes while the window is open joins the rest.
class UIRewardsShowSgl : public UIWindowSgl<UIRewardsShowSgl, UIRewardsShowScript> {
public:
	// The handler is called when the player has closed it. Nothing opens for no awards.
	static void Open(const std::vector<RecordRef<GSProto::AwardUnit>> &awards, Handler<> operaEvent = {});
	static void Open(const std::vector<RecordRef<GSProto::ItemInfo>> &items, Handler<> operaEvent = {});
	// Without a title it says that these are rewards. A second list shows when the first one has been closed.
	static void Open(const std::vector<ShopItemInfo> &rewards, Handler<> operaEvent = {}, const std::string &title = {},
		const std::vector<RecordRef<GSProto::ItemInfo>> &next = {});

	DESCRIBED(UIRewardsShowSgl, WindowOpener)
};

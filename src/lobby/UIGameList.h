#pragma once

#include "engine/Component.h"
#include "lobby/cells/RoomRecords.h"

#include <vector>

class Label;
class LocLabelScript;

// A room where others play, with a button to join them.
class UIGameListItem : public Component {
public:
	void SetDisplay(const BattleGameItem &room);
	static constexpr float GetHeight() { return 60; }

private:
	void OnEnterBattle();

	// Filled in by the template.
	Ref<Label> mBattleID, mBattleName;
	Ref<LocLabelScript> mBattleType;
	Ref<Object> mLockObj;

	BattleGameItem mBattleGameItem;

	DESCRIBED(UIGameListItem, Component)
};

// The list of the rooms that are open now. Placeholders fill the rest of the list.
class UIGameList : public Component {
public:
	void SetDisplay(const std::vector<BattleGameItem> &rooms);

protected:
	void OnStart() override;

private:
	void Reset();
	void SetData();

	// Filled in by the template.
	Ref<Object> mItem;
	Ref<Object> mContainer;
	std::vector<Ref<Object>> mDisplay;

	std::vector<BattleGameItem> mBattleGameItemList;

	DESCRIBED(UIGameList, Component)
};

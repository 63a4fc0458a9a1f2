#pragma once

#include "engine/Component.h"

#include <optional>
#include <vector>

// Places the doors at a lower corner of the screens over the boards: buttons that open a window, and that come and go.
// The first three are always visible. A small handle unfolds all others, and shows how long each door stays. Offers for
// money are always among these others. They are folded away again when a window opens.
//
// Code that shows or hides a door need do no more: at the end of the frame all doors get their places.
class DoorShelf : public Component {
public:
	// Places the doors at once, for code that points to one of them.
	void LayOut();

protected:
	void OnCreated() override;
	void OnFrame() override;
	void OnLate() override;

private:
	unsigned Shown() const;
	void OnHandleClick();
	void Unfold(bool isUnfolded);
	void Place(Object &door, Vec2 place, bool isShown);

	// Filled in by the template.
	Ref<Object> mGrid; // the parent of all doors, the most important first
	std::vector<Ref<Object>> mOffers;
	Ref<Object> mHandle;
	float mNextDoor = 102; // the distance from door to door; below 0: from right to left

	std::vector<Ref<Object>> mDoors; // all doors except offers
	bool mIsUnfolded = false;
	std::optional<unsigned> mPlaced; // the doors that were active at the last layout, a bit for each

	DESCRIBED(DoorShelf, Component)
};

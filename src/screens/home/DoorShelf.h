#pragma once

#include "engine/Component.h"

#include <optional>
#include <vector>

// The doors at a lower corner that come and go. The first three stand in sight; a small handle shows all others, and
// how long each is still there. Offers for money always lie behind it. Any window folds them away again.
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
	Ref<Object> mGrid; // has them all, the most important first
	std::vector<Ref<Object>> mOffers;
	Ref<Object> mHandle;
	float mNextDoor = 102; // below 0: from right to left

	std::vector<Ref<Object>> mDoors; // all except offers
	bool mIsUnfolded = false;
	std::optional<unsigned> mPlaced; // a bit for each door, set while that is active

	DESCRIBED(DoorShelf, Component)
};

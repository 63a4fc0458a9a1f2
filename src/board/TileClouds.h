#pragma once

#include "board/LandCover.h"
#include "engine/Routine.h"

#include <memory>
#include <optional>
#include <set>

class TileGrey;
class TileHealth;

// The clouds over land that the player has not opened yet. Each area asks for a level and for elements that must have
// been found. Then its clouds turn into mist, and the player can open it with magic sticks; an area that costs none
// opens by itself. Markers show what the next areas still need.
class TileClouds : public LandCover {
public:
	// Sets the layers below the clouds, which show when the clouds disappear, and the object of the scene that holds
	// the markers.
	void LieOver(const Ref<TileMapEdit> &elements, const Ref<TileGrey> &fog, const Ref<TileHealth> &sickness,
		const Ref<Object> &markers);

	// Decides which land is open, and which lies in mist. To be called before the elements of the map are made.
	void Prepare(const std::shared_ptr<PlayerMap> &map);
	void Show();

	// Whether all that an area asks for is there, except for the magic sticks.
	static bool IsBlockCanUnlock(int area);
	// Takes the sticks and opens the area, when there are enough.
	void RequstUnlockBlock(int area);
	// To be called when an element has been found or a level reached. Turns the clouds over areas that can now be
	// opened into mist, and opens areas that cost nothing.
	void CheckPreUnlock();

	// Called when the player taps a cell, or the sign of an area above it: makes the clouds of that area pulse. Returns
	// the area, or 0 when it is open already or opens only at a much higher level.
	int CloudBlocksClicked(Cell cell, std::optional<Vec3> finger = {});
	// Stops the pulsing of clouds that the player has tapped.
	void LetRest();

	// For tasks and scenes that lead to closed land. Nothing calls these yet.
	// The marker of the area that opens at the lowest level, or null.
	Ref<Object> FindTaskCloud() const;
	// Whether an area was open already when this map came.
	bool IsBlockUnlockedBak(int area) const { return mOpenBefore.contains(area); }
	// Lays a cloud over a cell and makes the cell part of an area, which is closed from then on.
	Ref<Object> PathCreateCouldBlockAt(Cell cell, int area);
	// Returns the object that marks an area's place in the scene, or null.
	static Ref<Object> FindUnlockPoint(int area);
	// Shows or hides the signs over the block on a cell (BlockProgress), after some seconds.
	Routine DelaySetActive(float seconds, Cell cell, bool isShown);

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void HandleNewElementEvent() { CheckPreUnlock(); }
	void HandleElement();
	void HandlePlayerLevelupEvent();

	bool IsOpenForNothing(int area) const;
	void Open(int area);
	Routine TurnToMist(int area);
	// Redraws clouds that look different now, because land beside them has been opened. `before` is the land as it was.
	void DrawBack(const Land &before);
	Vec3 MiddleOf(int area) const; // the middle of an area, on the ground
	Routine UnlockBlocks(std::vector<Cell> cells);
	void UnlockBlock(Cell cell, bool isHeard);
	void InitUnlockBlockState();
	// Makes the clouds of one area pulse, and stops those of all others.
	void Breathe(int area);
	void PutMarker(int area);
	void SetMarker(Object &marker, int area) const;
	int AreaOfSignOver(Cell cell, Vec3 finger) const;

	Ref<TileGrey> mFog;
	Ref<TileHealth> mSickness;
	Ref<Object> mMarkers;
	std::shared_ptr<PlayerMap> mMap;
	std::set<int> mOpenBefore;
	int mBreathing = 0; // the area whose clouds pulse; 0: none

	DESCRIBED(TileClouds, LandCover)
};

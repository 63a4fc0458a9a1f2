#pragma once

#include "board/LandCover.h"
#include "engine/Routine.h"

#include <memory>
#include <optional>
#include <set>

class TileGrey;
class TileHealth;

// The land that the player has not opened yet lies under clouds. Each area asks for a level and for elements that must
// have been found; then the clouds turn into mist, and magic sticks open it. A marker over each area says what it still
// needs.
class TileClouds : public LandCover {
public:
	// The layers below, which show when the clouds go, and the object of the scene that holds the markers.
	void LieOver(const Ref<TileMapEdit> &elements, const Ref<TileGrey> &fog, const Ref<TileHealth> &sickness,
		const Ref<Object> &markers);

	// Decides which land is open, and which lies in mist. To be called before the elements of the map are made.
	void Prepare(const std::shared_ptr<PlayerMap> &map);
	void Show();

	// Whether all that an area asks for is there, except for the magic sticks.
	static bool IsBlockCanUnlock(int area);
	// Takes the sticks and opens the area, when there are enough.
	void RequstUnlockBlock(int area);
	// Something has been found or reached: some areas may turn into mist now.
	void CheckPreUnlock();

	// The player taps a cell, or the sign of an area that stands over it: the clouds of that area breathe. Returns the
	// area; 0 when it is open, or opens too late to say anything yet.
	int CloudBlocksClicked(Cell cell, std::optional<Vec3> finger = {});
	// The player does something else: the clouds that he has tapped stop breathing.
	void LetRest();

	// For tasks and scenes that lead to closed land. Nothing calls these yet.
	// The marker of the area that opens at the lowest level, or null.
	Ref<Object> FindTaskCloud() const;
	// Whether an area was open already when this map came.
	bool IsBlockUnlockedBak(int area) const { return mOpenBefore.contains(area); }
	// Lays a cloud over a cell and makes the cell part of an area, which is closed from then on.
	Ref<Object> PathCreateCouldBlockAt(Cell cell, int area);
	// The place that the scene has for an area, or null.
	static Ref<Object> FindUnlockPoint(int area);
	// After some seconds, what a block shows above itself comes or goes.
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
	// The clouds beside land that has just been opened lie at its border from now on.
	void DrawBack(const Land &before);
	Routine ShowChange(int area);
	Vec3 MiddleOf(int area) const; // on the ground
	Routine UnlockBlocks(std::vector<Cell> cells);
	void UnlockBlock(Cell cell, bool isHeard);
	void InitUnlockBlockState();
	// The clouds of one area breathe; those of all others come to rest.
	void Breathe(int area);
	void PutMarker(int area);
	void SetMarker(Object &marker, int area) const;
	int AreaOfSignOver(Cell cell, Vec3 finger) const;

	Ref<TileGrey> mFog;
	Ref<TileHealth> mSickness;
	Ref<Object> mMarkers;
	std::shared_ptr<PlayerMap> mMap;
	std::set<int> mOpenBefore;
	int mBreathing = 0; // this area

	DESCRIBED(TileClouds, LandCover)
};

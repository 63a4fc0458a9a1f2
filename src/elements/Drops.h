#pragma once

#include "board/ActorAI.h"

#include <vector>

struct EventArgs_Bubble_Menu_Finish;

// Drops that drift over the board with the wind and are lost at the far side, unless the player taps them. This one, of
// water, holds a group of elements.
class WaterDrop : public ActorAI {
public:
	// For its tree.
	virtual bool CheckMapSpace();
	virtual void ReleaseBubble();
	BehaviourStatus MoveToTarget();
	void WaterDropDie();

protected:
	void OnStart() override;
	void OnFrame() override;
	void Burst();

private:
	Vec3 m_moveTargetPos{0};

	DESCRIBED(WaterDrop, ActorAI)
};

// Gives energy.
class EnergyDrop : public WaterDrop {
public:
	bool CheckMapSpace() override;
	void ReleaseBubble() override;

	DESCRIBED(EnergyDrop, WaterDrop)
};

// A balloon with elements, of which the player gets one for watching a video.
class AdWaterDrop : public WaterDrop {
public:
	// For its tree.
	void OpenWatchAdsMenu();

protected:
	void OnCreated() override;
	void OnStart() override;

private:
	void HandleWatchAdsFinish(const EventArgs_Bubble_Menu_Finish &finish);

	std::vector<int> m_BlockIds;

	DESCRIBED(AdWaterDrop, WaterDrop)
};

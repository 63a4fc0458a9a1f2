#pragma once

#include "board/ActorAI.h"

#include <vector>

struct EventArgs_Bubble_Menu_Finish;

// A drop of water that drifts over the board with the wind, and is lost at the far side unless the player taps it. It
// holds a group of elements.
class WaterDrop : public ActorAI {
public:
	// Called by the behaviour tree.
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

// A drop that gives energy.
class EnergyDrop : public WaterDrop {
public:
	bool CheckMapSpace() override;
	void ReleaseBubble() override;

	DESCRIBED(EnergyDrop, WaterDrop)
};

// A balloon with elements, of which the player gets one for watching a video.
class AdWaterDrop : public WaterDrop {
public:
	// Called by the behaviour tree.
	void OpenWatchAdsMenu();

protected:
	void OnCreated() override;
	void OnStart() override;

private:
	void HandleWatchAdsFinish(const EventArgs_Bubble_Menu_Finish &finish);

	std::vector<int> m_BlockIds;

	DESCRIBED(AdWaterDrop, WaterDrop)
};

#pragma once

#include "board/ActorAI.h"
#include "windows/HeldTasks.h"

#include <memory>
#include <optional>

class PlayerMap;

// A bubble with healing on its way to sick land. Until it arrives, no window opens by itself over the board. What is
// left over of much healing flies on to other land, perhaps for a minute, and holds back no windows.
class HealthBubble : public ActorAI {
public:
	// Sends healing to sick land. `held` says which windows wait until it arrives.
	static void Create(Vec3 place, int points, HeldTasks::What held = HeldTasks::Windows);
	// Sends the healing of something that was tapped, such as dew. More than three points go in four bubbles, and no
	// window or tag opens by itself until they are there.
	static void Send(Vec3 place, int points);
	// Brings the land that is healed next into view, for a tap that has sent healing there. Later ones leave the view
	// alone, as the player knows the land then.
	static void ShowTarget();

	// Called by the behaviour tree.
	bool FindTreatTarget();
	void TreatBlock();

protected:
	void OnFrame() override;
	void OnDestroyed() override { HealAtOnce(); }

private:
	static Ref<HealthBubble> FlyOn(Vec3 place, int points);
	void HealAtOnce();

	int m_HealthPoint = 0;
	std::shared_ptr<PlayerMap> mMap; // the map on which it started, even if another one is shown now
	std::optional<HeldTasks> mHeldTasks;

	DESCRIBED(HealthBubble, ActorAI)
};

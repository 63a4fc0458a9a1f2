#pragma once

#include "board/ActorAI.h"
#include "windows/HeldTasks.h"

#include <memory>
#include <optional>

class PlayerMap;

// Healing on its way to sick land. Until it is there, no window opens by itself over the board. What is then left over
// flies on, perhaps for a minute, and holds nothing back.
class HealthBubble : public ActorAI {
public:
	// `held` says what waits until the healing is there.
	static void Create(Vec3 place, int points, HeldTasks::What held = HeldTasks::Windows);
	// Sends the healing of something that was tapped, such as dew. More than three points go in four bubbles, and no
	// window or tag opens by itself until they are there.
	static void Send(Vec3 place, int points);

	// For its tree.
	bool FindTreatTarget();
	void TreatBlock();

protected:
	void OnFrame() override;
	void OnDestroyed() override { HealAtOnce(); }

private:
	static Ref<HealthBubble> FlyOn(Vec3 place, int points);
	void HealAtOnce();

	int m_HealthPoint = 0;
	std::shared_ptr<PlayerMap> mMap; // on which it set out, even when another one has come
	std::optional<HeldTasks> mHeldTasks;

	DESCRIBED(HealthBubble, ActorAI)
};

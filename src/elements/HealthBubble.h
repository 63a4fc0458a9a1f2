#pragma once

#include "board/ActorAI.h"
#include "windows/HeldTasks.h"

#include <memory>
#include <optional>

class PlayerMap;

// Healing on its way to sick land, which no window covers. What is left over there flies on, for a minute perhaps, and
// holds nothing back.
class HealthBubble : public ActorAI {
public:
	// Until it is there, what it holds back waits.
	static void Create(Vec3 place, int points, HeldTasks::What held = HeldTasks::Windows);
	// What a tap on dew or the like sends: more than three points go in four bubbles, and nothing else is told
	// meanwhile.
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
	std::shared_ptr<PlayerMap> mMap; // where it set out, also when that has gone
	std::optional<HeldTasks> mHeldTasks;

	DESCRIBED(HealthBubble, ActorAI)
};

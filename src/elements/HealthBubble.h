#pragma once

#include "board/ActorAI.h"
#include "windows/HeldTasks.h"

#include <optional>

// Healing on its way to sick land, which no window covers. What is left over there flies on, for a minute perhaps, and
// holds nothing back.
class HealthBubble : public ActorAI {
public:
	static Ref<HealthBubble> Create(Vec3 place, int points);
	// More than three points go in four of them. Until they are there, nothing else is told either.
	static void Send(Vec3 place, int points);

	// For its tree.
	bool FindTreatTarget();
	void TreatBlock();

private:
	static Ref<HealthBubble> FlyOn(Vec3 place, int points);

	int m_HealthPoint = 0;
	std::optional<HeldTasks> mHeldTasks;

	DESCRIBED(HealthBubble, ActorAI)
};

#pragma once

#include "board/ActorAI.h"
#include "windows/HeldTasks.h"

#include <optional>

// Healing on its way to sick land. What is left over there flies on. No window covers it.
class HealthBubble : public ActorAI {
public:
	static Ref<HealthBubble> Create(Vec3 place, int points);
	// More than three points go in four of them. Until they are there, nothing else is told either.
	static void Send(Vec3 place, int points);

	// For its tree.
	bool FindTreatTarget();
	void TreatBlock();

private:
	int m_HealthPoint = 0;
	std::optional<HeldTasks> mHeldTasks;

	DESCRIBED(HealthBubble, ActorAI)
};

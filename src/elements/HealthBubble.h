#pragma once

#include "elements/ActorAI.h"

// Healing on its way to sick land. What is left over there flies on.
class HealthBubble : public ActorAI {
public:
	static void Create(Vec3 place, int points);
	// More than three points go in four of them.
	static void Send(Vec3 place, int points);

	// For its tree.
	bool FindTreatTarget();
	void TreatBlock();

private:
	int m_HealthPoint = 0;

	DESCRIBED(HealthBubble, ActorAI)
};

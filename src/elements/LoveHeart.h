#pragma once

#include "board/ActorAI.h"

// A heart for workers that sleep: it flies to one of their houses and shortens the night there. While no worker sleeps
// it rises and fades.
class LoveHeart : public ActorAI {
public:
	static void Create(Vec3 place, int milliseconds);

	// Called by the behaviour tree.
	bool FindLoveHeartTarget();
	void Rise();
	void ReduceTuvoSleepTime();

private:
	int m_ReduceSleepTime = 0;

	DESCRIBED(LoveHeart, ActorAI)
};

#pragma once

#include "engine/Object.h"
#include "engine/motion/Animator.h"

#include <string>

// A state of some animator, and how fast it plays. Things that stand and walk have one for each.
struct AnimationPackage {
	Ref<Object> animationTarget;
	std::string animationName;
	float normalizedAnimationSpeed = 1;

	// Goes on when it plays already.
	void Play() const
	{
		const Ref<Animator> animator = animationTarget ? animationTarget->Get<Animator>() : nullptr;
		if (!animator)
			return;
		animator->speed = normalizedAnimationSpeed;
		if (animator->State() != animationName)
			animator->Play(animationName);
	}
};

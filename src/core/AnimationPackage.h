#pragma once

#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/motion/Animator.h"

#include <string>
#include <string_view>

// An animation state of an object, and the speed at which it plays. Figures that stand and walk have one for each.
struct AnimationPackage {
	Ref<Object> animationTarget;
	std::string animationName;
	float normalizedAnimationSpeed = 1;

	// Sets the speed, and starts the state unless it plays already.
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

// How templates write an AnimationPackage: the object, its state and, if it is not 1, the speed, as "Figure Walk 1.5".
template <>
struct FieldText<AnimationPackage> {
	static void Read(AnimationPackage &field, std::string_view text, FieldReader &reader)
	{
		const std::vector<std::string> parts = Split(Trim(text), ' ');
		if (parts.size() < 2 || parts.size() > 3)
			throw FieldError("an object, a state and perhaps a speed are needed");
		FieldText<Ref<Object>>::Read(field.animationTarget, parts[0], reader);
		field.animationName = parts[1];
		if (parts.size() == 3)
			field.normalizedAnimationSpeed = ReadNumber(parts[2]);
	}
	static void Copy(AnimationPackage &to, const AnimationPackage &from)
	{
		to = from;
		CopyField(to.animationTarget, from.animationTarget);
	}
};

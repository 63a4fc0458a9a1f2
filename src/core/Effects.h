#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <string_view>

class Object;

// Short effects that are shown where something happens: sparks, splashes, leaves.
struct Effects {
	// At a place in the world, by its name; it goes by itself. It moves along with the object that it is bound to.
	// Nothing happens when there is no such effect.
	static void PlayParticle(std::string_view effectStr, Ref<Object> bindObj, Vec3 position, int sortOrder);
	// Right before or behind a picture that it then belongs to: one that somebody has, or one from the pool of its
	// name. The first two go by themselves, the others stay.
	static void PlayParticle(Ref<Object> effect, Object &bindObj, bool isInFront);
	static void PlayParticle(std::string_view effectStr, Object &bindObj, bool isInFront);
	static void PlayParticleNotDestroy(Ref<Object> effect, Object &bindObj, bool isInFront);
	static void PlayParticleNotDestroy(std::string_view effectStr, Object &bindObj, bool isInFront);
};

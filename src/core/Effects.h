#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <string_view>

class Object;

// Short effects that are shown where something happens: sparks, splashes, leaves.
struct Effects {
	// Plays the effect of this name at a place in the world. It moves along with bindObj, and is destroyed when it is
	// over. Nothing happens when there is no such effect.
	static void PlayParticle(std::string_view effectStr, Ref<Object> bindObj, Vec3 position, int sortOrder);
	// Plays an effect right in front of a picture or right behind it, as a child of the picture's object (bindObj). The
	// effect is given, or taken from the pool of its name. PlayParticle destroys it when it is over,
	// PlayParticleNotDestroy does not.
	static void PlayParticle(Ref<Object> effect, Object &bindObj, bool isInFront);
	static void PlayParticle(std::string_view effectStr, Object &bindObj, bool isInFront);
	static void PlayParticleNotDestroy(Ref<Object> effect, Object &bindObj, bool isInFront);
	static void PlayParticleNotDestroy(std::string_view effectStr, Object &bindObj, bool isInFront);
};

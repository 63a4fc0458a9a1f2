#pragma once

#include "engine/Math.h"
#include "engine/motion/Tween.h"

class Object;

// Short effects on blocks. Each ends by itself, or together with its block.

void AddBornEffect(Object &block);      // light that falls on a new block
void AddBornEffect2(Object &pet);       // light that falls on a pet which comes as a worker
void AddHitGroundEffect(Object &block); // dust where a block lands
void AddShine(Object &block);           // a short glow in the shape of the block
void PlaySellEffect(const Object &block);

// Moves only the visible part of a block. The block itself stays where it belongs.
void MoveLook(Object &shown, Vec3 to, float seconds, const Curve &curve = {});
// Changes only the size of the visible part of a block. Whatever changed it before ends.
void ScaleLook(Object &shown, Vec3 from, Vec3 to, float seconds, const Curve &curve = {},
	TweenMethod method = TweenMethod::Linear);

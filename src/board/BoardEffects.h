#pragma once

#include "engine/Math.h"
#include "engine/motion/Curve.h"

class Object;

// Short effects on blocks. Each goes by itself, or with its block.

void AddBornEffect(Object &block);      // light falls on something new
void AddBornEffect2(Object &pet);       // the same for a pet that comes as a worker
void AddHitGroundEffect(Object &block); // dust where it lands
void AddShine(Object &block);           // it lights up in its own shape, for a moment
void PlaySellEffect(const Object &block);

// Moves the part of a block that is seen, while the block itself stays where it belongs.
void MoveLook(Object &shown, Vec3 to, float seconds, const Curve &curve = {});

#include "ui/PopIn.h"

#include "engine/Object.h"
#include "engine/motion/Tweens.h"

void PopIn(Object &cell, float delay)
{
	auto &grow = cell.GetOrAdd<ScaleTween>();
	grow.from = Vec3(0);
	grow.delay = delay;
	grow.duration = 0.2f;
	grow.Restart();
}

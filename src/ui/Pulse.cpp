#include "ui/Pulse.h"

#include "engine/motion/Tweens.h"

void Pulse(Object &object)
{
	Ref<ScaleTween> swell = object.Get<ScaleTween>();
	if (!swell) {
		swell = object.Add<ScaleTween>();
		swell->from = object.LocalScale();
		swell->to = object.LocalScale() * 1.2f;
		swell->curve = {{0, 0}, {0.5f, 1}, {1, 0}};
		swell->duration = 0.1f;
	}
	swell->Restart();
}

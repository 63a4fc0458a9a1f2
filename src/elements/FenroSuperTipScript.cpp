#include "elements/FenroSuperTipScript.h"

#include "engine/World.h"
#include "engine/motion/Tweens.h"

DESCRIBE(FenroSuperTipScript)

void FenroSuperTipScript::SetDisplay(float delay, float duration)
{
	auto &rise = GetObject().GetOrAdd<PositionTween>();
	rise.from = GetObject().LocalPosition();
	rise.to = rise.from + Vec3(0, 65, 0);
	rise.SetFinishHandler(Bind<&FenroSuperTipScript::TweenFinish>(this));
	auto &fade = GetObject().GetOrAdd<AlphaTween>();
	for (Tween *tween : {static_cast<Tween *>(&rise), static_cast<Tween *>(&fade)}) {
		tween->delay = delay;
		tween->duration = duration;
		tween->Restart();
	}
}

void FenroSuperTipScript::TweenFinish()
{
	Destroy(GetObject());
}

#include "elements/FenroSuperTipScript.h"

#include "engine/Object.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"

#include <algorithm>
#include <cmath>

DESCRIBE(FenroSuperTipScript)

void FenroSuperTipScript::SetDisplay(float delay, float duration)
{
	auto &rise = GetObject().GetOrAdd<PositionTween>();
	rise.from = FreePlace();
	rise.to = rise.from + Vec3(0, 65, 0);
	rise.SetFinishHandler(Bind<&FenroSuperTipScript::TweenFinish>(this));
	auto &fade = GetObject().GetOrAdd<AlphaTween>();
	for (Tween *tween : {static_cast<Tween *>(&rise), static_cast<Tween *>(&fade)}) {
		tween->delay = delay;
		tween->duration = duration;
		tween->Restart();
	}
}

Vec3 FenroSuperTipScript::FreePlace() const
{
	constexpr Vec2 room(110, 46);
	constexpr float aboveWhatIsPraised = 75;
	Vec3 place = GetObject().LocalPosition() + Vec3(0, aboveWhatIsPraised, 0);
	const Ref<Object> root = GetObject().Parent();
	auto isTaken = [&](const Ref<Object> &other) {
		const Ref<PositionTween> rise = other->Get<PositionTween>();
		return other != GetObject() && rise && rise->IsEnabled() && std::abs(rise->from.x - place.x) < room.x &&
			   std::abs(rise->from.y - place.y) < room.y;
	};
	while (root && std::ranges::any_of(root->Children(), isTaken))
		place.y -= room.y;
	return place;
}

void FenroSuperTipScript::TweenFinish()
{
	Destroy(GetObject());
}

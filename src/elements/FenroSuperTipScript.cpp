#include "elements/FenroSuperTipScript.h"

#include "engine/Object.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/UIRoot.h"

#include <algorithm>
#include <cmath>

DESCRIBE(FenroSuperTipScript, above)

void FenroSuperTipScript::SetDisplay(float delay, float duration)
{
	GetObject().SetLocalPosition(FreePlace());
	if (const Ref<UIRoot> screens = GetObject().GetAbove<UIRoot>())
		screens->KeepOnScreen(GetObject());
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

Vec3 FenroSuperTipScript::FreePlace() const
{
	constexpr Vec2 room(110, 46);
	constexpr float top = 225, below = 130;
	Vec3 place = GetObject().LocalPosition();
	const bool isHigh = place.y + above > top;
	place.y += isHigh ? -below : above;
	const Ref<Object> root = GetObject().Parent();
	auto isTaken = [&](const Ref<Object> &other) {
		const Vec3 way = other->LocalPosition() - place;
		return other != GetObject() && std::abs(way.x) < room.x && std::abs(way.y) < room.y;
	};
	while (root && std::ranges::any_of(root->Children(), isTaken))
		place.y += isHigh ? -room.y : room.y;
	return place;
}

void FenroSuperTipScript::TweenFinish()
{
	Destroy(GetObject());
}

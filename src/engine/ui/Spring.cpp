#include "engine/ui/Spring.h"

#include "engine/Object.h"
#include "engine/Time.h"

#include <cmath>
#include <utility>

DESCRIBE(Spring)

void Spring::Begin(Object &object, Vec3 target, Handler<> atEnd)
{
	Spring &spring = object.GetOrAdd<Spring>();
	const Handler<> before = std::exchange(spring.mAtEnd, std::move(atEnd));
	spring.mTarget = target;
	spring.SetEnabled(true);
	before();
}

void Spring::Stop(const Object &object)
{
	if (const Ref<Spring> spring = object.Get<Spring>())
		spring->End();
}

void Spring::End()
{
	SetEnabled(false);
	std::exchange(mAtEnd, {})();
}

float Spring::Remaining(float rate)
{
	return std::exp(-rate * Time::UnscaledDelta());
}

void Spring::OnAnimate()
{
	Object &object = GetObject();
	const Vec3 way = mTarget - object.LocalPosition();
	if (glm::length(way) > 1) {
		object.SetLocalPosition(mTarget - way * Remaining(Rate));
		return;
	}
	object.SetLocalPosition(mTarget);
	End();
}

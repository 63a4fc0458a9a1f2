#include "board/LegibleFromAfar.h"

#include "board/BoardView.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/motion/Curve.h"

#include <algorithm>

DESCRIBE(LegibleFromAfar)

float LegibleFromAfar::Scale(const Camera &eye)
{
	constexpr float comfortable = 11; // cells along the shorter side of the view
	const Vec2 screen = ThisDevice().ScreenSize();
	const float seen = 2 * eye.orthographicSize * std::min(1.f, screen.x / screen.y);
	return std::max(1.f, seen / comfortable);
}

void LegibleFromAfar::OnEnabled()
{
	mSince = Time::Real();
	OnLate(); // it may be drawn before its first OnLate
}

void LegibleFromAfar::OnLate()
{
	static const Curve springsUp{{0, 0.6f}, {0.1f, 1.06f}, {0.17f, 1}};
	if (const Ref<Camera> eye = boardView::Eye())
		GetObject().SetLocalScale(Vec3(Scale(*eye) * springsUp.At(float(Time::Real() - mSince))));
}

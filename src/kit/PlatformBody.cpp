#include "kit/PlatformBody.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float Pull = 30, FastestFall = 14;
constexpr float HalfWidth = 0.35f, HalfHeight = 0.5f;
constexpr float Skin = 0.01f; // the sides of the body are tested shorter by this, or it would catch on corners
constexpr float LongestStep = 1 / 60.0f;

int CellAt(float place)
{
	return int(std::floor(place + 0.5f));
}

bool IsAnySolid(const PlatformBody::IsSolid &isSolid, Vec2 one, Vec2 other)
{
	return isSolid(CellAt(one.x), CellAt(one.y)) || isSolid(CellAt(other.x), CellAt(other.y));
}
}

void PlatformBody::Jump(float height)
{
	if (!mStands)
		return;
	constexpr float spare = 0.3f;
	mRise = -std::sqrt(2 * Pull * (height + spare));
	mStands = false;
}

void PlatformBody::Move(float seconds, float direction, const IsSolid &isSolid)
{
	for (; seconds > 0; seconds -= LongestStep)
		Step(std::min(seconds, LongestStep), direction, isSolid);
}

void PlatformBody::Step(float seconds, float direction, const IsSolid &isSolid)
{
	if (direction != 0) {
		const float side = std::copysign(HalfWidth, direction), tall = HalfHeight - Skin;
		place.x += direction * speed * seconds;
		const float edge = place.x + side;
		if (IsAnySolid(isSolid, {edge, place.y - tall}, {edge, place.y + tall}))
			place.x = CellAt(edge) - std::copysign(0.5f + Skin, direction) - side;
	}
	mRise = std::min(mRise + Pull * seconds, FastestFall);
	place.y += mRise * seconds;
	const float end = place.y + std::copysign(HalfHeight, mRise), wide = HalfWidth - Skin;
	mStands = false;
	if (!IsAnySolid(isSolid, {place.x - wide, end}, {place.x + wide, end}))
		return;
	mStands = mRise > 0;
	place.y = CellAt(end) - std::copysign(0.5f + HalfHeight, mRise);
	mRise = 0;
}

#include "engine/motion/ParticleSystem.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/motion/Tweens.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ParticleSystem, duration, isLooping, playsByItself, burst, rate, life, area, distance, speed, direction,
	spread, pull, size, turn, spin, color, otherColor, growth, fade, Play, Stop)

namespace {
// The random numbers of one particle, always the same for the same particle. They are not those of Random.h, so that
// nothing in the game depends on effects.
class Dice {
public:
	Dice(std::uint32_t seed, std::int64_t particle) : mState(seed * 0x9e3779b9u + std::uint32_t(particle) * 0x85ebca6bu)
	{
	}

	// Returns a number from 0 to 1.
	float Roll()
	{
		mState += 0x6d2b79f5u;
		std::uint32_t mixed = (mState ^ mState >> 15) * (mState | 1u);
		mixed ^= mixed + (mixed ^ mixed >> 7) * (mixed | 61u);
		return float((mixed ^ mixed >> 14) >> 8) / float(1 << 24);
	}
	float Between(Vec2 range) { return glm::mix(range.x, range.y, Roll()); }

private:
	std::uint32_t mState;
};

Vec2 Towards(float degrees)
{
	const float angle = glm::radians(degrees);
	return {std::cos(angle), std::sin(angle)};
}
}

void ParticleSystem::Play()
{
	for (const Ref<ParticleSystem> &system : GetObject().GetAllBelow<ParticleSystem>())
		system->Start();
}

void ParticleSystem::Stop()
{
	for (const Ref<ParticleSystem> &system : GetObject().GetAllBelow<ParticleSystem>())
		system->mStopped = std::min(system->mStopped, system->mTime);
}

void ParticleSystem::Start()
{
	static std::uint32_t lastSeed = 0;
	mSeed = ++lastSeed;
	mTime = 0;
	mStopped = isLooping ? std::numeric_limits<double>::infinity() : std::max(duration - life.y, 0.0f);
}

void ParticleSystem::OnEnabled()
{
	if (playsByItself)
		Start();
}

void ParticleSystem::Advance(float seconds)
{
	for (const Ref<ParticleSystem> &system : GetObject().GetAllBelow<ParticleSystem>())
		system->Pass(seconds);
}

void ParticleSystem::OnAnimate()
{
	Pass(Time::Delta());
}

void ParticleSystem::Pass(float seconds)
{
	if (!IsPlaying())
		return;
	mTime += seconds;
	if (mTime >= std::max<double>(mStopped + life.y, isLooping ? 0 : duration))
		mTime = -1;
}

void ParticleSystem::OnDraw(const DrawContext &context)
{
	if (!IsPlaying())
		return;
	const DrawOrder order = context.OrderOf(GetObject(), sortingOrder);
	for (int i = 0; i < burst; i++)
		DrawParticle(context, order, i, mTime);
	const auto first = std::int64_t(std::ceil(std::max(mTime - life.y, 0.0) * rate));
	const auto end = std::int64_t(std::ceil(std::min(mTime, mStopped) * rate));
	for (std::int64_t i = first; i < end; i++)
		DrawParticle(context, order, burst + i, float(mTime - i / double(rate)));
}

void ParticleSystem::DrawParticle(
	const DrawContext &context, const DrawOrder &order, std::int64_t particle, float age) const
{
	Dice dice(mSeed, particle);
	const float wholeLife = dice.Between(life);
	if (age >= wholeLife)
		return;
	const float part = age / wholeLife;
	const Vec2 start = area * Vec2(dice.Roll() - 0.5f, dice.Roll() - 0.5f);
	// The particles of a burst are spread evenly over all directions.
	const float side = particle < burst ? (float(particle) + dice.Roll()) / float(burst) : dice.Roll();
	const Vec2 way = Towards(direction + spread * (side - 0.5f));
	const Vec2 place = start + way * (distance + dice.Between(speed) * age) + pull * (age * age / 2);
	const float half = dice.Between(size) * (growth.Empty() ? 1 : growth.At(part)) / 2;
	const Vec2 right = Towards(dice.Between(turn) + dice.Between(spin) * age);
	Color tint = Mix(color, otherColor, dice.Roll());
	tint.a *= fade.Empty() ? 1 : fade.At(part);

	const float unit = context.view.unit * std::abs(GetObject().WorldScale().x);
	const Vec2 origin = Vec2(context.view.ToScreen(GetObject().Position())) + place * unit;
	context.list.Add(order, {origin, right * unit, Vec2(-right.y, right.x) * unit}, {-half, -half, half, half},
		material.texture, BrushIn(context, tint));
}

Rect ParticleSystem::LocalArea() const
{
	const Vec2 half = (area + Vec2(size.y)) / 2.0f;
	return {-half.x, -half.y, half.x, half.y};
}

#pragma once

#include "engine/Renderer.h"
#include "engine/motion/Curve.h"

#include <cstdint>

// A shower of small pictures: sparks where elements combine, stars around a reward. The picture is the texture of its
// material. The particles move across the screen, whichever way the object is turned, and are scaled with it.
//
// The two numbers of life, speed, size, turn and spin are a minimum and a maximum, and each particle gets a random
// value between them.
class ParticleSystem : public Renderer {
public:
	// Seconds until the last particle has gone. Particles that come one after another stop early enough for that.
	float duration = 1;
	bool isLooping = false;
	bool playsByItself = true; // whether it plays whenever its object is activated

	int burst = 10; // particles at once
	float rate = 0; // further particles in each second

	Vec2 life{0.5f, 1}; // seconds
	Vec2 area{0, 0};    // width and height of the area in which they begin
	float distance = 0; // how far along their way they begin
	Vec2 speed{1, 2};
	float direction = 90; // degrees, 90 is up
	float spread = 360;   // degrees over which their directions are spread, in all
	Vec2 pull{0, 0};      // changes their speed in each second; 0 -1 makes them fall
	Vec2 size{0.1f, 0.2f};
	Vec2 turn{0, 0}; // degrees at the beginning
	Vec2 spin{0, 0}; // degrees in each second
	Color color;
	Color otherColor; // each particle has one between these two

	// Factors for the size and the alpha of a particle over its life, which runs from 0 to 1.
	Curve growth;
	Curve fade = {{0, 1}, {1, 0}};

	// Plays this system, and all systems below its object, from the beginning.
	void Play();
	// Emits no more particles, here and in all systems below its object. Those that are there live to their end.
	void Stop();
	// Moves this system, and all systems below its object, on by some seconds. This comes on top of game time, which
	// may be standing still.
	void Advance(float seconds);
	bool IsPlaying() const { return mTime >= 0; }

protected:
	void OnEnabled() override;
	void OnAnimate() override;
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;

private:
	void Start();
	void Pass(float seconds);
	void DrawParticle(const DrawContext &context, const DrawOrder &order, std::int64_t particle, float age) const;

	// Particles are not stored: the look of each at any time is computed from its number.
	double mTime = -1;   // since it was played; below 0 when it is over
	double mStopped = 0; // after this time no more particles come
	std::uint32_t mSeed = 0;

	DESCRIBED(ParticleSystem, Renderer)
};

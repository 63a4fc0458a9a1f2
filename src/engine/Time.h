#pragma once

// The clocks of the running frame. The frame loop advances them, and all other code reads them.
class Time {
public:
	// Returns the seconds of game time since the start. They stop while Scale() is 0. Within a fixed step, this is the
	// time of that step.
	static double Game() { return sGame; }
	// Returns how much game time this frame took.
	static float Delta() { return sDelta; }
	// Returns how long this frame took, whatever the time scale, for what keeps moving while the game is paused.
	static float UnscaledDelta() { return sUnscaledDelta; }
	// Returns the seconds of all frames since the start, whatever the time scale. They stop while the game is in the
	// background, as there are no frames then.
	static double Real() { return sReal; }
	static int Frame() { return sFrame; }
	static constexpr float FixedStep = 0.02f;

	// The time scale: 1 while the game runs, 0 while it is paused.
	static float Scale() { return sScale; }
	static void SetScale(float scale) { sScale = scale; }

private:
	friend struct Clock;

	inline static double sGame = 0;
	inline static double sReal = 0;
	inline static float sDelta = 0;
	inline static float sUnscaledDelta = 0;
	inline static float sScale = 1;
	inline static int sFrame = 0;
};

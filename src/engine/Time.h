#pragma once

// The clocks of the running frame. The frame loop moves them; everybody reads them.
class Time {
public:
	// Seconds of game time since the start. It rests while the time scale is 0; within a fixed step it is the step's.
	static double Game() { return sGame; }
	// How much game time this frame took.
	static float Delta() { return sDelta; }
	// The same without the time scale, for what moves on although the game rests.
	static float UnscaledDelta() { return sUnscaledDelta; }
	// All seconds that the frames were given. It rests while the game is in the background, for then there are none.
	static double Real() { return sReal; }
	static int Frame() { return sFrame; }
	static constexpr float FixedStep = 0.02f;

	// 0 or 1: whether the game goes on.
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

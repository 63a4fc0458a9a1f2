#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"

// Pulls its object to a place in the parent, fast at first, and ends exactly there.
class Spring : public Component {
public:
	// Begins to pull an object to a place. The handler is called once, however the movement ends: the object arrives,
	// or stood there already, somebody calls Stop, or the next Begin takes its place. It is not called when the object
	// is destroyed. While the object is hidden, the spring pauses.
	static void Begin(Object &object, Vec3 target, Handler<> atEnd = {});
	static void Stop(const Object &object);

	// Returns which part of a distance is left after this frame.
	static float Remaining(float rate);
	static constexpr float Rate = 12;

protected:
	void OnAnimate() override;

private:
	void End();

	Vec3 mTarget{0};
	Handler<> mAtEnd;

	DESCRIBED(Spring, Component)
};

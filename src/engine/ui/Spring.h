#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"

// Pulls its object to a place in the parent, fast at first, and ends exactly there.
class Spring : public Component {
public:
	// The handler is called once, however the movement ends: the object is there, or stood there already, somebody
	// stops it, or the next one takes its place. It is not called when the object is destroyed. On a hidden object it
	// rests until that is seen again.
	static void Begin(Object &object, Vec3 target, Handler<> atEnd = {});
	static void Stop(const Object &object);

	// How much of a way is left after the time of this frame.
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

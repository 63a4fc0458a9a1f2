#pragma once

#include "engine/Component.h"

class Camera;

// A panel over something on the board, which springs up when it appears. When the view is far away it becomes larger
// than what it stands over, so that it can still be read and touched.
class LegibleFromAfar : public Component {
public:
	// Returns how many times larger such panels are in this view.
	static float Scale(const Camera &eye);

protected:
	void OnEnabled() override;
	void OnLate() override;

private:
	double mSince = 0; // when the panel appeared

	DESCRIBED(LegibleFromAfar, Component)
};

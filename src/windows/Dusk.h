#pragma once

#include "engine/Component.h"

// Darkens an object and all its children, as a window does with the game behind it.
class Dusk : public Component {
public:
	void Fall(bool isDark) { mIsDark = isDark; }
	// From now on the object becomes invisible instead of dark.
	void FallToNight() { mIsNight = true; }
	float Depth() const { return mDepth; }

protected:
	void OnFrame() override;
	void OnDrawBelow(DrawContext &context) override;

private:
	bool mIsDark = false;
	bool mIsNight = false;
	float mDepth = 0; // how dark the object is now, up to 1

	DESCRIBED(Dusk, Component)
};

// For a page that opens over the rest of its window: the rest is darkened as if another window had opened.
class PageOver : public Component {
protected:
	void OnEnabled() override;
	void OnDisabled() override;

	DESCRIBED(PageOver, Component)
};

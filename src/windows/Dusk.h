#pragma once

#include "engine/Component.h"

// Lets an object and all below it lie in the dusk, as the game does behind a window.
class Dusk : public Component {
public:
	void Fall(bool isDark) { mIsDark = isDark; }
	// In the night nothing is seen at all.
	void FallToNight() { mIsNight = true; }
	float Depth() const { return mDepth; }

protected:
	void OnFrame() override;
	void OnDrawBelow(DrawContext &context) override;

private:
	bool mIsDark = false;
	bool mIsNight = false;
	float mDepth = 0; // up to 1

	DESCRIBED(Dusk, Component)
};

// On a page that opens over its own window as another window would.
class PageOver : public Component {
protected:
	void OnEnabled() override;
	void OnDisabled() override;

	DESCRIBED(PageOver, Component)
};

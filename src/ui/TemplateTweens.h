#pragma once

#include "engine/motion/Tweens.h"

#include <string>
#include <vector>

// More tweens for templates than Tweens.h has, and their helpers.

// Changes a named colour of a renderer's material. An object without a renderer changes its own colour; if it has none
// either, the first widget below it changes. A light is off while it is black.
class TweenShaderColor : public ValueTween<Color> {
public:
	static TweenShaderColor &Begin(Object &go, float duration, Color color);

protected:
	Color GetValue() const override;
	void SetValue(Color value) override;

private:
	std::string colerParamName = "_TintColor"; // filled in by the template

	DESCRIBED(TweenShaderColor, Tween)
};

// Leads the object from colour to colour. The template binds PlayNextColor to the end of the object's ColorTween.
class TweenColorHelpScript : public Component {
public:
	void PlayNextColor();

protected:
	void OnStart() override { PlayNextColor(); }

private:
	std::vector<Color> mColor; // filled in by the template
	std::size_t iCurrentColorIndex = 0;

	DESCRIBED(TweenColorHelpScript, Component)
};

// Restarts the ScaleTween on the same object each time the object becomes active.
class TweenScaleEnable : public Component {
protected:
	void OnEnabled() override;

	DESCRIBED(TweenScaleEnable, Component)
};

#include "ui/TemplateTweens.h"

#include "engine/Light.h"
#include "engine/Renderer.h"
#include "engine/ui/Widget.h"

DESCRIBE(TweenShaderColor, from, to, colerParamName)
DESCRIBE(TweenColorHelpScript, mColor, PlayNextColor)
DESCRIBE(TweenScaleEnable)

namespace {
Colored *ColoredOnOrBelow(const Object &object)
{
	Colored *own = Colored::On(object);
	return own ? own : object.GetBelow<Widget>().Get();
}
}

TweenShaderColor &TweenShaderColor::Begin(Object &go, float duration, Color color)
{
	auto &tween = go.GetOrAdd<TweenShaderColor>();
	tween.duration = duration;
	tween.SetStartToCurrentValue();
	tween.to = color;
	tween.Restart();
	return tween;
}

Color TweenShaderColor::GetValue() const
{
	if (const Ref<Renderer> renderer = GetObject().Get<Renderer>())
		return renderer->material.GetColor(colerParamName);
	const Colored *colored = ColoredOnOrBelow(GetObject());
	return colored ? colored->GetColor() : Color{0, 0, 0, 1};
}

void TweenShaderColor::SetValue(Color value)
{
	if (const Ref<Renderer> renderer = GetObject().Get<Renderer>())
		renderer->material.SetColor(colerParamName, value);
	else if (Colored *colored = ColoredOnOrBelow(GetObject())) {
		colored->SetColor(value);
		if (auto *light = dynamic_cast<Light *>(colored))
			light->SetEnabled(value.r + value.g + value.b > 0.01f);
	}
}

void TweenColorHelpScript::PlayNextColor()
{
	if (mColor.empty())
		return;
	auto &tween = GetObject().GetOrAdd<ColorTween>();
	tween.SetStartToCurrentValue();
	tween.to = mColor[iCurrentColorIndex];
	tween.Restart();
	iCurrentColorIndex = (iCurrentColorIndex + 1) % mColor.size();
}

void TweenScaleEnable::OnEnabled()
{
	if (Ref<ScaleTween> tween = GetObject().Get<ScaleTween>())
		tween->Restart();
}

#include "ui/TemplateTweens.h"

#include "engine/Renderer.h"

DESCRIBE(TweenShaderColor, from, to, colerParamName)
DESCRIBE(TweenColorHelpScript, mColor, PlayNextColor)
DESCRIBE(TweenScaleEnable)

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
	const Colored *colored = Colored::On(GetObject());
	return colored ? colored->GetColor() : Color{0, 0, 0, 1};
}

void TweenShaderColor::SetValue(Color value)
{
	if (const Ref<Renderer> renderer = GetObject().Get<Renderer>())
		renderer->material.SetColor(colerParamName, value);
	else if (Colored *colored = Colored::On(GetObject()))
		colored->SetColor(value);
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

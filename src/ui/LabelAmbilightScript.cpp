#include "ui/LabelAmbilightScript.h"

#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

DESCRIBE(LabelAmbilightScript, mLabelShadow, mTweenAlphaGlows, cStartColor, cEndColor, fSpeed, fWight)

namespace {
// Where the light starts and ends, in text widths: outside the text, on either side.
constexpr float FirstPlace = -0.4f;
constexpr float LastPlace = 1.4f;

std::string Markup(Color color)
{
	auto part = [](float value) { return unsigned(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
	char text[9];
	std::snprintf(text, sizeof(text), "[%02x%02x%02x]", part(color.r), part(color.g), part(color.b));
	return text;
}
}

void LabelAmbilightScript::OnCreated()
{
	if (mLabelShadow)
		mLabelShadow->GetObject().SetActive(false);
}

void LabelAmbilightScript::SetAmbilight()
{
	const std::string text = GetObject().Get<Label>()->Text();
	if (mLabelShadow) {
		mLabelShadow->SetText(text);
		mLabelShadow->GetObject().SetActive(true);
	}
	mChars.clear();
	for (std::size_t begin = 0, end = 0; begin < text.size(); begin = end) {
		NextCharacter(text, end);
		mChars.push_back(text.substr(begin, end - begin));
	}
	CancelCalls<&LabelAmbilightScript::LightAnimation>();
	CallEvery<&LabelAmbilightScript::LightAnimation>(0, 1);
}

void LabelAmbilightScript::StopAmbilight()
{
	mChars.clear();
	CancelCalls<&LabelAmbilightScript::LightAnimation>();
	if (mLabelShadow)
		mLabelShadow->GetObject().SetActive(false);
}

void LabelAmbilightScript::OnFrame()
{
	if (mChars.empty())
		return;
	if (fCurrentAmbilightPos >= LastPlace)
		fCurrentAmbilightPos = FirstPlace;
	fCurrentAmbilightPos += Time::Delta() * fSpeed;
	std::string text;
	for (std::size_t i = 0; i < mChars.size(); i++) {
		const float distance = std::abs(fCurrentAmbilightPos - float(i) / mChars.size());
		text += Markup(Mix(cEndColor, cStartColor, std::min(distance / fWight, 1.f))) + mChars[i] + "[-]";
	}
	GetObject().Get<Label>()->SetText(text);
}

// Called each second: makes a spark flash up where the light is.
void LabelAmbilightScript::LightAnimation()
{
	if (fCurrentAmbilightPos <= -0.2f || fCurrentAmbilightPos >= 0.6f)
		return;
	auto resting =
		std::ranges::find_if(mTweenAlphaGlows, [](const Ref<AlphaTween> &glow) { return !glow->IsEnabled(); });
	if (resting == mTweenAlphaGlows.end())
		return;
	const Rect area = GetObject().Get<Label>()->LocalArea();
	(*resting)->GetObject().SetLocalPosition({area.left + (fCurrentAmbilightPos + 0.2f) * area.Width(),
		area.Centre().y + RandomFloat(-0.15f, 0.15f) * area.Height(), 0});
	(*resting)->Restart();
}

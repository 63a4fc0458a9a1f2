#include "ui/SceneFadeInOut.h"

#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/FullScreenImage.h"

#include <utility>

DESCRIBE(SceneFadeInOut, fadeSpeed)

namespace {
constexpr Color Clear{0, 0, 0, 0};
constexpr Color Black{0, 0, 0, 1};
}

void SceneFadeInOut::StartFadeIn(Handler<> action)
{
	const Ref<FullScreenImage> image = GetObject().Get<FullScreenImage>();
	image->SetEnabled(true);
	image->color = {0, 0, 0, 0.8f};
	mState = Starting;
	mAtEnd = std::move(action);
}

void SceneFadeInOut::StartFadeOut(Handler<> action)
{
	const Ref<FullScreenImage> image = GetObject().Get<FullScreenImage>();
	image->SetEnabled(true);
	image->color = Clear;
	mState = Ending;
	mAtEnd = std::move(action);
}

void SceneFadeInOut::OnFixedStep()
{
	if (mState == Still)
		return;
	const Ref<FullScreenImage> image = GetObject().Get<FullScreenImage>();
	const Color end = mState == Starting ? Clear : Black;
	image->color = Mix(image->color, end, fadeSpeed * Time::FixedStep);
	const bool isNear = mState == Starting ? image->color.a < 0.2f : image->color.a > 0.8f;
	if (!isNear)
		return;
	image->color = end;
	image->SetEnabled(mState == Ending);
	mState = Still;
	std::exchange(mAtEnd, {})();
}

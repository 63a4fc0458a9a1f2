#include "ui/UIBanner.h"

#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"

#include <utility>

DESCRIBE(UIBanner, mContent, mSpeed)

void UIBanner::SetDisplay(const std::string &strContent, Handler<> back)
{
	constexpr float screenWidth = 1136;
	onBannerFinishDelegate = std::move(back);
	mContent->SetText(strContent);
	GetObject().SetActive(true);
	const float way = mContent->Width() + screenWidth;
	auto &run = mContent->GetObject().GetOrAdd<PositionTween>();
	run.from = mContent->GetObject().LocalPosition();
	run.to = Vec3(-way, 0, 0);
	run.duration = way / mSpeed;
	run.SetFinishHandler(Bind<&UIBanner::OnFinishedEvent>(this));
	run.Restart();
}

void UIBanner::OnFinishedEvent()
{
	std::exchange(onBannerFinishDelegate, {})();
}

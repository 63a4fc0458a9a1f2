#pragma once

#include "core/BuildSystemConfig.h"
#include "engine/services/Ads.h"

#include <utility>

// Replaces an ad service on a desktop. There are no videos: whoever asks for one has its reward at once. It is only
// available with the local server.
class HomeAds : public Ads {
public:
	void Load(const std::string &unit) override
	{
		if (IsReady(unit))
			Tell(Happening::Loaded);
		else
			Ads::Load(unit);
	}
	bool IsReady(const std::string &) const override { return BuildSystemConfig::IsHomeServer(); }
	void Show(const std::string &) override
	{
		if (std::exchange(mIsShown, true))
			return; // a whole double click can fall into one slow frame
		Tell(Happening::Displayed);
		Tell(Happening::Rewarded);
		Tell(Happening::Hidden);
		Later([this] { mIsShown = false; });
	}

private:
	bool mIsShown = false;
};

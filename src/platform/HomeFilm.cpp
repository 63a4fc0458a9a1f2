#include "platform/HomeFilm.h"

#include "core/BuildSystemConfig.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/ui/Label.h"

#include <cmath>

DESCRIBE(HomeFilmScript, mPictures, mCloseBtn, mLabelTime, OnCloseClick)
DESCRIBE(HomeFilmSgl)

namespace {
constexpr double Length = 5; // seconds
}

void HomeFilm::Load(const std::string &unit)
{
	if (BuildSystemConfig::IsHomeServer())
		Tell(Happening::Loaded);
	else
		Ads::Load(unit);
}

bool HomeFilm::IsReady(const std::string &) const
{
	return BuildSystemConfig::IsHomeServer();
}

void HomeFilm::Show(const std::string &)
{
	const Ref<HomeFilmScript> film = HomeFilmSgl::Open();
	if (!film)
		return Tell(Happening::DisplayFailed);
	film->Begin();
	Tell(Happening::Displayed);
}

void HomeFilm::End(bool isWatched)
{
	if (isWatched)
		Tell(Happening::Rewarded);
	Tell(Happening::Hidden);
}

void HomeFilmScript::Begin()
{
	mBegin = Time::Real();
	mCloseBtn->SetActive(false);
	OnFrame();
}

void HomeFilmScript::OnFrame()
{
	const double seen = Time::Real() - mBegin;
	const int picture = std::min<int>(seen / Length * mPictures.size(), mPictures.size() - 1);
	for (int i = 0; i < int(mPictures.size()); i++)
		mPictures[i]->SetActive(i == picture);
	mLabelTime->GetObject().SetActive(seen < Length);
	mLabelTime->SetText(ToText(int(std::ceil(Length - seen))));
	mCloseBtn->SetActive(seen >= Length);
}

void HomeFilmScript::OnCloseClick()
{
	const bool isWatched = Time::Real() - mBegin >= Length;
	HomeFilmSgl::Hidden();
	if (auto *film = dynamic_cast<HomeFilm *>(&Service<Ads>()))
		film->End(isWatched);
}

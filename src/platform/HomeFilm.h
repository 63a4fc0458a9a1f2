#pragma once

#include "engine/services/Ads.h"
#include "windows/UIWindowSgl.h"

class Label;
class Picture;

// A short film of the game's own pictures. It stands in for the videos that phones show, so that their rewards can be
// had on a desktop, too. It only comes with the server at home.
class HomeFilm : public Ads {
public:
	void Load(const std::string &unit) override;
	bool IsReady(const std::string &unit) const override;
	void Show(const std::string &unit) override;
	// The player has closed it.
	void End(bool isWatched);
};

// What the player sees of it. After five seconds it can be closed, and then the reward is earned.
class HomeFilmScript : public Component {
public:
	void Begin();

protected:
	void OnFrame() override;

private:
	void OnCloseClick();

	// Filled in by the template.
	std::vector<Ref<Object>> mPictures; // one after the other
	Ref<Object> mCloseBtn;
	Ref<Label> mLabelTime;

	double mBegin = 0;

	DESCRIBED(HomeFilmScript, Component)
};

class HomeFilmSgl : public UIWindowSgl<HomeFilmSgl, HomeFilmScript> {
	DESCRIBED(HomeFilmSgl, WindowOpener)
};

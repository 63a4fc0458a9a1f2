#pragma once

#include "engine/services/Ads.h"
#include "windows/UIWindowSgl.h"

class Label;
class Picture;

// A short film of the game's own pictures, which replaces the videos of an ad service on a desktop, so that their
// rewards can be had there, too. It is only available with the local server.
class HomeFilm : public Ads {
public:
	void Load(const std::string &unit) override;
	bool IsReady(const std::string &unit) const override;
	void Show(const std::string &unit) override;
	// Called when the player has closed the film.
	void End(bool isWatched);
};

// The window that shows the film. It can be closed after five seconds, and then the reward is earned.
class HomeFilmScript : public Component {
public:
	void Begin();

protected:
	void OnFrame() override;

private:
	void OnCloseClick();

	// Filled in by the template.
	std::vector<Ref<Object>> mPictures; // shown one after the other
	Ref<Object> mCloseBtn;
	Ref<Label> mLabelTime;

	double mBegin = 0;

	DESCRIBED(HomeFilmScript, Component)
};

class HomeFilmSgl : public UIWindowSgl<HomeFilmSgl, HomeFilmScript> {
	DESCRIBED(HomeFilmSgl, WindowOpener)
};

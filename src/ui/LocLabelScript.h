#pragma once

#include "engine/Component.h"
#include "engine/Value.h"

// On the object of a label, or of a text over the board: gives it a text in the player's language, and follows when the
// language changes. The template names the text by its number.
class LocLabelScript : public Component {
public:
	// Shows another text from now on.
	void Say(int text);

protected:
	void OnCreated() override;

private:
	void SetDisplay();

	int mLanguageID = 0;

	DESCRIBED(LocLabelScript, Component)
};

// On the object of a sprite whose picture contains a text: shows the picture whose name ends in "_1" in Chinese, and in
// "_2" in all other languages.
class LocArtLabelScript : public Component {
protected:
	void OnCreated() override;

private:
	void SetDisplay();

	std::string mLanguageArtName; // the picture's name without that ending

	DESCRIBED(LocArtLabelScript, Component)
};

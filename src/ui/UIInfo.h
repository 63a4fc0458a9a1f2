#pragma once

#include "engine/Component.h"

#include <string>
#include <vector>

class Label;
class Widget;

// A box with up to three lines of text, which a template names by their numbers.
class UIInfoScript : public Component {
public:
	void Open(const std::vector<int> &texts);
	void Hide();

private:
	std::vector<Ref<Label>> mLabels; // filled in by the template

	DESCRIBED(UIInfoScript, Component)
};

// On the object of a button: opens a box with a few lines of text, and shows a line of news. It also leads to the
// game's pages on social networks.
class UIInfo : public Component {
public:
	void ShowInfoObj();
	void HideInfoObj();
	void SetDisplay(const std::string &strDes);
	void OnFaceBookClick();
	void OnDiscordClick();
	void OnRedditClick();

private:
	// Filled in by the template.
	Ref<Label> mLabelNews;
	Ref<UIInfoScript> mInfoObj;
	std::vector<int> mInfoTexts;

	DESCRIBED(UIInfo, Component)
};

// A line of a list of texts. Its frame grows with the text.
class UIInfoItem : public Component {
public:
	void SetDisplay(const std::string &content);
	int GetHeight() const { return mInfoItemHeight; }

private:
	// Filled in by the template.
	Ref<Widget> mWidget;
	Ref<Label> mLabel;
	Ref<Widget> mSprite; // in the middle of the item's height
	int mBaseHeight = 90;
	int mBaseRow = 2; // the rows for which mBaseHeight is enough

	int mInfoItemHeight = 0;

	DESCRIBED(UIInfoItem, Component)
};

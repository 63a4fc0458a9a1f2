#pragma once

#include "engine/Component.h"

#include <string>
#include <vector>

class Label;
class Sprite;
class UIHeadPortrait;
struct PlayInfoData;

// Shows who a player is: his portrait, sex and name, his rank and that of his team. A template has only those parts
// that it needs. The piece "Person" has all of them.
class PersonCard : public Component {
public:
	void Show(const PlayInfoData &player);

	// Show a rank by its number. For a number that the tables do not have, the place stays empty.
	void ShowRank(int rank);
	void ShowTeamRank(int rank);

private:
	// Filled in by the template.
	Ref<UIHeadPortrait> mHeadPortrait;
	Ref<Sprite> mSpriteSex;
	Ref<Label> mLabelName;
	Ref<Sprite> mSpriteSegment, mSpriteTeamSegment;
	Ref<Label> mLabelSegment, mLabelTeamSegment;

	DESCRIBED(PersonCard, Component)
};

// A row of stars, of which the first ones are won.
class StarRow : public Component {
public:
	void Show(int won, int all);
	int Most() const { return int(mStars.size()); }

private:
	std::vector<Ref<Sprite>> mStars; // filled in by the template

	DESCRIBED(StarRow, Component)
};

#pragma once

#include "engine/Component.h"

#include <string>
#include <vector>

class Label;
class Sprite;
class UIHeadPortrait;
struct PlayInfoData;

// Who a player is: portrait, sex, name, the own rank and that of the team. Boxes, profiles and rows of lists show those
// of these parts that their templates have. The piece "Person" has all of them.
class PersonCard : public Component {
public:
	void Show(const PlayInfoData &player);

	// Ranks by their numbers. One that the tables do not have leaves its place empty.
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

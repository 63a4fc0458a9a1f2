#include "ui/PersonCard.h"

#include "config/LocManager.h"
#include "config/SegmentManager.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/PlayInfoData.h"
#include "ui/UIHeadPortrait.h"

DESCRIBE(PersonCard, mHeadPortrait, mSpriteSex, mLabelName, mSpriteSegment, mSpriteTeamSegment, mLabelSegment,
	mLabelTeamSegment)
DESCRIBE(StarRow, mStars)

namespace {
void ShowText(const Ref<Label> &label, const std::string &text)
{
	if (label)
		label->SetText(text);
}

void ShowPicture(const Ref<Sprite> &sprite, const std::string &name)
{
	if (sprite)
		sprite->SetSprite(name);
}
}

void PersonCard::Show(const PlayInfoData &player)
{
	if (mHeadPortrait)
		mHeadPortrait->ShowHead(player.mPortraitID);
	ShowPicture(mSpriteSex, player.mSex ? "ico_nan" : "ico_nv");
	ShowText(mLabelName, player.mName);
	ShowRank(player.mSegmentID);
	ShowTeamRank(player.mTeamSegmentID);
}

void PersonCard::ShowRank(int rank)
{
	const auto &row = SegmentManager::GetInstance().GetSegmentItem(rank);
	ShowPicture(mSpriteSegment, row ? row->mSegmentIcon : "");
	ShowText(mLabelSegment, row ? TextOf(row->mName) : "");
}

void PersonCard::ShowTeamRank(int rank)
{
	const LocManager &texts = LocManager::GetInstance();
	const auto &row = TeamSegmentManager::GetInstance().GetSegmentItem(rank);
	ShowPicture(mSpriteTeamSegment, row ? row->mSegmentIcon : "");
	ShowText(mLabelTeamSegment, row ? texts.GetText(row->mName) + " " + texts.GetText(row->mNameDes) : "");
}

void StarRow::Show(int won, int all)
{
	for (int i = 0; i < Most(); i++) {
		mStars[i]->GetObject().SetActive(i < all);
		mStars[i]->SetSprite(i < won ? "star" : "star_empty");
	}
}

#include "lobby/cells/RankCells.h"

#include "config/PlayerFactory.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "lobby/cells/VornSeasonLevelScript.h"
#include "model/OwnPlayer.h"
#include "ui/LabelAmbilightScript.h"
#include "ui/UITextureInfo.h"

#include <cstdlib>

DESCRIBE(VornPlayerItemScript, mTexturePlayer, mLabelPlayerName, mLabelTeamName, mLabelCapNum, mLabelRankNum,
	mSpriteRankBg, mSeasonLevelScript, mSpriteCup, labelLeftAmbilight, mLabelRankUp, mLabelRankDown, mEqualObj,
	mHeadObj, mSpriteBg)
DESCRIBE(VornHeroRankItemScript, mTexturePlayer, mLabelPlayerName, mLabelCapNum, mLabelRankNum, mSpriteBg)

namespace {
constexpr float LongBackground = 920;
constexpr Vec3 HeadBesideChange{288, 0, 0};

void ShowPortrait(UITextureInfo &texture, int head)
{
	texture.SetDisplay(PlayerFactory::GetInstance().GetHeadPortraitIcon(head == 0 ? 1 : head));
}

// The rows alternate between two colours; the player's own row has a third one.
void ShowBackground(Sprite &background, const GSProto::RankPlayerInfo &row, int number)
{
	const RecordRef<PlayInfoData> own = OwnProfile();
	if (!own)
		return;
	background.SetSprite(row.strUUID == own->mUUID ? "band_kuang_mine"
						 : number % 2 != 0         ? "band_kuang_general2"
												   : "band_kuang_general");
}
}

void VornPlayerItemScript::OnCreated()
{
	mHeadPlace = mHeadObj->LocalPosition();
	mWidthOfBg = mSpriteBg->Width();
	mNameColor = mLabelPlayerName->color;
	mNoRank = mLabelRankNum->Text();
}

void VornPlayerItemScript::SetDisPlay(int index, const RecordRef<GSProto::RankPlayerInfo> &data, bool,
	PlayerRankingMode Mode, bool bLongBG, bool bIsShowUp, int upNum)
{
	mData = data;
	if (!data)
		return;
	ShowChange(bIsShowUp, upNum);
	mSpriteBg->SetWidth(bLongBG ? LongBackground : mWidthOfBg);
	ShowPortrait(*mTexturePlayer, data->iHeadID);
	mLabelTeamName->SetText(data->sTeamName);
	ShowName(data->strName, data->bTokenChestValue);
	ShowValue(Mode);
	mLabelRankNum->SetText(data->iRankPos == 0 ? mNoRank : ToText(data->iRankPos));
	ShowBackground(*mSpriteRankBg, *data, index);
}

void VornPlayerItemScript::ShowChange(bool isShown, int upNum)
{
	mHeadObj->SetLocalPosition(isShown ? HeadBesideChange : mHeadPlace);
	mEqualObj->SetActive(isShown && upNum == 0);
	mLabelRankUp->GetObject().SetActive(isShown && upNum > 0);
	mLabelRankDown->GetObject().SetActive(isShown && upNum < 0);
	(upNum < 0 ? mLabelRankDown : mLabelRankUp)->SetText(ToText(std::abs(upNum)));
}

// The glow colours each letter by mark-up, so the label has to read it. All other names show brackets as typed.
void VornPlayerItemScript::ShowName(const std::string &name, bool isGlowing)
{
	labelLeftAmbilight->StopAmbilight();
	mLabelPlayerName->hasMarkup = isGlowing;
	mLabelPlayerName->color = isGlowing ? Color{1, 1, 1, 1} : mNameColor;
	mLabelPlayerName->SetText(name);
	if (isGlowing)
		labelLeftAmbilight->SetAmbilight();
}

void VornPlayerItemScript::ShowValue(PlayerRankingMode mode)
{
	mLabelCapNum->SetText(ToText(mData->iRankData));
	if (mode < GradingRankingMode || mode > ActivityMode)
		return;
	const bool isSeason = mode == GradingRankingMode;
	mSpriteCup->GetObject().SetActive(mode == CupRankingMode);
	mLabelCapNum->GetObject().SetActive(!isSeason);
	mSeasonLevelScript->GetObject().SetActive(isSeason);
	if (isSeason)
		mSeasonLevelScript->SetDisplay(mData->iValiant);
}

void VornHeroRankItemScript::SetDisPlay(const RecordRef<GSProto::RankPlayerInfo> &data, int)
{
	mData = data;
	if (!data)
		return;
	ShowPortrait(*mTexturePlayer, data->iHeadID);
	mLabelPlayerName->SetText(data->strName);
	mLabelCapNum->SetText(ToText(data->iRankData));
	mLabelRankNum->SetText(ToText(data->iRankPos));
	ShowBackground(*mSpriteBg, *data, data->iRankPos);
}

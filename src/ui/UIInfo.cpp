#include "ui/UIInfo.h"

#include "config/TextOf.h"
#include "core/LocalConstKey.h"
#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"

#include <algorithm>

DESCRIBE(UIInfoScript, mLabels, Hide)
DESCRIBE(
	UIInfo, mLabelNews, mInfoObj, mInfoTexts, ShowInfoObj, HideInfoObj, OnFaceBookClick, OnDiscordClick, OnRedditClick)
DESCRIBE(UIInfoItem, mWidget, mLabel, mSprite, mBaseHeight, mBaseRow)

void UIInfoScript::Open(const std::vector<int> &texts)
{
	for (std::size_t i = 0; i < mLabels.size(); i++)
		mLabels[i]->SetText(i < texts.size() ? TextOf(texts[i]) : "");
	GetObject().SetActive(true);
}

void UIInfoScript::Hide()
{
	GetObject().SetActive(false);
}

void UIInfo::ShowInfoObj()
{
	mInfoObj->Open(mInfoTexts);
}

void UIInfo::HideInfoObj()
{
	mInfoObj->Hide();
}

void UIInfo::SetDisplay(const std::string &strDes)
{
	mLabelNews->SetText(strDes);
}

void UIInfo::OnFaceBookClick()
{
	ThisDevice().OpenAddress(LocalConstKey::VornMarchFaceBookUrl);
}

void UIInfo::OnDiscordClick()
{
	ThisDevice().OpenAddress(LocalConstKey::VornMarchDiscordUrl);
}

void UIInfo::OnRedditClick()
{
	ThisDevice().OpenAddress(LocalConstKey::VornMarchRedditUrl);
}

void UIInfoItem::SetDisplay(const std::string &content)
{
	mLabel->SetText("A");
	const float row = mLabel->Height();
	mLabel->SetText(content);
	const int rows = int(mLabel->Height() / row + 0.5f);
	mInfoItemHeight = mBaseHeight + int(row) * std::max(rows - mBaseRow, 0);
	mWidget->SetHeight(mInfoItemHeight);
	const Vec3 place = mSprite->GetObject().LocalPosition();
	mSprite->GetObject().SetLocalPosition({place.x, -float(mInfoItemHeight / 2), place.z});
}

#include "ui/UITabList.h"

#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchBox.h"

namespace {
// Colours of letters on the page, and on the dark wood behind it.
constexpr Color Chosen{49 / 255.f, 49 / 255.f, 49 / 255.f, 1}, Other{141 / 255.f, 182 / 255.f, 237 / 255.f, 1};

void Write(const Ref<Label> &label, const std::string &text, Color color)
{
	if (!label)
		return;
	if (!text.empty())
		label->SetText(text);
	label->color = label->outlineColor = color;
}
}

DESCRIBE(UITabListItem, mTitle, mNum, mSprite, mSpriteIcon)
DESCRIBE(UITabList, mListItem)

void UITabListItem::OnCreated()
{
	if (!GetObject().Get<Collider>())
		GetObject().Add<TouchBox>();
}

void UITabListItem::TouchClicked()
{
	if (Ref<UITabList> list = GetObject().GetAbove<UITabList>())
		list->OnTapClick(mIndex);
}

void UITabListItem::SetDisplay(const std::string &strTitle, const std::string &strNum, bool bSelected)
{
	const Color color = bSelected ? Chosen : Other;
	Write(mTitle, strTitle, color);
	Write(mNum, strNum, color);
	if (mSprite)
		mSprite->SetSprite(bSelected ? "anniu_3" : "anniu_4");
}

void UITabList::SetTabList(const std::vector<int> &tabList, const std::vector<Ref<Object>> &objs)
{
	mTabList = tabList;
	mTabNumList.clear();
	for (std::size_t i = 0; i < mListItem.size(); i++) {
		mListItem[i]->GetObject().SetActive(i < tabList.size());
		if (i < tabList.size())
			mListItem[i]->mIndex = tabList[i];
		if (i < objs.size())
			mListItem[i]->mContextObj = objs[i];
	}
}

void UITabList::SetTabList(const std::vector<int> &tabList, const std::vector<int> &tabNumList)
{
	SetTabList(tabList);
	mTabNumList = tabNumList;
}

void UITabList::SetTabListAndName(const std::vector<int> &tabList, const std::vector<int> &tabListName)
{
	SetTabList(tabList);
	mTabList = tabListName;
}

void UITabList::SetDisplay(int iDefaultIndex, StateHandler onSetState)
{
	mOnSetState = std::move(onSetState);
	Show(iDefaultIndex);
}

void UITabList::OnTapClick(int index)
{
	Show(index);
	onTabDelegate.Raise(index);
}

void UITabList::Show(int chosen)
{
	for (std::size_t i = 0; i < mListItem.size(); i++) {
		UITabListItem &item = *mListItem[i];
		if (!item.GetObject().IsActive())
			continue;
		const bool isChosen = item.mIndex == chosen;
		if (mOnSetState)
			mOnSetState(item, isChosen);
		else
			item.SetDisplay(i < mTabList.size() ? TextOf(mTabList[i]) : "",
				i < mTabNumList.size() ? ToText(mTabNumList[i]) : "", isChosen);
	}
}

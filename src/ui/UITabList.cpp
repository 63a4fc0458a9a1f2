#include "ui/UITabList.h"

#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchBox.h"

DESCRIBE(UITabListItem, mTitle, mSprite, mSpriteIcon)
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

void UITabList::SetTabList(const std::vector<int> &tabList, const std::vector<Ref<Object>> &objs)
{
	for (std::size_t i = 0; i < mListItem.size(); i++) {
		mListItem[i]->GetObject().SetActive(i < tabList.size());
		if (i < tabList.size())
			mListItem[i]->mIndex = tabList[i];
		if (i < objs.size())
			mListItem[i]->mContextObj = objs[i];
	}
}

void UITabList::SetDisplay(int iDefaultIndex, StateHandler onSetState)
{
	mOnSetState = std::move(onSetState);
	OnTapClick(iDefaultIndex);
}

void UITabList::OnTapClick(int index)
{
	for (const Ref<UITabListItem> &item : mListItem)
		if (item->GetObject().IsActive())
			mOnSetState(*item, item->mIndex == index);
}

#include "ui/PopListScript.h"

#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"

DESCRIBE(PopListItemScript, mDes)
DESCRIBE(PopListScript, mGrid, mDes, mItemPfb, Toggle)

void PopListItemScript::SetDisplay(const PopListItemData &data, Handler<const PopListItemData &> onClick)
{
	mData = data;
	mOnClick = std::move(onClick);
	mDes->SetText(data.Str);
}

void PopListScript::Init(
	const std::vector<PopListItemData> &datas, const std::string &des, Handler<const PopListItemData &> onChange)
{
	mDatas = datas;
	mOnChange = std::move(onChange);
	mDes->SetText(des);
	mGrid->GetObject().SetActive(false);
}

void PopListScript::Toggle()
{
	Object &list = mGrid->GetObject();
	if (mDatas.empty())
		return;
	list.SetActive(!list.IsActive());
	if (!list.IsActive())
		return;
	for (const Ref<Object> &old : list.Children())
		DestroyNow(old);
	for (const PopListItemData &data : mDatas)
		AddChild(list, mItemPfb)->Get<PopListItemScript>()->SetDisplay(data, Bind<&PopListScript::OnItemClick>(this));
	mGrid->LayOut();
}

void PopListScript::OnItemClick(const PopListItemData &data)
{
	const PopListItemData chosen = data; // a copy, as the handler may destroy the item
	mDes->SetText(chosen.Str);
	Toggle();
	mOnChange(chosen);
}

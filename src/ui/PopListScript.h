#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/ui/TouchListener.h"

#include <string>
#include <vector>

class Grid;
class Label;

struct PopListItemData {
	std::string Str; // what the player reads
	std::string value;
};

// One item of a drop-down list.
class PopListItemScript : public Component, public TouchListener {
public:
	void SetDisplay(const PopListItemData &data, Handler<const PopListItemData &> onClick);
	void TouchClicked() override { mOnClick(mData); }

private:
	Ref<Label> mDes; // filled in by the template

	PopListItemData mData;
	Handler<const PopListItemData &> mOnClick;

	DESCRIBED(PopListItemScript, Component)
};

// A drop-down list: shows the chosen item and, after a touch, all items to choose from.
class PopListScript : public Component {
public:
	void Init(
		const std::vector<PopListItemData> &datas, const std::string &des, Handler<const PopListItemData &> onChange);
	void Toggle();
	void OnItemClick(const PopListItemData &data);

private:
	// Filled in by the template.
	Ref<Grid> mGrid;
	Ref<Label> mDes;
	Ref<Object> mItemPfb;

	std::vector<PopListItemData> mDatas;
	Handler<const PopListItemData &> mOnChange;

	DESCRIBED(PopListScript, Component)
};

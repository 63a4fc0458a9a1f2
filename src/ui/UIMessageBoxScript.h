#pragma once

#include "engine/Component.h"
#include "ui/MessageBoxData.h"
#include "windows/BackKey.h"

#include <initializer_list>
#include <optional>
#include <vector>

class Grid;
class Label;
class PersonCard;
class Sprite;
class UIRichText;

// The box on the screen: it shows a question or a notice, and reports what the player presses. UIMessageBoxSgl opens
// and closes it.
class UIMessageBoxScript : public Component, public HasWayOut {
public:
	void Open(const MessageBoxData &messageBoxData, OnEventCallBack callback);
	void OpenGetMore(enMessageGetMoreType type, const std::string &btnstr);
	const OnEventCallBack &Callback() const { return onEventCallBack; }

	void OnLeftBtnEvent() { Answer(enClickType::enType_NO); }
	void OnRightBtnEvent() { Answer(enClickType::enType_YES); }
	void OnMidBtnEvent();
	void OnCloseEvent();
	// Called by the two buttons of a box that offers more of something (OpenGetMore).
	void JumpToShop() { Answer(enClickType::enType_YES); }
	void JumpToPvp();

	Ref<::Button> WayOut() const override;

private:
	enum Button { Left, Middle, Right, Price, GetMore };

	void Refresh(const MessageBoxData &data, OnEventCallBack callback);
	// Reports the answer, once for each opening, however fast the player presses. A harmful answer is ignored while he
	// is still tapping quickly.
	void Answer(enClickType type);
	void ShowBody(const MessageBoxData &data);
	void ShowText(const std::string &text);
	void ShowPlayer(const MessageBoxData &data);
	void ShowCosts(const MessageBoxData &data);
	void ShowButtons(const MessageBoxData &data);
	void ShowButtons(std::initializer_list<Button> shown);
	void ShowJumps(const std::string &btnstr);
	void Close();
	// The callback of a box that was opened without one: leads to the shop if the player wants to buy what he is short
	// of.
	void HandleOpenShop(enClickType type);

	// Filled in by the template.
	std::vector<Ref<Object>> mBtnArray;     // indexed by Button
	std::vector<Ref<Label>> mBtnLabelArray; // the labels of all buttons but the last
	Ref<Label> mLabelCostBtn;
	Ref<Label> mTitle;
	Ref<Object> mCloseBtnObj;
	// The three bodies, of which one shows: a text, a player, costs.
	Ref<Object> mShowContext1, mShowContext2, mShowContext3;
	Ref<Object> mBg, mBg2; // the picture beside the text: a map, or the speaker
	Ref<UIRichText> mContent;
	Ref<PersonCard> mPerson;
	Ref<Label> mLabelDes;
	Ref<Label> mLabelContext3;
	Ref<Grid> mGrid;
	std::vector<Ref<Object>> mCostArray; // each with a sprite and a label
	Ref<Label> mLabelArena;
	Ref<Label> mLabelJumpLeft, mLabelJumpRight;
	Ref<Sprite> mSpriteJumpRight;
	Ref<Object> mSpriteJumpRightBox; // shown in place of mSpriteJumpRight

	enMessageBoxType mType = enMessageBoxType::enType_YES_NO;
	std::optional<enClickType> mHarmful; // the answer that takes something away
	bool mHasToBeAnswered = false;
	enMessageGetMoreType GetMoreType = enMessageGetMoreType::enType_Null;
	OnEventCallBack onEventCallBack;

	DESCRIBED(UIMessageBoxScript, Component)
};

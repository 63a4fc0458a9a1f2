#pragma once

#include "ui/ChoiceBoxScript.h"
#include "windows/UIWindowSgl.h"

#include <string>

class Grid;
class ProgressBar;
class Sprite;
class UITextureInfo;
namespace QVGame {
struct ShopItem;
}

// The message box about a chest of the battle modes: what may be in the chest, what is still missing before it opens by
// itself, and what it costs to open it now. When nothing is missing, the box answers yes by itself. Without a chest it
// shows a plain question.
class UIMessageBoxScript_new : public ChoiceBoxScript {
public:
	// Asks whether to get more of what is missing.
	void OpenGetMore(enMessageGetMoreType type, OnEventCallBack HandleOpenShop);
	void OnCloseEvent() override;

protected:
	void ShowBody(const MessageBoxData &data) override;

private:
	void ShowContent(const std::string &detail);
	int ShowCounts(const std::vector<std::string> &counts, std::size_t first, const std::vector<Ref<Label>> &labels);
	void ShowChest(const QVGame::ShopItem &row);
	void ShowFullPrice(const QVGame::ShopItem &row);
	bool ShowWait(const QVGame::ShopItem &row);
	void ShowMedals(int won, int needed);
	void ShowPrice(int diamonds);
	void ShowTime(int left);

	// Filled in by the template.
	Ref<Object> mQuestion, mChest; // the two bodies, of which one shows
	Ref<Label> mContent1;          // the question
	Ref<UITextureInfo> mTextureChest;
	Ref<Label> mLabelChestName;
	Ref<Label> mLabelCost; // the price for opening it now
	Ref<Sprite> mSpriteCostIcon;
	Ref<Object> mAward1, mAward2; // the content: gold and cards, or cards and skills
	Ref<Label> mLabelGoldNum;
	std::vector<Ref<Label>> mLabelCardNums, mLabelCardNum2s, mLabelCardNum3s; // each in its cell
	Ref<Grid> HeroRoot, HeroRoot2, SkillRoot3;
	Ref<Label> mContent; // says what to do
	Ref<Label> mTime;
	Ref<Label> mLabelMedalNum;
	Ref<ProgressBar> mProgressBar; // the medals that are won
	Ref<Object> mBtnObj;
	Ref<Label> mBtnLabel;
	Ref<Label> mLabelCostBtn;

	MessageBoxData mMessageBoxData;

	DESCRIBED(UIMessageBoxScript_new, ChoiceBoxScript)
};

// The callback closes the box with PopHidden; without one any answer does.
class UIMessageBoxSgl_New : public UIWindowSgl<UIMessageBoxSgl_New, UIMessageBoxScript_new> {
public:
	// The data says which row of the shop the chest is, the seconds left and the medals that it takes.
	static void Open(const MessageBoxData &data, OnEventCallBack callback);
	static void Open(enMessageGetMoreType type, OnEventCallBack HandleOpenShop);

	DESCRIBED(UIMessageBoxSgl_New, WindowOpener)
};

#pragma once

#include "windows/FenroUI.h"

#include <string>
#include <vector>

class Label;
class VornBagItemScript;
class Widget;

// The window that announces new tasks, one or two at a time. When it closes, their pictures fly into the strip on the
// home screen.
class FenroTaskScript : public FenroUI {
public:
	// Announces tasks, written as in the tables, "6#7", as soon as no other window is open. With `clientCreate` the
	// server has to open them first, as they do not follow from others.
	static void OpenTask(const std::string &tasks, bool clientCreate);
	// Asks the server to open the tasks that the player does not have yet. No window opens.
	static void CreateTask(const std::string &tasks);
	// Puts elements onto the board that the player needs for these tasks, if they bring any.
	static void BringElements(const std::string &tasks);
	static void Close() { UIRootCacheManager::Close<FenroTaskScript>(); }

	void CloseUI() override;
	void OnCloseAnimation() override;

private:
	static void Announce(const std::vector<int> &ids);
	void Show(const std::vector<int> &tasks);
	// Adds tasks that come at the same moment to this window, if there is room.
	bool Join(const std::vector<int> &tasks);
	void BeginStory();
	void Tell();
	void EndStory();
	void PlaySound();
	void Fill();
	void FillSlot(int slot);
	void LayOut();
	void ShowFrame(bool isShown);
	void OnBack();

	// Filled in by the template: a slot for each task, with a picture that can leave its place.
	std::vector<Ref<Object>> mItems;
	std::vector<Ref<VornBagItemScript>> mBagItems;
	std::vector<Ref<Label>> mLabelNums;
	std::vector<Ref<Label>> mLabelNames;
	std::vector<Ref<Object>> mMoveItems;
	std::vector<Ref<Object>> mMoveParents;
	Ref<Widget> mBg;
	Ref<Object> mRoot;

	std::vector<int> mTaskID;
	bool mTakesMore = false; // whether tasks can still be added, before the window announces them

	DESCRIBED(FenroTaskScript, FenroUI)
};

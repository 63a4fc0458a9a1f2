#pragma once

#include "engine/Component.h"
#include "ui/MessageBoxData.h"
#include "windows/UIWindowSgl.h"

class Label;
class UITextureInfo;

struct TuvoShowMessageData {
	std::string mStrTitle;
	std::string mStrContext;
	int iBlockID = 0; // the worker beside the question, or any other element; 0: none
};

// A question with a worker beside it.
class TuvoShowMessageScript : public Component {
public:
	void Open(const TuvoShowMessageData &data, OnEventCallBack callback);
	void OnLeftClick() { mCallBack(enClickType::enType_NO); }
	void OnRightClick() { mCallBack(enClickType::enType_YES); }
	void OnCloseClick();

private:
	// Filled in by the template.
	Ref<Label> mLabelTitle;
	Ref<Label> mContext;
	Ref<UITextureInfo> mTuvoRoot;

	OnEventCallBack mCallBack;

	DESCRIBED(TuvoShowMessageScript, Component)
};

// Asks the player something about a worker:
//
//     TuvoShowMessageSgl::Open({title, question, worker}, Bind<&TuvoHouse::OnAnswer>(this));
//
// The callback gets yes or no and closes the box with Hidden. The close button closes it without a callback.
class TuvoShowMessageSgl : public UIWindowSgl<TuvoShowMessageSgl, TuvoShowMessageScript> {
public:
	static void Open(const TuvoShowMessageData &data, OnEventCallBack callback);

	DESCRIBED(TuvoShowMessageSgl, WindowOpener)
};

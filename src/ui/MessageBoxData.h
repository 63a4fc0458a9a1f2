#pragma once

#include "engine/Handler.h"

#include <string>

// Which buttons a box has. Types 0 and 1 look alike, and so do 2 and 3.
enum class enMessageBoxType { enType_YES_NO, enType_OK_CANCEL, enType_OK, enType_CANCEL, enType_COST_CANCEL };

// What the player has pressed.
enum class enClickType { enType_NO, enType_YES, enType_CANCEL, enType_Reduce };

using OnEventCallBack = Handler<enClickType>;

// What a message box asks or tells. Each opening has its own.
struct MessageBoxData {
	enMessageBoxType mMessageBoxType = enMessageBoxType::enType_YES_NO;
	std::string mTitle;
	std::string mContent;
	std::string mLeftBtnDes;
	std::string mMidBtnDes; // of the one button of a notice
	std::string mRightBtnDes;
	bool mShowClose = true;
};

#pragma once

#include "config/TableOwner.h"
#include "records/qv_text.h"

// What is said in the tutorial.
class GuideFactory : public TableOwner<GuideFactory> {
public:
	void Initlize();

private:
	ConfigTable<QVGame::GuideDialog> mGuideDialogDic;
	ConfigTable<QVGame::GuideDialogSentence> mGuideDialogSentenceDic;
};

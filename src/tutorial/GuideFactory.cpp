#include "tutorial/GuideFactory.h"

void GuideFactory::Initlize()
{
	LoadTables(mGuideDialogDic, mGuideDialogSentenceDic);
}
